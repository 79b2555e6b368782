import type { ItemType } from '../../levels/CropCatalog.ts';
import type { GoalProgressRow } from '../../systems/RunResult.ts';
import type { RunContext } from './RunContext.ts';
import { isGoalGatedExtractionLevel } from './rules/RunTuning.ts';

/** Compares the harvest in the backpack with the goals of the level. */
export class RunGoals {
  private readonly rows: readonly GoalProgressRow[];

  constructor(private readonly needs: Pick<RunContext, 'level' | 'backpack'>) {
    this.rows = needs.level.goal.map(({ cropType, count }) => ({
      cropType,
      held: 0,
      required: count,
      met: false,
    }));
  }

  /** Always returns the same records, which change with the backpack; use a snapshot to keep them. */
  computeGoalProgress(): readonly Readonly<GoalProgressRow>[] {
    for (const row of this.rows) {
      row.held = this.needs.backpack.countItemsByCropType(row.cropType);
      row.met = row.held >= row.required;
    }
    return this.rows;
  }

  createGoalProgressSnapshot(): GoalProgressRow[] {
    return this.computeGoalProgress().map((row) => ({ ...row }));
  }

  /** Whether a goal asks for this crop, met or not. */
  isWanted(cropType: ItemType): boolean {
    for (const row of this.rows) if (row.cropType === cropType) return true;
    return false;
  }

  /** Also returns true for a level without goals. */
  areGoalsMet(): boolean {
    for (const row of this.computeGoalProgress()) if (!row.met) return false;
    return true;
  }

  /** Whether the worker may leave the field. In the first levels he may not before every goal is met. */
  canEscape(): boolean {
    return !isGoalGatedExtractionLevel(this.needs.level.id) || this.areGoalsMet();
  }
}
