import type { GoalProgressRow } from '../../ui/hud/GameplayHudState.ts';
import type { ItemIconKind } from '../../world/textures/ItemIcons.ts';
import { itemKindFromName } from '../../world/textures/ItemIcons.ts';
import type { RunContext } from './RunContext.ts';

/** The HUD finds the icons of all other crops by the crop itself. */
const KINDS_WITH_ICON_KEY: readonly (ItemIconKind | null)[] = ['tree', 'darkTree', 'wheat', 'flour', 'bush'];

/** How far the harvest in the backpack meets what the level asks for. */
export class RunGoals {
  private readonly rows: readonly GoalProgressRow[];

  constructor(private readonly needs: Pick<RunContext, 'level' | 'backpack'>) {
    this.rows = needs.level.goal.map(({ cropType, count }) => ({
      cropType,
      held: 0,
      required: count,
      met: false,
      iconKey: this.getGoalIconKey(cropType),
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
  isWanted(cropType: string): boolean {
    return this.rows.some((row) => row.cropType === cropType);
  }

  /** A level without goals has met them. */
  areGoalsMet(): boolean {
    for (const row of this.computeGoalProgress()) if (!row.met) return false;
    return true;
  }

  getGoalIconKey(cropType: string): string | undefined {
    const kind = itemKindFromName(cropType);
    return kind && KINDS_WITH_ICON_KEY.includes(kind) ? kind : undefined;
  }
}
