/*
 * Covers what the player sees after a run. A raw result is turned into the whole numbers of the
 * dialog, a fixed timeline says when each of them appears and counts up, and a small rule picks
 * the next step after a failure. The numbers and the timeline meet in the counting, which must
 * land exactly on the prepared value.
 */
import { describe, expect, it } from 'vitest';
import { countedValue, endOf, RESULTS_TIMELINE } from '../../../src/game/ui/overlays/ResultsTimeline.ts';
import { prepareRunCompleteDialogData } from '../../../src/game/ui/overlays/RunCompleteData.ts';
import { stepAfter } from '../../../src/game/ui/overlays/RunFailureRules.ts';
import { GNOME_COLLECTIONS, sampleRunResult } from './SampleRunResult.ts';

const goal = (held: number, required: number) => ({
  cropType: 'Carrot' as const,
  held,
  required,
  met: held >= required,
});

describe('results of an escape', () => {
  it('tells whole numbers and only what counts', () => {
    const data = prepareRunCompleteDialogData(
      sampleRunResult({
        goalProgress: [goal(5, 3), goal(1, 2), goal(4, -1)],
        awakening: { points: 100, progress: 1.2, message: '' },
        timedEventCollections: GNOME_COLLECTIONS,
      }),
    );
    // Each goal counts at most what it requires, and a negative requirement counts as 0: held is 3
    // + 1 + 0 = 4 of 3 + 2 + 0 = 5. The value 491.7 loses its fraction, progress of 1.2 is cut to
    // 100 percent, and of the collections only the two gnome slots count.
    expect(data).toMatchObject({
      title: 'Run Complete!',
      starCount: 3,
      objectiveHeld: 4,
      objectiveRequired: 5,
      backpackRewardValue: 491,
      awakeningPercent: 100,
      treasureHuntGnomeCount: 2,
    });
  });

  it('gives no stars without the goal, however fast', () => {
    // The 60 seconds left would be enough for three stars, so the missed goal alone brings the
    // count to 0.
    const data = prepareRunCompleteDialogData(sampleRunResult({ goalMet: false }));
    expect(data).toMatchObject({ title: 'Level Incomplete', starCount: 0, objectiveComplete: false });
  });

  it('refuses a time that cannot be told', () => {
    const result = sampleRunResult({ completionTimeSeconds: Number.NaN });
    expect(() => prepareRunCompleteDialogData(result)).toThrow('finite non-negative completion time');
  });
});

describe('timeline of the results', () => {
  const { entrances, counts, totalMs, treasureHuntMs } = RESULTS_TIMELINE;

  it('has shown and counted everything when the player may go on', () => {
    for (const [name, { startMs, enterMs }] of Object.entries(entrances)) {
      // The treasure hunt comes on top of the common part and has its own extra time to finish in.
      const limit = name === 'treasureHunt' ? totalMs + treasureHuntMs : totalMs;
      expect(startMs + enterMs, name).toBeLessThanOrEqual(limit);
    }
    for (const [name, count] of Object.entries(counts)) {
      const limit = name === 'treasureHunt' ? totalMs + treasureHuntMs : totalMs;
      expect(endOf(count), name).toBeLessThanOrEqual(limit);
    }
  });

  it('counts from 0 and arrives exactly at the end', () => {
    const at = (t: number) => countedValue(t, counts.backpack, 491);
    const end = endOf(counts.backpack);
    // Times outside the count are held to its ends: 0 until it starts, the full value from its end
    // on.
    expect([at(0), at(counts.backpack.startMs), at(end), at(end + 1000)]).toEqual([0, 0, 491, 491]);
    // One millisecond earlier the full value must not show yet, which a rounded number would
    // easily do.
    expect(at(end - 1)).toBeLessThan(491);
  });
});

describe('steps of a failed run', () => {
  it('warns of a streak only when there is one', () => {
    expect(stepAfter('incident', 0)).toBe('confirmation');
    expect(stepAfter('incident', 3)).toBe('streak');
    // The streak warning leads on to the confirmation and not back to itself, so the steps come to
    // an end.
    expect(stepAfter('streak', 3)).toBe('confirmation');
    expect(stepAfter('confirmation', 3)).toBeNull();
  });
});
