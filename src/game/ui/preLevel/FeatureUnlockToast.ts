/*
 * Draws a small text bubble sized to its message, keeps it within the design area and fades it in
 * and out. One toast is reused: `show` sets the text first, because the background and the
 * position depend on its measured size, and then starts the timed fade that hides it at the end.
 */
import type { PointData } from 'pixi.js';
import { Container, Graphics } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { clamp, clamp01 } from '../../core/Numbers.ts';
import { TimedMotion } from '../motion/TimedMotion.ts';
import { createGameText } from '../widgets/GameText.ts';

const LIFE_SECONDS = 1.55;
const FADE_SECONDS = 0.18;
const PADDING = { x: 18, y: 9 };
/** To the edges of the screen. */
const MARGIN = 18;

/** Says for a moment, beside what was tapped, when it unlocks. */
export class FeatureUnlockToast extends Container {
  private readonly background = new Graphics({ label: 'feature-unlock-toast-bg' });
  private readonly message = createGameText('', { size: 20, outline: { color: 0x3b2216, width: 4 }, anchor: 0.5 });
  private readonly fade = new TimedMotion(this);

  constructor() {
    super({ label: 'feature-unlock-toast', eventMode: 'none', visible: false });
    this.addChild(this.background, this.message);
  }

  /** Its lower edge stands at the place. */
  show(text: string, { x, y }: PointData): void {
    const { message, background } = this;
    message.text = text;
    const width = Math.ceil(message.width) + 2 * PADDING.x;
    const height = Math.ceil(message.height) + 2 * PADDING.y;
    background
      .clear()
      .roundRect(-width / 2, -height / 2, width, height, 14)
      .fill({ color: 0x4a2a28, alpha: 0.95 })
      .stroke({ color: 0xf6c285, width: 2 });
    // The origin is the middle of the bubble. One 40 high, shown at y = 300, gets its centre at
    // 280, unless the margin pushes it inwards.
    this.position.set(
      clamp(x, width / 2 + MARGIN, DESIGN_WIDTH - width / 2 - MARGIN),
      clamp(y - height / 2, height / 2 + MARGIN, DESIGN_HEIGHT - height / 2 - MARGIN),
    );
    this.visible = true;
    // Keeps the bubble from showing at full strength before the first step of the fade.
    this.alpha = 0;
    this.fade.play({
      seconds: LIFE_SECONDS,
      onStep: (t) => {
        const age = t * LIFE_SECONDS;
        // Half visible at 0.09 s, full from 0.18 s to 1.37 s, and half again at 1.46 s.
        this.alpha = clamp01(age / FADE_SECONDS) * clamp01((LIFE_SECONDS - age) / FADE_SECONDS);
      },
      onEnd: () => {
        this.visible = false;
      },
    });
  }
}
