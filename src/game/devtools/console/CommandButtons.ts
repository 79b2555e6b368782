/*
 * Lays out a grid of equal buttons, five to a row, and reports a tap by handing the button's own
 * spec back through `onTap`. Nothing here runs a command; what happens with the line is up to the
 * callback. The grid is built once in the constructor, so a changed set of buttons needs a new
 * instance.
 */
import { Container, Graphics } from 'pixi.js';
import { fitTextToWidth } from '../../ui/layout/TextFit.ts';
import { onPress } from '../../ui/widgets/ButtonPress.ts';
import { createConsoleText } from './ConsoleText.ts';
import type { CommandButton } from './DevConsoleCommand.ts';

const COLUMNS = 5;
const DEV_CONSOLE_BUTTON_WIDTH = 66;
const DEV_CONSOLE_BUTTON_HEIGHT = 19;
const GAP = 5;

const PLAIN = { ink: 0xd2f7be, edge: 0x5f9a4c, face: 0x1f3719 };
const DANGER = { ink: 0xffb09c, edge: 0xb0503c, face: 0x40201a };

export interface LineButton extends CommandButton {
  /** The command line that the button runs. */
  line: string;
}

/** Buttons that each run a command with one tap. */
export class CommandButtons extends Container {
  readonly rowsHeight: number;

  constructor(buttons: readonly LineButton[], onTap: (button: LineButton) => void) {
    super({ label: 'dev-console-buttons' });
    // A row takes 19 + 5 = 24 pixels and the last one drops its gap, so 12 buttons make 3 rows and
    // 3 * 24 - 5 = 67 pixels.
    this.rowsHeight = Math.ceil(buttons.length / COLUMNS) * (DEV_CONSOLE_BUTTON_HEIGHT + GAP) - GAP;
    for (const [index, spec] of buttons.entries()) {
      const button = this.addChild(createButton(spec));
      // Fills row by row: index 7 lands in column 2 of row 1, at x = 142 and y = 24.
      button.position.set(
        (index % COLUMNS) * (DEV_CONSOLE_BUTTON_WIDTH + GAP),
        Math.floor(index / COLUMNS) * (DEV_CONSOLE_BUTTON_HEIGHT + GAP),
      );
      onPress(button, () => onTap(spec));
    }
  }
}

function createButton({ label, danger = false }: CommandButton): Container {
  const { ink, edge, face } = danger ? DANGER : PLAIN;
  const button = new Container({ label: `dev-console-button-${label}` });
  const text = createConsoleText(label, { fontSize: 8, fontWeight: 'bold', fill: ink });
  text.anchor.set(0.5);
  text.position.set(DEV_CONSOLE_BUTTON_WIDTH / 2, DEV_CONSOLE_BUTTON_HEIGHT / 2);
  fitTextToWidth(text, DEV_CONSOLE_BUTTON_WIDTH - 6);
  const shine = new Graphics({ visible: false });
  shine.roundRect(0, 0, DEV_CONSOLE_BUTTON_WIDTH, DEV_CONSOLE_BUTTON_HEIGHT, 3).fill({ color: 0xffffff, alpha: 0.16 });
  button.on('pointerover', () => {
    shine.visible = true;
  });
  button.on('pointerout', () => {
    shine.visible = false;
  });
  const panel = new Graphics()
    .roundRect(0, 0, DEV_CONSOLE_BUTTON_WIDTH, DEV_CONSOLE_BUTTON_HEIGHT, 3)
    .fill(face)
    .stroke({ color: edge, width: 1 });
  // Later children lie on top, so the shine brightens the panel but not the label.
  button.addChild(panel, shine, text);
  return button;
}
