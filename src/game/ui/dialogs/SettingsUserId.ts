import { Container, Rectangle } from 'pixi.js';
import { copyTextToClipboard } from '../../engine/page/Clipboard.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { abbreviateIdentifier, createSettingsDialogText, normalizeUserId } from './SettingsTexts.ts';

/** Light colours, because the text is on the brown part of the panel. */
const TEXT_COLOR = 0xffe7c8;
const CAPTION_COLOR = 0xdbb48a;

const SETTINGS_COPY_STATUS_MS = 1400;
const WIDTH = 684;
const HEIGHT = 48;
const VALUE_X = 134;
const VALUE_MAX_WIDTH = 430;
const STATUS_MAX_WIDTH = 104;
const UNKNOWN_ALPHA = 0.7;

/** The player's user id at the bottom of the settings dialog. A tap copies it, for messages to support. */
export class SettingsUserId extends Container {
  private readonly value = createSettingsDialogText('', 32, TEXT_COLOR);
  private readonly status = createSettingsDialogText('', 32, 0xffffff, 1);
  private userId: string | null | undefined;
  private statusTimer = 0;

  constructor(userId: string | null | undefined) {
    super({ label: 'settings-user-id-copy-target' });
    this.hitArea = new Rectangle(0, 0, WIDTH, HEIGHT);
    const caption = createSettingsDialogText('User ID', 32, CAPTION_COLOR);
    for (const [text, x] of [
      [caption, 0],
      [this.value, VALUE_X],
      [this.status, WIDTH],
    ] as const) {
      text.position.set(x, HEIGHT / 2);
      this.addChild(text);
    }
    onPress(this, () => void this.copy(), { pressScale: 0.985, peakScale: 1.01 });
    this.setUserId(userId);
  }

  override destroy(): void {
    clearTimeout(this.statusTimer);
    super.destroy({ children: true });
  }

  /** Undefined stands for an id that is still being loaded, and null for one that could not be. */
  setUserId(id: string | null | undefined): void {
    const userId = normalizeUserId(id);
    this.userId = userId;
    const text = userId ? abbreviateIdentifier(userId) : userId === undefined ? 'Loading' : 'Unavailable';
    setTextFittedToWidth(this.value, text, VALUE_MAX_WIDTH);
    this.value.alpha = userId ? 1 : UNKNOWN_ALPHA;
    this.eventMode = userId ? 'static' : 'none';
    this.showStatus(userId ? 'COPY' : '');
  }

  private async copy(): Promise<void> {
    if (!this.userId) return;
    const isCopied = await copyTextToClipboard(this.userId);
    if (this.destroyed) return;
    this.showStatus(isCopied ? 'COPIED' : 'NO COPY');
    this.statusTimer = window.setTimeout(() => this.showStatus('COPY'), SETTINGS_COPY_STATUS_MS);
  }

  private showStatus(text: string): void {
    clearTimeout(this.statusTimer);
    setTextFittedToWidth(this.status, text, STATUS_MAX_WIDTH);
  }
}
