import type { ItemType } from '../../levels/CropCatalog.ts';
import type { GoalProgressRow } from '../../ui/hud/GameplayHudState.ts';
import type { RunContext } from './RunContext.ts';

/** How far the harvest in the backpack meets what the level asks for. */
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

  /** One list with the same records each time: whoever keeps them takes a snapshot. */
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

  /** Whether the level asks for it at all, met or not. */
  isWanted(cropType: ItemType): boolean {
    for (const row of this.rows) if (row.cropType === cropType) return true;
    return false;
  }

  /** A level without goals has met them. */
  areGoalsMet(): boolean {
    for (const row of this.computeGoalProgress()) if (!row.met) return false;
    return true;
  }
}
