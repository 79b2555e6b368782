import { Container } from 'pixi.js';
import { easeOutQuint, followShare } from '../../core/Easing.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import { clamp01, lerpClamped, lerpToward } from '../../core/Numbers.ts';
import type { HealthHudState } from './GameplayHudState.ts';
import { createHudFill, createHudPanel } from './HudDrawing.ts';
import { designToScreen } from './HudLayout.ts';
import { getGameplayHudTuning } from './HudTuning.ts';

const WIDTH = designToScreen(155);

const GHOST_SECONDS = 0.52;
const FLICKER_SECONDS = 0.42;
const GHOST_TINT = 0xfff1d6;
const FLICKER_TINT = 0xfff0d0;
/** How fast the fill follows the health, per second. */
const DRAIN_RATE = 14;
const EMPTY = 0.001;

/** The health bar below a hurt worker. Lost health remains as a pale ghost, which shrinks until it meets the fill. */
export class PlayerHealthBar extends Container {
  private readonly fillBox = findFillBox();
  private readonly fill = createHudFill('gameplay_hp_fill', this.fillBox);
  private readonly ghost = createHudFill('gameplay_hp_fill', this.fillBox);
  private isKnown = false;
  private current = 1;
  private target = 1;
  private lossFrom = 1;
  private ghostSeconds = 0;
  private flickerSeconds = 0;

  constructor() {
    super({ label: 'player-health-bar' });
    this.ghost.tint = GHOST_TINT;
    const panel = createHudPanel('gameplay_hp_bg', { width: WIDTH, height: getGameplayHudTuning().hearts.size });
    this.addChild(panel, this.ghost, this.fill);
    this.drawFrame();
  }

  setHealth({ current, max }: Readonly<HealthHudState>, workerOnScreen: Readonly<Point>): void {
    const fraction = max > 0 ? clamp01(current / max) : 0;
    const { xOffset, y } = getGameplayHudTuning().hearts;
    this.position.set(workerOnScreen.x - WIDTH / 2 + xOffset, workerOnScreen.y + y);
    if (!this.isKnown) {
      // Health that was lost before the bar was created is not animated.
      this.isKnown = true;
      this.current = fraction;
      this.target = fraction;
      this.drawFrame();
      return;
    }
    if (fraction < this.target - EMPTY) {
      this.lossFrom = Math.max(this.current, this.target);
      this.ghostSeconds = GHOST_SECONDS;
      this.flickerSeconds = FLICKER_SECONDS;
    }
    this.target = fraction;
    if (fraction > EMPTY || this.current === 0) return;
    // Without health, the bar is empty at once instead of draining.
    this.current = 0;
    this.drawFrame();
  }

  update(dt: number): void {
    const isAtRest = this.current === this.target && this.ghostSeconds === 0 && this.flickerSeconds === 0;
    if (isAtRest) return;
    const step = Math.max(0, dt);
    this.current = lerpToward(this.current, this.target, followShare(DRAIN_RATE, step));
    this.ghostSeconds = Math.max(0, this.ghostSeconds - step);
    this.flickerSeconds = Math.max(0, this.flickerSeconds - step);
    this.drawFrame();
  }

  private drawFrame(): void {
    const { fill, ghost } = this;
    fill.visible = this.current > EMPTY;
    fill.width = this.fillWidth(this.current);

    const caughtUp = 1 - this.ghostSeconds / GHOST_SECONDS;
    ghost.visible = caughtUp < 1 && this.lossFrom > this.current;
    ghost.alpha = (1 - caughtUp) * 0.72;
    ghost.width = this.fillWidth(lerpClamped(this.lossFrom, this.current, easeOutQuint(caughtUp)));

    const beat = Math.sin(5 * Math.PI * (1 - this.flickerSeconds / FLICKER_SECONDS));
    const flickers = this.flickerSeconds > 0;
    fill.tint = flickers && beat > 0 ? FLICKER_TINT : 0xffffff;
    fill.alpha = flickers ? 0.82 + Math.abs(beat) * 0.18 : 1;
  }

  /** The ends are round, so the fill must not be narrower than it is high. */
  private fillWidth(fraction: number): number {
    const { width, height } = this.fillBox;
    return Math.max(height, width * fraction);
  }
}

function findFillBox(): Rect {
  const { size, gap } = getGameplayHudTuning().hearts;
  // However wide the gap is tuned, a third of the bar is left for the fill.
  const frame = Math.min(gap, size / 3, WIDTH / 3);
  return { x: frame, y: frame, width: WIDTH - 2 * frame, height: size - 2 * frame };
}
