import { formatWholeNumber } from '../../core/NumberTexts.ts';
import type { RunResult } from '../../systems/RunResult.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';

// Sizes are in layout units.
/** Right edge of all amounts. */
const AMOUNT_RIGHT = 640;
const ROWS = ['energy-row', 'loot-row', 'progress-row', 'gnome-row'] as const;
const ROW_STEP = 100;

/** What the player loses with a run, besides the things that were collected in it. */
export interface RunStakes {
  energy: number;
  winStreak: number;
}

/** Shows the rows with everything that the player loses by giving up a run. */
export class LossRows {
  private readonly firstRowY: number;

  constructor(private readonly screen: LayoutScreen<'quit' | 'knocked-out'>) {
    this.firstRowY = screen.get(ROWS[0]).y;
    for (const name of ['energy-amount', 'loot-amount', 'progress-amount', 'gnome-amount'] as const) {
      const text = screen.get(name);
      text.anchor.x = 1;
      text.x = AMOUNT_RIGHT;
    }
  }

  show(result: Readonly<RunResult>, { energy }: Readonly<RunStakes>): void {
    const gnomeCount = countCollectedGnomes(result);
    this.screen.get('energy-amount').text = `-${energy}`;
    this.screen.get('energy-row').visible = energy > 0;
    setTextFittedToWidth(this.screen.get('loot-amount'), formatWholeNumber(result.carriedValue), 160);
    this.screen.get('gnome-amount').text = `-${gnomeCount}`;
    this.screen.get('gnome-row').visible = gnomeCount > 0;
    this.stackRows();
  }

  /** Moves the visible rows together, so that hidden ones leave no gap. */
  private stackRows(): void {
    const shown = ROWS.map((name) => this.screen.get(name)).filter(({ visible }) => visible);
    for (const [index, row] of shown.entries()) row.y = this.firstRowY + index * ROW_STEP;
  }
}

export function countCollectedGnomes({ timedEventCollections }: Pick<RunResult, 'timedEventCollections'>): number {
  const gnomes = timedEventCollections.filter(({ spawnableId }) => spawnableId === 'gnome');
  return gnomes.reduce((count, { collectedSlotIndices }) => count + collectedSlotIndices.length, 0);
}
