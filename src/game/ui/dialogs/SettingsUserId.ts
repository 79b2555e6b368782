import { Container, Rectangle } from 'pixi.js';
import { copyTextToClipboard } from '../../engine/Clipboard.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { abbreviateIdentifier, createSettingsDialogText } from './SettingsTexts.ts';

/** Light colours, because the text is on the brown part of the panel. */
const TEXT_COLOR = 0xffe7c8;
const CAPTION_COLOR = 0xdbb48a;

const SETTINGS_COPY_STATUS_MS = 1400;
const WIDTH = 684;
const HEIGHT = 48;
const VALUE_X = 134;
const VALUE_MAX_WIDTH = 430;
const STATUS_MAX_WIDTH = 104;

/** The player's user id at the bottom of the settings dialog. A tap copies it, for messages to support. */
export class SettingsUserId extends Container {
  private readonly value = createSettingsDialogText('', 32, TEXT_COLOR);
  private readonly status = createSettingsDialogText('', 32, 0xffffff, 1);
  private statusTimer = 0;

  constructor(private readonly userId: string) {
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
    setTextFittedToWidth(this.value, abbreviateIdentifier(userId), VALUE_MAX_WIDTH);
    this.showStatus('COPY');
  }

  override destroy(): void {
    clearTimeout(this.statusTimer);
    super.destroy({ children: true });
  }

  private async copy(): Promise<void> {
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
