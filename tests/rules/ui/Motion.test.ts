/*
 * Covers the bookkeeping of animations: a list that steps its members and releases those that are
 * over, and a timed motion on a node, driven by a clock. Both must cope with change while they
 * run, such as members added during a release or a node destroyed halfway.
 */
import type { Container } from 'pixi.js';
import { expect, it, vi } from 'vitest';
import { MotionClock } from '../../../src/game/ui/motion/MotionClock.ts';
import { MotionList } from '../../../src/game/ui/motion/MotionList.ts';
import { TimedMotion } from '../../../src/game/ui/motion/TimedMotion.ts';

it('releases what is over, while others play on and new ones come', () => {
  const released: string[] = [];
  const list = new MotionList<{ name: string; seconds: number }>(
    (member, dt, newerCount) => {
      member.seconds -= dt;
      // Both newer members end in this same update, yet the oldest still has to count them.
      if (member.name === 'oldest') expect(newerCount).toBe(2);
      return member.seconds <= 0;
    },
    ({ name }) => {
      released.push(name);
      // Adds to the list in the middle of its own update. The newcomer must stay in and keep its
      // full 0.5 seconds, as it is not stepped until the next update.
      if (name === 'newest') list.add({ name: 'late', seconds: 0.5 });
    },
  );
  for (const [name, seconds] of [
    ['oldest', 3],
    ['middle', 1],
    ['newest', 1],
  ] as const)
    list.add({ name, seconds });
  list.update(1);
  expect(released).toEqual(['newest', 'middle']);
  expect(list.members.map(({ name, seconds }) => [name, seconds])).toEqual([
    ['oldest', 2],
    ['late', 0.5],
  ]);
  list.clear();
  expect([released, list.members]).toEqual([['newest', 'middle', 'oldest', 'late'], []]);
});

it('moves a node for its time, one motion at a time, and not longer than there is one', () => {
  const root = { destroyed: false, parent: null } as Partial<Container> as Container;
  const clock = new MotionClock(root);
  const node = { destroyed: false, parent: root };
  const onStep = vi.fn();
  const onEnd = vi.fn();
  const motion = new TimedMotion(node as Partial<Container> as Container);
  motion.play({ seconds: 9, onStep: () => expect.unreachable(), onEnd });
  // Replaces the first motion, which never steps and whose onEnd is not called.
  motion.play({ seconds: 0.4, delaySeconds: 0.2, onStep, onEnd });
  for (const dt of [0.1, 0.2, 0.2, 0.2, 0.2]) clock.update(dt);
  // After the delay of 0.2 the running times are 0.1, 0.3 and 0.5 of 0.4 seconds; the last is cut
  // to 1, and the fifth update adds no step.
  expect(onStep.mock.calls.map(([t]) => t.toFixed(2))).toEqual(['0.25', '0.75', '1.00']);
  expect([onEnd.mock.calls.length, motion.isPlaying]).toEqual([1, false]);

  motion.play({ seconds: 1, onStep });
  node.destroyed = true;
  clock.update(1);
  expect(onStep).toHaveBeenCalledTimes(3);
});
