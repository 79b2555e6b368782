import type { Container, Text } from 'pixi.js';
import { formatWholeNumber } from '../../core/NumberTexts.ts';
import type { RunResult } from '../../screens/run/RunResult.ts';
import type { ScreenNodes } from '../layout/ScreenNodes.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';

/** Where all amounts end, in the layout's units. */
const AMOUNT_RIGHT = 640;

/** The rows that tell what a player loses who gives up a run. */
export class LossRows {
  private readonly loot: Text;
  private readonly gnomes: Text;
  private readonly gnomeRow: Container;

  constructor(nodes: ScreenNodes) {
    this.loot = nodes.getText('coin-amount', 'row-2');
    this.gnomes = nodes.getText('gnome-amount');
    this.gnomeRow = nodes.get('row-0');
    for (const text of [nodes.getText('energy-amount'), this.loot, nodes.getText('Reset'), this.gnomes]) {
      text.anchor.x = 1;
      text.x = AMOUNT_RIGHT;
    }
  }

  show(result: Readonly<RunResult>): void {
    const gnomeCount = countCollectedGnomes(result);
    setTextFittedToWidth(this.loot, formatWholeNumber(result.carriedValue), 160);
    this.gnomes.text = `-${gnomeCount}`;
    this.gnomeRow.visible = gnomeCount > 0;
  }
}

export function countCollectedGnomes({ timedEventCollections }: Pick<RunResult, 'timedEventCollections'>): number {
  const gnomes = timedEventCollections.filter(({ spawnableId }) => spawnableId === 'gnome');
  return gnomes.reduce((count, { collectedSlotIndices }) => count + collectedSlotIndices.length, 0);
}
