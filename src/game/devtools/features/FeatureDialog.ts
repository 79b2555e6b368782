/*
 * Draws a panel over a dimmed backdrop and gives subclasses setters for its status, body, rows and
 * buttons. Rows and buttons are replaced as a whole, so a subclass redraws by calling the setters
 * again with its current state. `runFeatureAction` wraps asynchronous work with a busy flag,
 * progress text and error display. The close button merely calls `onClose`; removing the dialog is
 * up to its owner.
 */
import type { Text } from 'pixi.js';
import { Container } from 'pixi.js';
import { errorMessage } from '../../core/ErrorMessages.ts';
import type { Size } from '../../core/Geometry.ts';
import { createBackdrop } from '../../ui/widgets/BackdropFade.ts';
import { onPress } from '../../ui/widgets/ButtonPress.ts';
import type { FeatureTextLook, FeatureTone } from './FeaturePanelStyle.ts';
import {
  createFeatureBox,
  createFeatureDialogText,
  FEATURE_CONTENT_WIDTH,
  FEATURE_PANEL_HEIGHT,
  FEATURE_PANEL_SIDE_MARGIN,
  FEATURE_PANEL_TOP_MARGIN,
  FEATURE_PANEL_WIDTH,
  FEATURE_TONES,
  formatFeatureActionResult,
} from './FeaturePanelStyle.ts';

const FEATURE_BUTTON_WIDTH = 158;
const FEATURE_BUTTON_HEIGHT = 38;
const FEATURE_BUTTON_GAP = 10;
const BUTTON_COLUMNS = 2;
/**
 * Highest position of the rows. It holds for body texts up to 118 high, since 134 + 118 + 8 = 260.
 */
const CONTENT_TOP = 260;

export interface FeatureButton {
  label: string;
  tone?: FeatureTone;
  disabled?: boolean;
  action: () => void;
}

export interface FeatureDialogOptions {
  title: string;
  subtitle: string;
  onClose: () => void;
}

/** Base of the dialogs that try out the backend: a status line, text, rows and buttons. */
export class FeatureDialog extends Container {
  private readonly content = new Container({ label: 'feature-dialog-content', x: 18 });
  private readonly panel = new Container({
    label: 'feature-dialog-panel',
    x: FEATURE_PANEL_SIDE_MARGIN,
    y: FEATURE_PANEL_TOP_MARGIN,
  });
  /**
   * Anchored to the panel's bottom edge with 156 of room. Three rows of buttons take 3 * 38 + 2 *
   * 10 = 134; a fourth would need 182 and run out of the panel, so six buttons are the limit.
   */
  private readonly buttons = new Container({ label: 'feature-dialog-buttons', x: 16, y: FEATURE_PANEL_HEIGHT - 156 });
  private readonly status = createRunningText({ x: 18, y: 92, size: 12, fill: 0xf5ffe8 });
  private readonly body = createRunningText({ x: 18, y: 134, size: 13 });
  private isBusy = false;

  constructor({ title, subtitle, onClose }: FeatureDialogOptions) {
    super({ label: 'glenvarrow-feature-dialog', zIndex: 900_000, isRenderGroup: true });
    const { panel, status, body, content, buttons } = this;
    const box = { width: FEATURE_PANEL_WIDTH, height: FEATURE_PANEL_HEIGHT };
    const close = createTile('x', { width: 34, height: 30 }, 'close');
    close.label = 'feature-dialog-close';
    close.position.set(FEATURE_PANEL_WIDTH - 50, 22);
    onPress(close, onClose);
    // Later children are drawn over earlier ones, so the box has to come first.
    panel.addChild(
      createFeatureBox(box, { fill: 0x182617, outline: 0x96cc70, outlineWidth: 2 }),
      createFeatureDialogText(title, { x: 18, y: 25, size: 24, fill: 0xffffff }),
      createFeatureDialogText(subtitle, { x: 19, y: 58, size: 12, fill: 0xc9dac0 }),
      status,
      body,
      content,
      buttons,
      close,
    );
    this.addChild(createBackdrop({ label: 'feature-dialog-dim', alpha: 0.76 }), panel);
  }

  setStatus(text: string): void {
    this.status.text = text;
  }

  /** Moves the rows down if the text is long. */
  setBody(lines: readonly string[]): void {
    this.body.text = lines.join('\n');
    // The height is read after the text is set, because it depends on the wrapped lines. A body
    // 150 high puts the rows at 134 + 150 + 8 = 292.
    this.content.y = Math.max(CONTENT_TOP, this.body.y + this.body.height + 8);
  }

  /**
   * Takes ownership of the rows: the next call destroys them with their children, so callers must
   * pass newly built ones each time.
   */
  setRows(rows: readonly Container[]): void {
    for (const row of this.content.removeChildren()) row.destroy({ children: true });
    for (const row of rows) this.content.addChild(row);
  }

  /**
   * Replaces all buttons, filling the grid from left to right. An action may lead back here and
   * thereby destroy the very button that was pressed.
   */
  setButtons(buttons: readonly FeatureButton[]): void {
    const size = { width: FEATURE_BUTTON_WIDTH, height: FEATURE_BUTTON_HEIGHT };
    for (const button of this.buttons.removeChildren()) button.destroy({ children: true });
    for (const [index, { label, tone = 'secondary', disabled = false, action }] of buttons.entries()) {
      const button = this.buttons.addChild(createTile(label, size, disabled ? 'disabled' : tone));
      button.label = `feature-button-${label}`;
      // Index 3 lands in the second column and second row, at x = 168 and y = 48.
      button.x = (index % BUTTON_COLUMNS) * (FEATURE_BUTTON_WIDTH + FEATURE_BUTTON_GAP);
      button.y = Math.floor(index / BUTTON_COLUMNS) * (FEATURE_BUTTON_HEIGHT + FEATURE_BUTTON_GAP);
      // A disabled button is only drawn differently; what makes it inert is that it gets no press
      // handler.
      if (!disabled) onPress(button, action);
    }
  }

  /** Runs one action at a time and shows its progress in the status line. */
  async runFeatureAction<Result>(
    label: string,
    action: () => Promise<Result>,
    describe: (result: Result) => string = formatFeatureActionResult,
  ): Promise<void> {
    // A second action is dropped, not queued, and its caller's promise still resolves normally.
    if (this.isBusy) {
      this.setStatus('Working. Wait for the current feature action.');
      return;
    }
    this.isBusy = true;
    this.setStatus(`${label}: connecting`);
    try {
      const result = await action();
      // The dialog may have been destroyed during the wait, and then neither `describe` nor the
      // status text may touch it. An error thrown by `describe` lands in the catch below like a
      // failed request.
      if (!this.destroyed) this.setStatus(`${label}: ${describe(result)}`);
    } catch (error) {
      if (!this.destroyed) this.setStatus(`${label}: ${errorMessage(error)}`);
    }
    // Reached after success and failure alike; otherwise one failed request would block every
    // later action.
    this.isBusy = false;
  }
}

/** Creates an empty text that wraps at the panel's content width. */
function createRunningText(look: FeatureTextLook): Text {
  const text = createFeatureDialogText('', look);
  // `breakWords` also splits a single long word, such as an id, that would otherwise stick out of
  // the panel.
  Object.assign(text.style, { wordWrap: true, wordWrapWidth: FEATURE_CONTENT_WIDTH, breakWords: true });
  return text;
}

function createTile(label: string, size: Size, tone: keyof typeof FEATURE_TONES): Container {
  // Centre of the tile, one unit lower: a 158 by 38 button gets its label at (79, 20).
  const place = { x: size.width / 2, y: size.height / 2 + 1 };
  const text = createFeatureDialogText(label, { ...place, size: 12, fill: tone === 'disabled' ? 0x93a28c : 0xffffff });
  text.anchor.set(0.5);
  // The tone is spread last so that it can override the defaults: the close tile gets an outline
  // of 1.2 instead of 1.4.
  const tile = createFeatureBox(size, { radius: 7, outlineWidth: 1.4, ...FEATURE_TONES[tone] });
  tile.addChild(text);
  return tile;
}
