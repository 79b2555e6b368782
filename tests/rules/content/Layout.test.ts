import { expect, it } from 'vitest';
import { group, layout, withDescendants } from '../../../content/layouts/Layout.ts';
import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';

const BOX = [0, 0, 10, 10] as const;
const named = (name: string, ...children: LayoutNode[]) => group(name, BOX, ...children);

it('gives pieces that share a name an id with that of their parent', () => {
  const { children } = layout(
    { kind: 'dialog' },
    named('time', named('count'), named('badge')),
    named('backpack', named('', named('count'))),
  );
  const ids = withDescendants(children).map(({ id, name }) => id ?? name);
  expect(ids).toEqual(['time', 'time/count', 'badge', 'backpack', undefined, 'backpack/count']);
});

it('lets code find pieces by their own names, whatever designers call them', () => {
  const { children } = layout(
    { kind: 'dialog' },
    named('price=amount', named('=badge', named('coin'))),
    named('amount'),
    named('sale', named('price=Continue')),
  );
  const keys = withDescendants(children).map(({ id, name }) => [id, name]);
  expect(keys).toEqual([
    ['price', 'amount'],
    [undefined, 'badge'],
    [undefined, 'coin'],
    ['amount', 'amount'],
    [undefined, 'sale'],
    ['sale/price', 'Continue'],
  ]);
});

it('refuses pieces that code could not tell apart', () => {
  expect(() => layout({ kind: 'dialog' }, named('row', named('icon'), named('icon')))).toThrow('"row/icon"');
});
