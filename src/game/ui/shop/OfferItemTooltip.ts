import type { Container } from 'pixi.js';
import { Rectangle } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { clamp } from '../../core/Numbers.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { createLayout, LAYOUT_SCALE } from '../layout/Layouts.ts';
import { DialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';
import { createGameText } from '../widgets/GameText.ts';

// In layout units.
const PADDING_X = 32;
const PADDING_Y = 27;
const MIN_WIDTH = 133;
const MAX_TEXT_WIDTH = 420;
/** Keeps the notch away from the bubble's round corners. */
const NOTCH_MARGIN = 62;
/** Height by which the notch overlaps the bubble's rim. */
const NOTCH_OVERLAP = 10;

// In design pixels.
const SCREEN_MARGIN = 8;
const TARGET_GAP = 4;

/** Shows the name of an offer's item in a bubble when the player taps the item. The next touch anywhere closes it. */
export class OfferItemTooltip {
  private readonly bubble: LayoutScreen<'tooltip'> = createLayout('tooltip');
  private readonly words = createGameText('', {
    size: 46,
    outline: { color: 0x21150d, width: 8 },
    align: 'center',
    wordWrap: true,
    wordWrapWidth: MAX_TEXT_WIDTH,
    anchor: 0.5,
  });
  private readonly popIn: DialogOpenAnimation;
  private openTarget: Container | null = null;
  /** Target of the bubble that the current touch has closed. The same touch must not open it again. */
  private closedTarget: Container | null = null;

  /** The layer must fill the screen. The bubble is drawn above everything in it. */
  constructor(private readonly layer: Container) {
    const { bubble, words } = this;
    bubble.scale.set(LAYOUT_SCALE);
    bubble.visible = false;
    bubble.eventMode = 'none';
    bubble.zIndex = 1;
    bubble.addChild(words);
    this.popIn = new DialogOpenAnimation({ panel: bubble, startScale: 0.72, peakScale: 1.08, durationMs: 250 });
    layer.sortableChildren = true;
    layer.eventMode = 'static';
    for (const type of ['pointerdown', 'wheel'] as const) {
      layer.addEventListener(type, () => this.close(), { capture: true });
    }
    layer.addChild(bubble);
  }

  attach(target: Container, text: string): void {
    const { x, y, width, height } = target.getLocalBounds();
    target.eventMode = 'static';
    target.cursor = 'pointer';
    target.hitArea = new Rectangle(x, y, width, height);
    target.on('pointertap', () => {
      if (target !== this.closedTarget) this.open(target, text);
    });
  }

  private open(target: Container, text: string): void {
    const { bubble, words } = this;
    this.openTarget = target;
    words.text = text;
    const width = Math.ceil(Math.max(MIN_WIDTH, words.width + 2 * PADDING_X));
    const height = Math.ceil(words.height + 2 * PADDING_Y);
    bubble.get('tooltip-bg').setSize(width, height);
    words.position.set(width / 2, height / 2);
    this.place(target, width, height);
    bubble.visible = true;
    this.popIn.play();
  }

  private close(): void {
    this.closedTarget = this.openTarget;
    this.openTarget = null;
    this.popIn.stop();
    this.bubble.visible = false;
  }

  /** Places the bubble above its target, or below if there is no room. */
  private place(target: Container, width: number, height: number): void {
    const { bubble, layer } = this;
    const notch = bubble.get('tooltip-notch');
    const bounds = target.getBounds();
    const { x: middle, y: top } = layer.toLocal({ x: bounds.x + bounds.width / 2, y: bounds.y });
    const { y: bottom } = layer.toLocal({ x: bounds.x, y: bounds.bottom });
    const notchHeight = Math.abs(notch.height) - NOTCH_OVERLAP;
    const reach = TARGET_GAP + (height + notchHeight) * LAYOUT_SCALE;
    const isAbove = top - reach >= SCREEN_MARGIN || bottom + reach > DESIGN_HEIGHT - SCREEN_MARGIN;

    bubble.x = clamp(
      middle - (width * LAYOUT_SCALE) / 2,
      SCREEN_MARGIN,
      DESIGN_WIDTH - SCREEN_MARGIN - width * LAYOUT_SCALE,
    );
    bubble.y = isAbove ? Math.max(SCREEN_MARGIN, top - reach) : bottom + TARGET_GAP + notchHeight * LAYOUT_SCALE;
    const notchMiddle = clamp((middle - bubble.x) / LAYOUT_SCALE, NOTCH_MARGIN, width - NOTCH_MARGIN);
    notch.x = notchMiddle - notch.width / 2;
    notch.scale.y = (isAbove ? 1 : -1) * Math.abs(notch.scale.y);
    notch.y = isAbove ? height - NOTCH_OVERLAP : NOTCH_OVERLAP;
  }
}
