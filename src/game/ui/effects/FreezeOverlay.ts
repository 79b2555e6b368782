/*
 * Fades a frame of frost in and out and makes it pulse while active. `setActive` merely picks a
 * target; `update` moves `strength` towards it and derives the alpha, and once a fade-out ends it
 * calls `reset`, which hides the overlay. The frost is drawn once, so each frame changes just the
 * alpha of the container.
 */
import { Container, Graphics } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import { clamp01 } from '../../core/Numbers.ts';

const COLOR = 0x66d2ff;
const PEAK_ALPHA = 0.42;
const FADE_IN_SECONDS = 0.28;
const FADE_OUT_SECONDS = 0.55;
const PULSE_AMPLITUDE = 0.12;
/** In radians per second. */
const PULSE_SPEED = 2.2;
/** The frost is drawn in thin frames, each fainter than the one outside it. */
const FRAME_COUNT = 56;
const FRAME_WIDTH = 2;

/** Shows frost around the edges of the screen while the field is frozen. */
export class FreezeOverlay extends Container {
  private strength = 0;
  private targetStrength = 0;
  private pulse = 0;

  constructor() {
    super({ label: 'freeze-overlay', eventMode: 'none', visible: false, alpha: 0 });
    this.addChild(drawFrost());
  }

  setActive(isActive: boolean): void {
    this.targetStrength = isActive ? PEAK_ALPHA : 0;
    // `update` returns early while hidden, so without this the fade-in would not start.
    if (isActive) this.visible = true;
  }

  update(dt: number): void {
    if (!this.visible) return;
    const { strength, targetStrength } = this;
    const isRising = targetStrength > strength;
    // The fade times cover the full range up to the peak: 0.07 s of fading in adds 0.105. A fade
    // that is reversed midway continues from the current strength.
    const step = (dt / (isRising ? FADE_IN_SECONDS : FADE_OUT_SECONDS)) * PEAK_ALPHA;
    this.strength = isRising ? Math.min(targetStrength, strength + step) : Math.max(targetStrength, strength - step);
    if (targetStrength > 0) this.pulse += PULSE_SPEED * dt;
    // At full strength the alpha swings between about 0.37 and 0.47.
    this.alpha = clamp01(this.strength * (targetStrength > 0 ? 1 + PULSE_AMPLITUDE * Math.sin(this.pulse) : 1));
    if (this.strength <= 0.001 && targetStrength === 0) this.reset();
  }

  /** Hides the frost without fading. */
  reset(): void {
    this.strength = 0;
    this.targetStrength = 0;
    this.pulse = 0;
    this.alpha = 0;
    this.visible = false;
  }
}

/**
 * The side strips of each frame leave out its corners, so no corner is painted twice and looks
 * denser. The 56 frames reach 112 pixels inwards, and the one at index 28 has an alpha of about
 * 0.29.
 */
function drawFrost(): Graphics {
  const frost = new Graphics();
  for (let i = 0; i < FRAME_COUNT; i++) {
    const inset = i * FRAME_WIDTH;
    const width = DESIGN_WIDTH - 2 * inset;
    const height = DESIGN_HEIGHT - 2 * inset;
    frost
      .rect(inset, inset, width, FRAME_WIDTH)
      .rect(inset, inset + height - FRAME_WIDTH, width, FRAME_WIDTH)
      .rect(inset, inset + FRAME_WIDTH, FRAME_WIDTH, height - 2 * FRAME_WIDTH)
      .rect(inset + width - FRAME_WIDTH, inset + FRAME_WIDTH, FRAME_WIDTH, height - 2 * FRAME_WIDTH)
      .fill({ color: COLOR, alpha: (1 - i / FRAME_COUNT) ** 1.8 });
  }
  return frost;
}
