import type { Text } from 'pixi.js';
import { Container } from 'pixi.js';
import { createGameText } from '../../ui/widgets/GameText.ts';

const BOINK_SECONDS = 0.34;

/** Counts the wheat that waits for the mill. It can run past what one flour takes. */
export class WindmillWheatProgressBadge extends Container {
  private readonly text: Text;
  private count = 0;
  private boinkSeconds = 0;

  constructor(private readonly targetCount: number) {
    super({ label: 'wheat-progress-badge', eventMode: 'none', alpha: 0.82 });
    const outline = { color: 0x442512, width: 4 };
    this.text = createGameText(`0/${targetCount}`, { size: 14.44, outline, anchor: 0.5 });
    this.addChild(this.text);
  }

  setCount(count: number): void {
    if (count === this.count) return;
    this.count = count;
    this.text.text = `${count}/${this.targetCount}`;
    this.boinkSeconds = BOINK_SECONDS;
  }

  update(dt: number): void {
    if (this.boinkSeconds === 0) return;
    this.boinkSeconds = Math.max(0, this.boinkSeconds - dt);
    const t = 1 - this.boinkSeconds / BOINK_SECONDS;
    const bounce = Math.sin(Math.PI * t);
    const wobble = Math.sin(3 * Math.PI * t) * (1 - t);
    this.scale.set(1 + 0.24 * bounce + 0.05 * wobble, 1 + 0.12 * bounce - 0.04 * wobble);
    this.rotation = 0.045 * wobble;
  }
}
