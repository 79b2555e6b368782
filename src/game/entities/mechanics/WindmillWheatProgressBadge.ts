/*
 * Shows wheat as "count/target" text and plays a short bounce when the count changes. The
 * constructor fixes the target and starts at zero; setCount then swaps the text and restarts the
 * motion, which writes this container's scale and rotation. Both numbers pass through the same
 * checks before any text is made.
 */
import type { Text } from 'pixi.js';
import { Container } from 'pixi.js';
import { swell } from '../../core/Easing.ts';
import { TimedMotion } from '../../ui/motion/TimedMotion.ts';
import { createGameText } from '../../ui/widgets/GameText.ts';

const BOINK_SECONDS = 0.34;

/** Counts the wheat that waits in the windmill; the count can exceed what one flour takes. */
export class WindmillWheatProgressBadge extends Container {
  private readonly text: Text;
  private count = 0;
  private readonly boink = new TimedMotion(this);

  constructor(private readonly targetCount: number) {
    super({ label: 'test-level-55-wheat-progress-badge', eventMode: 'none', alpha: 0.82 });
    const outline = { color: 0x442512, width: 4 };
    this.text = createGameText(formatWheatProgress(0, targetCount), { size: 14.44, outline, anchor: 0.5 });
    this.addChild(this.text);
  }

  setCount(count: number): void {
    // An unchanged count, including a first 0, returns here, so repeated calls do not restart the
    // bounce.
    if (count === this.count) return;
    // Formatting comes first: if it throws, the stored count still matches the text on screen.
    this.text.text = formatWheatProgress(count, this.targetCount);
    this.count = count;
    this.boink.play({
      seconds: BOINK_SECONDS,
      onStep: (t) => {
        // The wobble is zero at t = 0 and t = 1, so the tilt ends level.
        const bounce = swell(t);
        const wobble = Math.sin(3 * Math.PI * t) * (1 - t);
        this.scale.set(1 + 0.24 * bounce + 0.05 * wobble, 1 + 0.12 * bounce - 0.04 * wobble);
        this.rotation = 0.045 * wobble;
      },
    });
  }
}

export function formatWheatProgress(count: number, targetCount: number): string {
  assertWheatProgressCount('count', count);
  assertWheatProgressCount('targetCount', targetCount);
  // Zero passes the integer check, which suits a count but not a target.
  if (targetCount === 0) throw new Error(`Windmill wheat progress target must be positive. Received: ${targetCount}`);
  return `${count}/${targetCount}`;
}

export function assertWheatProgressCount(field: string, value: number): void {
  if (Number.isInteger(value) && value >= 0) return;
  throw new Error(`Windmill wheat progress ${field} must be a non-negative integer. Received: ${value}`);
}
