import { describe, expect, it } from 'vitest';
import { LAYOUTS } from '../../../content/layouts/Layouts.ts';
import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';

/**
 * Groups have no size of their own: code takes that of the pictures in them, to centre words, icons and badges. A
 * shadow or leaf that sticks out would push all of these aside.
 */
const MEASURED: Readonly<Record<string, readonly string[]>> = {
  account: ['amount-made'],
  'backpack-dialog': ['carrotSlot_01', 'carrotSlot_08', 'dialog-front', 'startButton'],
  'daily-rewards': ['day-rewards', 'day-7'],
  'knocked-out': ['btn-primary'],
  'no-ads-offer-dialog': ['booster-amount'],
  'run-failed': ['green-button', 'tool-1', 'tool-2'],
  'start-level-streak-0': ['title', 'green-button'],
  'start-level-streak-locked': ['title', 'green-button'],
};

const flatten = (nodes: readonly LayoutNode[]): LayoutNode[] =>
  nodes.flatMap((node) => [node, ...flatten(node.children ?? [])]);

function drawnSize({ children = [] }: LayoutNode): { width: number; height: number } {
  const left = Math.min(...children.map(({ x }) => x));
  const top = Math.min(...children.map(({ y }) => y));
  return {
    width: Math.max(...children.map(({ x, width }) => x + width)) - left,
    height: Math.max(...children.map(({ y, height }) => y + height)) - top,
  };
}

describe('pieces that code measures', () => {
  it.each(Object.entries(MEASURED))('of %s are as large as their pictures', (layoutName, names) => {
    const nodes = flatten(LAYOUTS.find(({ name }) => name === layoutName)?.children ?? []);
    for (const name of names) {
      const groups = nodes.filter((node) => node.name === name && node.type !== 'text');
      expect(groups, name).not.toHaveLength(0);
      for (const group of groups) {
        const pictures = (group.children ?? []).filter(({ type }) => type !== 'text');
        expect(drawnSize({ ...group, children: pictures }), name).toEqual({ width: group.width, height: group.height });
      }
    }
  });
});
