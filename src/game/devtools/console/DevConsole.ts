/*
 * Draws the console panel, takes the keyboard while it is visible, and turns typed lines and
 * button taps into command calls. Both kinds of input go through `enter`, which echoes the line,
 * and then `execute`, which splits it, runs the command and prints the answer or the error.
 * Opening and closing share one `openness` value that the slide moves, so a toggle in mid-slide
 * continues from where the panel stands. `isOpen` changes at once, but the panel stays visible and
 * keeps the keys until the closing slide ends.
 */
import { Container, Graphics, Rectangle } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import { errorMessage } from '../../core/ErrorMessages.ts';
import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { lerp } from '../../core/Numbers.ts';
import { takesKeyboard } from '../../engine/page/KeyboardFocus.ts';
import { showVirtualKeyboard } from '../../engine/page/OnScreenKeyboard.ts';
import { TimedMotion } from '../../ui/motion/TimedMotion.ts';
import { CanvasTextField } from '../../ui/widgets/CanvasTextField.ts';
import type { LineButton } from './CommandButtons.ts';
import { CommandButtons } from './CommandButtons.ts';
import { tokenizeCommandLine } from './CommandLine.ts';
import { ConsoleOutput, OUTPUT_HEIGHT } from './ConsoleOutput.ts';
import { createConsoleText } from './ConsoleText.ts';
import type { CommandButton, CommandButtonSpec, DevConsoleCommand, DevConsoleContext } from './DevConsoleCommand.ts';
import { loadLevel } from './LevelCommands.ts';

const DEV_CONSOLE_PROMPT = ']';
const GREETING = ['BURROWLARK DEV CONSOLE v0.1', "type 'help' for commands, '~' to close"];
/**
 * `runCommand` handles these itself and they are not in the command map, so their help is written
 * by hand.
 */
const HELP_OF_CONSOLE = [
  'help',
  '  help                  show this command list',
  '  clear                 clear console output',
  '  level<N>',
  '    Instantly loads a main level, e.g. level14.',
];
const LEVEL_COMMAND_PATTERN = /^level(\d+)$/i;
const DEV_CONSOLE_Z_INDEX = 1_000_000;

// In design pixels
const MARGIN = 9;
const DEV_CONSOLE_INPUT_WIDTH = DESIGN_WIDTH - 2 * MARGIN;
const DEV_CONSOLE_BUTTON_TOP = 31;
const DEV_CONSOLE_OUTPUT_GAP = 8;
const DEV_CONSOLE_OUTPUT_MIN_Y = 78;
const DEV_CONSOLE_INPUT_HEIGHT = 27;
/** Distance from the top of the input line to the lower edge of the panel. */
const INPUT_TO_EDGE = 31;
const INPUT_LETTERS = 56;
const SCAN_LINES = { top: 28, step: 6 };

const SLIDE_SECONDS = 0.18;
const BLINK_SECONDS = 0.76;
const FINGERS_TO_TOGGLE = 5;
const FIVE_FINGER_TOGGLE_COOLDOWN_MS = 500;

export interface DevConsoleOptions {
  commands: readonly DevConsoleCommand[];
  context: DevConsoleContext;
  /** Called with true when the console starts to open, and with false once it is closed completely. */
  onShown: (isShown: boolean) => void;
}

/** A command line that drops down over the game. The key left of "1" or a touch with five fingers opens it. */
export class DevConsole extends Container {
  private readonly output = new ConsoleOutput(DEV_CONSOLE_INPUT_WIDTH);
  private readonly inputLine = createConsoleText('', { fontSize: 11 });
  private readonly caret = createConsoleText('_', { fontSize: 11 });
  /** Receives the typed text and opens the keyboard on phones. It is transparent; `inputLine` draws the text. */
  private readonly field = new CanvasTextField({
    label: 'dev-console-input',
    accessibleName: 'Burrowlark dev console command',
    maxLength: 120,
    attributes: { enterkeyhint: 'done' },
    style: {
      width: `${DEV_CONSOLE_INPUT_WIDTH}px`,
      height: `${DEV_CONSOLE_INPUT_HEIGHT}px`,
      fontSize: '16px',
      color: 'transparent',
      caretColor: 'transparent',
    },
    onInput: () => this.refreshInputText(),
  });
  /**
   * Keyed by command name. A map keeps insertion order, which sets the order of the help and of
   * the buttons.
   */
  private readonly commands: Map<string, DevConsoleCommand>;
  /** Buttons that no command has brought. */
  private readonly extraButtons: LineButton[] = ['help', 'clear'].map((name) => ({ label: name, line: name }));
  private readonly background = new Graphics();
  private buttonLayer: CommandButtons | null = null;
  private panelHeight = 0;
  private readonly slide = new TimedMotion(this);
  private readonly blink = new TimedMotion(this.caret);
  /**
   * The state the console is in or sliding towards. It is already false during the closing slide,
   * while `visible` is still true.
   */
  private isOpen = false;
  /** 0 when closed, 1 when fully open. */
  private openness = 0;
  /**
   * Starts at minus infinity so that the very first touch passes the cooldown check.
   */
  private lastTouchMs = Number.NEGATIVE_INFINITY;

  constructor(private readonly options: DevConsoleOptions) {
    super({ label: 'dev-console', zIndex: DEV_CONSOLE_Z_INDEX, visible: false, eventMode: 'static' });
    this.commands = new Map(options.commands.map((command) => [command.name, command]));
    const title = createConsoleText('BURROWLARK DEVCON', { fontSize: 12, fontWeight: 'bold' });
    title.position.set(MARGIN, 6);
    this.addChild(this.background, title, this.output, this.inputLine, this.caret, this.field);
    this.rebuildButtons();
    // A tap on the panel returns the focus to the field, so typing can go on after scrolling the
    // output.
    this.on('pointerup', () => this.field.focus());
    this.writeLines(GREETING);
    this.listen();
  }

  /** Whether the console holds all keys. The game stands still meanwhile. */
  get isBlockingInput(): boolean {
    return this.visible;
  }

  /**
   * Does nothing when the console already has, or is sliding towards, the wanted state.
   */
  setOpen(isOpen: boolean): void {
    if (isOpen !== this.isOpen) this.toggle();
  }

  toggle(): void {
    this.isOpen = !this.isOpen;
    // Reopening during the closing slide finds the panel still visible. `onShown(true)` is then
    // not repeated, so its calls alternate between true and false.
    if (!this.visible) this.options.onShown(true);
    this.visible = true;
    if (this.isOpen) {
      this.blinkCaret();
      this.focusCommandInput();
    } else {
      this.field.blur();
    }
    const from = this.openness;
    const to = this.isOpen ? 1 : 0;
    // The time shrinks with the distance left: closing at an openness of 0.4 takes 0.4 * 0.18 =
    // 0.072 seconds.
    this.slide.play({
      seconds: SLIDE_SECONDS * Math.abs(to - from),
      onStep: (t) => {
        this.openness = lerp(from, to, t);
        // Runs from minus the panel height, just above the screen, to 0. The easing applies to
        // `openness` rather than to `t`, so the position does not jump when the direction changes
        // in mid-slide.
        this.y = (easeOutCubic(this.openness) - 1) * this.panelHeight;
      },
      onEnd: () => {
        if (!this.isOpen) this.leave();
      },
    });
  }

  /** Runs a command line and writes its answer, or the error that it ends in. */
  async execute(line: string): Promise<void> {
    // `set 4` gives the name `set` and the words `['4']`. A blank line gives no name and ends
    // here.
    const [name = '', ...words] = tokenizeCommandLine(line);
    if (!name) return;
    try {
      // The `await` inside the `try` catches both a thrown error and a rejected promise. `flat`
      // lets an answer be one string or a list of lines.
      this.writeLines([await this.runCommand(name, words)].flat());
    } catch (error) {
      this.writeLine(`error: ${errorMessage(error)}`);
    }
  }

  writeLine(line: string): void {
    this.output.write(line);
  }

  writeLines(lines: readonly string[]): void {
    this.output.write(...lines);
  }

  /** Adds a command with its buttons. It replaces an earlier command of the same name. */
  registerCommand(command: DevConsoleCommand): void {
    this.commands.set(command.name, command);
    this.rebuildButtons();
  }

  addCommandButton({ commandName, ...button }: CommandButtonSpec): void {
    this.extraButtons.push(createLineButton(commandName, button));
    this.rebuildButtons();
  }

  /** Also fits the panel to its content. */
  private rebuildButtons(): void {
    // Reads the commands afresh on each call, so the buttons of a replaced command disappear with
    // it.
    const ofCommands = [...this.commands.values()].flatMap(({ name, buttons }) =>
      buttons.map((button) => createLineButton(name, button)),
    );
    this.buttonLayer?.destroy({ children: true });
    this.buttonLayer = new CommandButtons([...this.extraButtons, ...ofCommands], (button) => this.tapButton(button));
    this.buttonLayer.position.set(MARGIN, DEV_CONSOLE_BUTTON_TOP);
    this.addChild(this.buttonLayer);

    const buttonsEnd = DEV_CONSOLE_BUTTON_TOP + this.buttonLayer.rowsHeight;
    // Five rows of buttons are 115 pixels high and end at 146, so the output starts at 154, the
    // input at 154 + 225 + 8 = 387, and the panel is 418 high. A single row would end at 50, and
    // the minimum of 78 applies.
    const outputTop = Math.max(DEV_CONSOLE_OUTPUT_MIN_Y, buttonsEnd + DEV_CONSOLE_OUTPUT_GAP);
    const inputTop = outputTop + OUTPUT_HEIGHT + DEV_CONSOLE_OUTPUT_GAP;
    this.panelHeight = inputTop + INPUT_TO_EDGE;
    this.output.position.set(MARGIN, outputTop);
    this.field.position.set(MARGIN, inputTop);
    for (const text of [this.inputLine, this.caret]) text.position.set(MARGIN, inputTop + 3);
    this.refreshInputText();
    drawBackground(this.background, this.panelHeight);
    // Makes the whole panel react to pointers, including the gaps between its children.
    this.hitArea = new Rectangle(0, 0, DESIGN_WIDTH, this.panelHeight);
  }

  /**
   * Focuses the field in the same task as the touch that opened the console, because phones refuse their keyboard
   * later. The renderer then takes the field over, which costs it the focus for a moment.
   */
  private focusCommandInput(): void {
    const { input } = this.field;
    // An element outside the document cannot take the focus.
    if (!input.isConnected) document.body.append(input);
    const focus = () => {
      // The console may have been closed again before the next frame.
      if (!this.isOpen) return;
      this.field.focus();
      showVirtualKeyboard();
    };
    focus();
    requestAnimationFrame(focus);
  }

  private listen(): void {
    // One signal removes both listeners when the console is destroyed. Otherwise the window would
    // go on calling it.
    const listeners = new AbortController();
    const { signal } = listeners;
    // The capture phase comes before the game's own listeners.
    window.addEventListener('keydown', (event) => this.handleKeyDown(event), { capture: true, signal });
    // `passive: false` is needed for `preventDefault` to work, since browsers may treat touch
    // listeners on the window as passive.
    window.addEventListener('touchstart', (event) => this.handleTouchStart(event), {
      capture: true,
      passive: false,
      signal,
    });
    this.once('destroyed', () => listeners.abort());
  }

  private handleKeyDown(event: KeyboardEvent): void {
    // Keys typed into another text field are left alone, even the toggle key. The console's own
    // field does not count as elsewhere.
    const isElsewhere = takesKeyboard(event.target) && event.target !== this.field.input;
    const isToggle = event.code === 'Backquote' || event.key === '~';
    if (isElsewhere || !(isToggle || this.visible)) return;
    event.stopImmediatePropagation();
    // While open, ordinary keys keep their default action, so the browser still types them into
    // the field. During the closing slide they fall through and are swallowed.
    if (!isToggle && this.isOpen) {
      this.type(event);
      return;
    }
    event.preventDefault();
    // A held toggle key repeats. The repeats are swallowed too, but only the first press toggles.
    if (isToggle && !event.repeat) this.toggle();
  }

  /**
   * Focusing on keydown comes before the browser inserts the character, so the letter that brings
   * the focus back is not lost.
   */
  private type({ key }: KeyboardEvent): void {
    if (key === 'Enter') this.submitInput();
    else if (key === 'Escape') this.toggle();
    else this.field.focus();
  }

  /** Ignores touches right after a toggle, because the same five fingers would undo it. */
  private handleTouchStart(event: TouchEvent): void {
    if (event.touches.length < FINGERS_TO_TOGGLE || event.timeStamp - this.lastTouchMs < FIVE_FINGER_TOGGLE_COOLDOWN_MS)
      return;
    event.preventDefault();
    event.stopImmediatePropagation();
    this.lastTouchMs = event.timeStamp;
    this.toggle();
  }

  /**
   * Runs only after a finished closing slide. The caret's blinking restarts itself without end, so
   * it must be stopped here.
   */
  private leave(): void {
    this.visible = false;
    this.blink.stop();
    this.options.onShown(false);
  }

  /**
   * The caret shows for the first half of each round and hides for the second; then the next round
   * starts.
   */
  private blinkCaret(): void {
    this.blink.play({
      seconds: BLINK_SECONDS,
      onStep: (t) => {
        this.caret.visible = t < 0.5;
      },
      onEnd: () => this.blinkCaret(),
    });
  }

  /** Shows only the end of a long line. */
  private refreshInputText(): void {
    this.inputLine.text = `${DEV_CONSOLE_PROMPT} ${this.field.value.slice(-INPUT_LETTERS)}`;
    this.caret.x = this.inputLine.x + this.inputLine.width;
  }

  private submitInput(): void {
    const line = this.field.value.trim();
    this.field.syncValue('');
    this.refreshInputText();
    // The promise can be left alone, since `execute` prints a command's error instead of
    // rejecting.
    if (line) void this.enter(line);
  }

  private async tapButton({ line, closeAfterRun }: LineButton): Promise<void> {
    await this.enter(line);
    // Waits for the command first. `setOpen` rather than `toggle` keeps a console closed that the
    // player has shut in the meantime.
    if (closeAfterRun) this.setOpen(false);
  }

  private enter(line: string): Promise<void> {
    this.writeLine(`${DEV_CONSOLE_PROMPT} ${line}`);
    return this.execute(line);
  }

  /**
   * The built-in names come first, so a registered command called `help`, `clear` or `level14`
   * would not be reached.
   */
  private runCommand(name: string, words: readonly string[]): ReturnType<DevConsoleCommand['execute']> {
    const { commands } = this;
    const { context } = this.options;
    // `level14` yields the digits `14` and loads `level-14`. `level 14` is two words, so it does
    // not match and is looked up as a command named `level`.
    const [, levelDigits] = LEVEL_COMMAND_PATTERN.exec(name) ?? [];
    if (levelDigits) return loadLevel(`level-${levelDigits}`, context);
    if (name === 'help') return [...HELP_OF_CONSOLE, ...[...commands.values()].flatMap(describeCommand)];
    if (name === 'clear') {
      this.output.clear();
      return [];
    }
    return commands.get(name)?.execute(words, context) ?? [`unknown command '${name}'`, "type 'help' for command list"];
  }
}

function createLineButton(commandName: string, button: CommandButton): LineButton {
  // `cash` with the arguments `1000` becomes `cash 1000`; without arguments the line is just the
  // name, with no trailing blank.
  return { ...button, line: [commandName, button.args].filter(Boolean).join(' ') };
}

function describeCommand({ name, args = '', help }: DevConsoleCommand): string[] {
  return [`  ${name} ${args}`.trimEnd(), `    ${help}`];
}

function drawBackground(panel: Graphics, height: number): void {
  panel.clear().rect(0, 0, DESIGN_WIDTH, height).fill({ color: 0x0a120a, alpha: 0.95 });
  // The loop only collects the thin lines, and the one fill after it paints them all.
  for (let y = SCAN_LINES.top; y < height - 8; y += SCAN_LINES.step) panel.rect(0, y, DESIGN_WIDTH, 1);
  panel.fill({ color: 0x8fd36c, alpha: 0.05 });
  panel.rect(0, 0, DESIGN_WIDTH, 24).fill(0x1f3719);
  panel.rect(0, height - 7, DESIGN_WIDTH, 7).fill(0x1f3719);
  panel.rect(0, height - 10, DESIGN_WIDTH, 2).fill(0x8fd36c);
  panel.rect(1, 1, DESIGN_WIDTH - 2, height - 2).stroke({ color: 0x5f9a4c, width: 2 });
}
