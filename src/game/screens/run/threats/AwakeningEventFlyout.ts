import { Container, Sprite } from 'pixi.js';
import { DESIGN_WIDTH } from '../../../core/GameConstants.ts';
import type { Point } from '../../../core/Geometry.ts';
import { clamp } from '../../../core/Numbers.ts';
import { getPicture } from '../../../engine/pictures/Pictures.ts';
import type { MarkReach } from '../../../ui/effects/ClearOfHud.ts';
import { setSpriteWidthKeepAspect } from '../../../ui/layout/SpriteFit.ts';
import { poseRisingWord } from '../../../ui/motion/RisingWord.ts';
import { createGameText } from '../../../ui/widgets/GameText.ts';

export type AwakeningEventTone = 'good' | 'bad';

export interface AwakeningEventFlyoutOptions {
  text: string;
  tone: AwakeningEventTone;
  /** Current screen position of the worker. The message does not follow him. */
  screenAnchor: Readonly<Point>;
}

const TONE_COLORS: Readonly<Record<AwakeningEventTone, number>> = { good: 0x73dd7b, bad: 0xff695f };
const ICON_WIDTH = 19;
const ICON_GAP = 6;
const HEIGHT_OVER_ANCHOR = 92;
const LINE_HEIGHT = 26;
const HALF_TEXT_HEIGHT = 10;
const SCREEN_MARGIN = 6;

/** A message about the awakening of the field that rises over the worker. */
export class AwakeningEventFlyout extends Container {
  /** How far the message extends from its position. The icon is on the left, and the right has the same room. */
  readonly reach: Readonly<MarkReach>;
  private readonly screenAnchor: Readonly<Point>;
  private ageSeconds = 0;

  constructor({ text, tone, screenAnchor }: Readonly<AwakeningEventFlyoutOptions>) {
    super({ label: 'awakening-event-flyout' });
    const icon = new Sprite({ texture: getPicture('gameplay_awakening_icon'), anchor: { x: 0, y: 0.5 } });
    setSpriteWidthKeepAspect(icon, ICON_WIDTH);
    const message = createGameText(text, {
      size: 15,
      fill: TONE_COLORS[tone],
      outline: { color: 0x121713, width: 3 },
      lineHeight: 18,
      wordWrap: true,
      wordWrapWidth: 260,
      anchor: { x: 0, y: 0.5 },
    });
    message.x = ICON_WIDTH + ICON_GAP;
    this.addChild(icon, message);
    this.pivot.x = message.x + message.width / 2;
    this.reach = { side: this.pivot.x, up: HALF_TEXT_HEIGHT, down: HALF_TEXT_HEIGHT };
    const edge = this.pivot.x + SCREEN_MARGIN;
    this.screenAnchor = { x: clamp(screenAnchor.x, edge, DESIGN_WIDTH - edge), y: screenAnchor.y };
  }

  /** `stackIndex` is 0 for the newest message and higher for those above it. Returns whether the message is over. */
  update(dt: number, stackIndex: number): boolean {
    this.ageSeconds += dt;
    const { x, y } = this.screenAnchor;
    return poseRisingWord(this, 'news', x, y - HEIGHT_OVER_ANCHOR - stackIndex * LINE_HEIGHT, this.ageSeconds);
  }
}
