import type { Container, PointData, Text } from 'pixi.js';
import { Sprite } from 'pixi.js';
import { getPicture } from '../../engine/Pictures.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';

// Sizes are those of the layout, in which the screen is 1080 wide.

const BUTTON_CENTER = { x: 236, y: 116.5 };
const LABEL_MAX_WIDTH = 424;
const BADGE_SIZE = 82;

/** One of the two big buttons of the refill-energy popup. */
export class RefillEnergyButton {
  private readonly node: Container;
  private readonly label: Text;

  constructor(screen: LayoutScreen<'refill-energy'>, name: 'green-button' | 'blue-button', onTap: () => void) {
    this.node = screen.get(name);
    this.label = screen.get(`${name}/button-text`);
    onPress(this.node, onTap);
  }

  setLabel(text: string): void {
    if (text !== this.label.text) setTextFittedToWidth(this.label, text, LABEL_MAX_WIDTH);
  }

  setEnabled(isEnabled: boolean): void {
    this.node.eventMode = isEnabled ? 'static' : 'none';
    this.node.tint = isEnabled ? 0xffffff : 0x9c9c9c;
  }

  getGlobalCenter(): PointData {
    return this.node.toGlobal(BUTTON_CENTER);
  }

  /** The film in its corner that says there is an ad to watch. */
  addWatchAdBadge(): void {
    const texture = getPicture('ad_button_icon');
    const badge = new Sprite({ texture, label: 'watch-ad-badge', anchor: 0.5, x: 30, y: 18, roundPixels: true });
    badge.scale.set(BADGE_SIZE / Math.max(texture.width, texture.height));
    this.node.addChild(badge);
  }
}
