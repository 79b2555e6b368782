import type { Container, Text } from 'pixi.js';
import type { RunResult } from '../../screens/run/RunResult.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import type { ScreenNodes } from './ScreenNodes.ts';

/** Where all amounts of the rows end, in the layout's units. */
const AMOUNT_RIGHT = 640;

/** The rows that tell what a player loses who gives up a run. */
export class LossRows {
  private readonly loot: Text;
  private readonly gnomeRow: Container;
  private readonly gnomes: Text;

  constructor(nodes: ScreenNodes) {
    this.loot = nodes.getText('coin-amount', 'row-2');
    this.gnomeRow = nodes.get('row-0');
    this.gnomes = nodes.getText('gnome-amount');
  }

  show(result: Readonly<RunResult>): void {
    const gnomeCount = countCollectedGnomes(result);
    writeAmount(this.loot, String(Math.max(0, Math.floor(result.carriedValue))), 178);
    writeAmount(this.gnomes, `-${gnomeCount}`, 126);
    this.gnomeRow.visible = gnomeCount > 0;
  }
}

function writeAmount(text: Text, words: string, maxWidth: number): void {
  setTextFittedToWidth(text, words, maxWidth);
  text.x = AMOUNT_RIGHT - text.width;
}

export function countCollectedGnomes({ timedEventCollections }: Pick<RunResult, 'timedEventCollections'>): number {
  const gnomes = timedEventCollections.filter(({ spawnableId }) => spawnableId === 'gnome');
  return gnomes.reduce((count, { collectedSlotIndices }) => count + collectedSlotIndices.length, 0);
}
