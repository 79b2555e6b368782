import { formatWholeNumber } from '../../core/NumberTexts.ts';
import type { RunResult } from '../../screens/run/RunResult.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';

/** Where all amounts end, in the layout's units. */
const AMOUNT_RIGHT = 640;

/** What is lost with a run beside what it has brought in. */
export interface RunStakes {
  energy: number;
  winStreak: number;
}

/** The rows that tell what a player loses who gives up a run. */
export class LossRows {
  constructor(private readonly screen: LayoutScreen<'quit' | 'knocked-out'>) {
    for (const name of ['energy-amount', 'loot-amount', 'progress-amount', 'gnome-amount'] as const) {
      const text = screen.get(name);
      text.anchor.x = 1;
      text.x = AMOUNT_RIGHT;
    }
  }

  show(result: Readonly<RunResult>, { energy }: Readonly<RunStakes>): void {
    const gnomeCount = countCollectedGnomes(result);
    this.screen.get('energy-amount').text = energy > 0 ? `-${energy}` : '0';
    setTextFittedToWidth(this.screen.get('loot-amount'), formatWholeNumber(result.carriedValue), 160);
    this.screen.get('gnome-amount').text = `-${gnomeCount}`;
    this.screen.get('gnome-row').visible = gnomeCount > 0;
  }
}

export function countCollectedGnomes({ timedEventCollections }: Pick<RunResult, 'timedEventCollections'>): number {
  const gnomes = timedEventCollections.filter(({ spawnableId }) => spawnableId === 'gnome');
  return gnomes.reduce((count, { collectedSlotIndices }) => count + collectedSlotIndices.length, 0);
}
