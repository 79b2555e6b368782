import { expect, it } from 'vitest';
import { group, layout } from '../../../content/layouts/Layout.ts';
import type { LayoutNode } from '../../../src/game/ui/layout/LayoutData.ts';

const BOX = [0, 0, 10, 10] as const;
const named = (name: string, ...children: LayoutNode[]) => group(name, BOX, ...children);

it('gives pieces that share a name that of their parent too', () => {
  const { children } = layout(
    { kind: 'dialog' },
    named('time', named('count'), named('badge')),
    named('backpack', named('', named('count'))),
  );
  const names = (nodes: readonly LayoutNode[]): unknown[] =>
    nodes.flatMap((node) => [node.name, ...('children' in node ? names(node.children) : [])]);
  expect(names(children)).toEqual(['time', 'time/count', 'badge', 'backpack', undefined, 'backpack/count']);
});

it('refuses pieces that code could not tell apart', () => {
  expect(() => layout({ kind: 'dialog' }, named('row', named('icon'), named('icon')))).toThrow('"row/icon"');
});
