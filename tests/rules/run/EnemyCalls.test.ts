/*
 * Checks how often and how loudly enemies call, by replacing the sound output with a spy and
 * reading the volumes it was given. The caller must advance the time with update, as the pause
 * between calls depends on it.
 */
import { expect, it, vi } from 'vitest';
import { audioManager } from '../../../src/game/engine/sound/AudioManager.ts';
import { EnemyCalls } from '../../../src/game/screens/run/threats/EnemyCalls.ts';

it('lets the first enemy call the loudest, and never one after the other', () => {
  const play = vi.spyOn(audioManager, 'play').mockReturnValue();
  const calls = new EnemyCalls();
  const volumesAfter = (seconds: number, distance = 100) => {
    play.mockClear();
    calls.update(seconds);
    for (let enemy = 0; enemy < 3; enemy++) calls.call('!', distance);
    return play.mock.calls.map(([, options]) => options?.volumeMultiplier ?? 1);
  };
  // All volumes come from one EnemyCalls, so time adds up over the steps. Three enemies call at
  // once, but one sound is played.
  const [first = 0, ...others] = volumesAfter(0);
  expect(others).toEqual([]);
  expect(volumesAfter(1)).toEqual([]);
  expect(volumesAfter(5, 900)).toEqual([]);
  const [second = 1] = volumesAfter(1);
  expect(second).toBeLessThan(first);
  // After a long silence the volume is back at that of the first call.
  expect(volumesAfter(60)).toEqual([first]);
});
