import type { Container } from 'pixi.js';
import { MotionList } from './MotionList.ts';

export interface Motion {
  /** Returns true when the motion is over. */
  update(dt: number): boolean;
}

const clocks = new WeakMap<Container, MotionClock>();

/**
 * Drives the motions of all nodes below its root, except those below a nested clock. The owner of the root updates the
 * clock; while it does not, the motions pause.
 */
export class MotionClock {
  private readonly motions = new MotionList<Motion>((motion, dt) => motion.update(dt));

  constructor(root: Container) {
    clocks.set(root, this);
  }

  /** Adds a motion to the nearest clock above the node. If there is none yet, the motion waits for one. */
  static join(node: Container, motion: Motion): void {
    let top = node;
    while (!clocks.has(top) && top.parent) top = top.parent;
    const clock = clocks.get(top);
    if (clock) clock.motions.add(motion);
    else top.once('added', () => MotionClock.join(node, motion));
  }

  /** Calls `update` on each step of the nearest clock above the node, until the node is destroyed. */
  static follow(node: Container, update: (dt: number) => void): void {
    MotionClock.join(node, {
      update: (dt) => {
        if (!node.destroyed) update(dt);
        return node.destroyed;
      },
    });
  }

  update(dt: number): void {
    this.motions.update(dt);
  }
}
