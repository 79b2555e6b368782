import type { Container, Text } from 'pixi.js';
import { Sprite } from 'pixi.js';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';

// Sizes are in layout units, in which the screen is 1080 wide.

const LABEL_MAX_WIDTH = 424;
const BADGE_SIZE = 82;
const SHUT_TINT = 0x9c9c9c;

export interface RefillEnergyButtonOptions {
  onTap: () => void;
  onShutTap: (reason: string) => void;
}

/** One of the two large buttons of the refill-energy popup. A tap on a disabled button reports the reason. */
export class RefillEnergyButton {
  readonly node: Container;
  private readonly label: Text;
  private shutReason: string | null = null;

  constructor(
    screen: LayoutScreen<'refill-energy'>,
    name: 'green-button' | 'blue-button',
    { onTap, onShutTap }: RefillEnergyButtonOptions,
  ) {
    this.node = screen.get(name);
    this.label = screen.get(`${name}/button-text`);
    onPress(this.node, () => (this.shutReason === null ? onTap() : onShutTap(this.shutReason)));
  }

  setEnergyPopupButtonLabel(text: string): void {
    if (text !== this.label.text) setTextFittedToWidth(this.label, text, LABEL_MAX_WIDTH);
  }

  /** Disables the button; null enables it. */
  setShutReason(reason: string | null): void {
    this.shutReason = reason;
    this.node.tint = reason === null ? 0xffffff : SHUT_TINT;
  }
}

export function createWatchAdBadge(): Sprite {
  const texture = getPicture('ad_button_icon');
  const badge = new Sprite({ texture, label: 'watch-ad-badge', anchor: 0.5, x: 30, y: 18, roundPixels: true });
  badge.scale.set(BADGE_SIZE / Math.max(texture.width, texture.height));
  return badge;
}
