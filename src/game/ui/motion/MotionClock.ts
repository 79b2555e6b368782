import type { Container } from 'pixi.js';
import { MotionList } from './MotionList.ts';

export interface Motion {
  /** True when it is over. */
  update(dt: number): boolean;
}

const clocks = new WeakMap<Container, MotionClock>();

/**
 * Moves what hangs in its root, unless something nearer has a clock of its own. Who owns the root updates the clock by
 * his own time: while he does not, all in there stands still.
 */
export class MotionClock {
  private readonly motions = new MotionList<Motion>((motion, dt) => motion.update(dt));

  constructor(root: Container) {
    clocks.set(root, this);
  }

  /** A node may get its motion before it hangs under any clock. It then begins as soon as the node does. */
  static join(node: Container, motion: Motion): void {
    let top = node;
    while (!clocks.has(top) && top.parent) top = top.parent;
    const clock = clocks.get(top);
    if (clock) clock.motions.add(motion);
    else top.once('added', () => MotionClock.join(node, motion));
  }

  update(dt: number): void {
    this.motions.update(dt);
  }
}
