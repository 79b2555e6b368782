import type { GoalEntry } from '../LevelDefinition.ts';

/** Largest number of items in the goal of a picture level, all crops together. */
const PIXEL_GOAL_CAP = 15;

/** Reduces a goal with every crop of a picture to `PIXEL_GOAL_CAP` items. Each crop keeps its share, and at least one. */
export function capCropGoals(goals: readonly GoalEntry[], levelId: string): GoalEntry[] {
  if (goals.length === 0) throw new Error(`${levelId} must assign at least one crop goal.`);
  for (const { cropType, count } of goals) {
    if (!(count > 0)) throw new Error(`${levelId} goal "${cropType}" must have a positive count.`);
  }
  if (goals.length > PIXEL_GOAL_CAP)
    throw new Error(`${levelId} has ${goals.length} crop goals; cannot cap to ${PIXEL_GOAL_CAP}.`);

  const total = sumCounts(goals);
  if (total <= PIXEL_GOAL_CAP) return goals.map((goal) => ({ ...goal }));

  const shares = goals.map(({ cropType, count: available }) => {
    const exact = (available / total) * PIXEL_GOAL_CAP;
    const count = Math.max(1, Math.floor(exact));
    return { cropType, available, count, remainder: exact - Math.floor(exact) };
  });
  let left = PIXEL_GOAL_CAP - sumCounts(shares);

  const byRemainder = [...shares].sort((a, b) => b.remainder - a.remainder || b.available - a.available);
  for (const share of byRemainder) {
    if (left <= 0) break;
    if (share.count === share.available) continue;
    share.count++;
    left--;
  }

  // Raising small shares to one can exceed the cap; the largest shares are reduced to make up for it.
  for (; left < 0; left++) {
    shares.reduce((largest, share) => (share.count > largest.count ? share : largest)).count--;
  }
  return shares.map(({ cropType, count }) => ({ cropType, count }));
}

function sumCounts(entries: readonly { count: number }[]): number {
  return entries.reduce((sum, entry) => sum + entry.count, 0);
}
