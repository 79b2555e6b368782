/*
 * Runs a frame loop of two steps for 200 frames, where the first step throws as each case demands
 * and the second counts the frames. It shows that a fault never keeps later steps from running,
 * and that a breakdown is reported only for a vital step that keeps failing.
 */
import { afterEach, expect, it, vi } from 'vitest';
import type { MovementInput } from '../../../src/game/engine/input/MovementInput.ts';
import { RunFrame } from '../../../src/game/screens/run/RunFrame.ts';
import type { RunPhase } from '../../../src/game/screens/run/RunState.ts';
import { RunState } from '../../../src/game/screens/run/RunState.ts';

const ALWAYS: readonly RunPhase[] = ['arriving', 'playing', 'held', 'ended'];
const FRAME_SECONDS = 1 / 60;

afterEach(() => vi.restoreAllMocks());

// The middle row works on frames 0, 50, 100 and 150 and throws on the 49 between them, a streak
// too short to break off a run. In the last row all 200 frames fail.
it.each<[what: string, isVital: boolean, isBroken: (frame: number) => boolean, breakdowns: boolean]>([
  ['goes on without what only adorns it', false, () => true, false],
  ['goes on when a fault passes now and then', true, (frame) => frame % 50 > 0, false],
  ['breaks off when it cannot go on', true, () => true, true],
])('a run %s', (_what, isVital, isBroken, breakdowns) => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  let frames = 0;
  const broken = {
    update: () => {
      if (isBroken(frames)) throw new Error('Lost.');
    },
  };
  // The broken step reads this counter before it goes up, so it sees the index of the current
  // frame, from 0.
  const behind = { update: () => frames++ };
  const onBreakdown = vi.fn();
  const frame = new RunFrame({
    state: new RunState({ durationSeconds: 60 }),
    input: { setJoystickEnabled: () => {} } as Partial<MovementInput> as MovementInput,
    steps: [
      [broken, ALWAYS],
      [behind, ALWAYS],
    ],
    vital: isVital ? [broken] : [],
    onBreakdown,
  });
  for (let i = 0; i < 200; i++) frame.update(FRAME_SECONDS);
  expect(frames).toBe(200);
  expect(onBreakdown.mock.calls.length > 0).toBe(breakdowns);
  // Up to 200 faults leave one line in the log.
  expect(error).toHaveBeenCalledOnce();
});
