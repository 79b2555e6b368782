import { expect, it } from 'vitest';
import { designToolExport } from '../../../content/layouts/DesignToolExport.ts';
import { group, layout } from '../../../content/layouts/Layout.ts';
import { withState } from '../../../content/layouts/LayoutState.ts';
import { LAYOUT_STATES, LAYOUTS } from '../../../content/layouts/Layouts.ts';
import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { withDescendants } from '../../../src/game/ui/layout/LayoutTree.ts';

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

it("takes each of the game's own exports back, as a whole or as a state of a dialog", () => {
  for (const [name, own] of Object.entries({ ...LAYOUTS, ...LAYOUT_STATES })) {
    const { children, assets } = designToolExport({ ...own, name });
    expect({ children, assets }, name).toEqual({ children: own.children, assets: own.assets });
    const numbered = JSON.stringify(own.children).replace(/("id":"[^"]+)/g, '$1__1_7');
    const exported = designToolExport({ ...own, children: JSON.parse(numbered), name });
    expect(exported.children, `${name} with the numbers of the design tool`).toEqual(own.children);
  }
  const dialog = layout({ kind: 'dialog' }, named('panel'), named('win', named('star')), named('loss'), named('slot'));
  const state = layout(
    { kind: 'dialog' },
    named('panel'),
    named(''),
    { ...named('loss'), x: 7 },
    named('slot', named('booster')),
  );
  const keys = withDescendants(withState(dialog, state).children).map(({ name, x }) => [name, x]);
  expect(keys).toEqual([
    ['panel', 0],
    ['win', 0],
    ['star', 0],
    [undefined, 0],
    ['loss', 7],
    ['slot', 0],
  ]);
});
