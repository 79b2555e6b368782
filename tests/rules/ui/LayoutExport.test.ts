/*
 * Follows a layout export from its name to a tree that the game can use. The name becomes a URL,
 * the answer is fetched and told apart from error pages, and an older form is brought to the
 * current one. Two further checks guard the content: one lists faults in the nodes, the other
 * lists nodes that code relies on but a new export no longer offers. One small dialog in both
 * forms serves as the sample.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { findLayoutFaults } from '../../../content/layouts/LayoutFaults.ts';
import type { LayoutExport, LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { fetchLayoutExport, layoutExportUrl } from '../../../src/game/ui/layout/LayoutExportLoader.ts';
import { findMissingNodes } from '../../../src/game/ui/layout/LayoutTree.ts';
import type { LegacyLayoutExport } from '../../../src/game/ui/layout/LegacyLayoutExport.ts';
import { normalizeLayoutExport } from '../../../src/game/ui/layout/LegacyLayoutExport.ts';

afterEach(() => vi.unstubAllGlobals());

/**
 * The values of a node that says nothing about them. The older form leaves them out, so reading it
 * has to fill in exactly these.
 */
const PLAIN = { x: 0, y: 0, width: 0, height: 0, rotation: 0, alpha: 1, visible: true };
const INSETS = { left: 16, top: 16, right: 16, bottom: 16 };

/**
 * Written as the older form should come out, including what it cannot express: a panel without a
 * picture gets an id made from its own, and a slider becomes an empty container.
 */
const QUIT: LayoutExport = {
  version: '1',
  name: 'Quit box',
  kind: 'dialog',
  designSize: { width: 1080, height: 2400 },
  scaleMode: 'fit',
  safeArea: { x: 0, y: 0, width: 1080, height: 2400 },
  modal: true,
  children: [
    {
      ...PLAIN,
      id: '1',
      name: 'ok',
      type: 'button',
      width: 40,
      height: 20,
      align: 'top-left',
      hitArea: { x: 0, y: 0, width: 40, height: 20 },
      children: [
        {
          ...PLAIN,
          id: '2',
          name: 'caption',
          type: 'text',
          text: 'OK',
          style: { wordWrap: true, fill: { r: 255, g: 128, b: 0 } },
        },
      ],
    },
    {
      ...PLAIN,
      id: '3',
      name: 'dim',
      type: 'overlay',
      alpha: 0.4,
      overlay: { color: { r: 0, g: 0, b: 0 }, opacity: 0.4 },
    },
    { ...PLAIN, id: '4', name: 'panel', type: 'nineSlice', assetId: 'missing_4', slice: INSETS },
    { ...PLAIN, id: '5', name: 'knob', type: 'container', children: [] },
  ],
  assets: [{ id: 'bg', type: 'image', src: 'bg.png' }],
};

/**
 * Says the same through tags in the names, which must vanish from them together with the extra
 * spaces. The colour #ff8000 is 255, 128, 0, and the rectangle "dim" has to turn into an overlay
 * with its alpha as opacity.
 */
const OLDER_QUIT: LegacyLayoutExport = {
  name: 'Quit  @dialog @modal box',
  width: 1080,
  height: 2400,
  nodes: [
    {
      id: '1',
      name: 'ok @button @align( top-left )',
      type: 'container',
      width: 40,
      height: 20,
      children: [{ id: '2', name: 'caption', type: 'text', text: { text: 'OK', wrap: true, color: '#ff8000' } }],
    },
    { id: '3', name: 'dim', type: 'rectangle', alpha: 0.4 },
    { id: '4', name: 'panel', type: 'nineSlice' },
    { id: '5', name: 'knob', type: 'slider' },
  ],
  assets: [{ id: 'bg', src: 'bg.png' }],
};

it('reads the older form of an export to the same tree', () => {
  // Both sides are normalized, so the two forms are compared after the defaults are filled in.
  expect(normalizeLayoutExport(OLDER_QUIT)).toEqual(normalizeLayoutExport(QUIT));
});

it('makes a URL only from a plain name', () => {
  // Spaces around the name and the extension, in either case, are dropped before the name is
  // checked.
  for (const name of ['pause-dialog', 'pause-dialog.json', ' pause-dialog.JSON ']) {
    expect(layoutExportUrl(name)).toBe('/generated-ui/pause-dialog.json');
  }
  // A dot or slash left in the name could lead out of the folder, so it is refused rather than
  // escaped.
  for (const name of ['', '../secrets', 'a.b', 'two words']) {
    expect(() => layoutExportUrl(name)).toThrow(`Panelith export name "${name}" must use only letters`);
  }
});

// A body can be read only once, so each case brings its own response. The first page has a body
// that is valid JSON, which leaves only its type to give it away. The second has no HTML type and
// must be known by its doctype, despite the blank lines and capitals.
it.each([
  ['a failed status', new Response('', { status: 404 }), 'Could not load Panelith export "quit" (404)'],
  ['a page by its type', new Response('{}', { headers: { 'content-type': 'text/html' } }), 'resolved to HTML'],
  ['a page by its body', new Response('\n\n<!DOCTYPE HTML><html>'), 'resolved to HTML'],
  ['broken JSON', new Response('{"name": '), 'Panelith export "quit" is not valid JSON: '],
])('tells %s from an export', async (_, response, message) => {
  vi.stubGlobal('fetch', async () => response);
  await expect(fetchLayoutExport('quit')).rejects.toThrow(message);
});

it('does not build a layout with a fault that the game would patch over', () => {
  const box = { x: 0, y: 0, width: 100, height: 100 };
  const text: LayoutNode = { ...box, type: 'text', text: 'Hi' };
  // Each node has a single fault, and the whole list is compared, so a second complaint about the
  // same node fails too. A text without a name is called by its words.
  const faulty: readonly (readonly [fault: string, node: LayoutNode])[] = [
    ['slider "knob" is of an unknown type', { ...box, type: 'slider', name: 'knob' }],
    ['raster "sun" has no picture', { ...box, type: 'raster', name: 'sun', assetId: 'sun' }],
    ['text "Hi" has no size', { ...text, width: 0 }],
    ['text "title" is empty', { ...text, name: 'title', text: '' }],
    [
      'Unsupported text auto-resize mode "fixed" on "title"',
      { ...text, name: 'title', style: { autoResize: 'fixed' } },
    ],
    ['text "Hi" has the unknown alignment "middle"', { ...text, align: 'middle' }],
  ];
  for (const [fault, node] of faulty) {
    expect(findLayoutFaults({ ...QUIT, children: [node] })).toEqual([`Layout "Quit box": ${fault}.`]);
  }
  const twins = [text, text].map((node) => ({ ...node, id: 'twin' }));
  expect(findLayoutFaults({ ...QUIT, children: twins })).toEqual(['Layout "Quit box": two nodes are "twin".']);
});

it('names all nodes that code would not find in an export', () => {
  const named = (id: string, name: string, type = 'container') => ({ ...PLAIN, id, name, type });
  // A node counts as found if a new one has its id, or bears that id as its name, and the type is
  // the same. "title" passes by the name. "price" does not, since sharing the name "amount" is no
  // help, and "icon" has changed its type.
  const own = [named('price', 'amount'), named('title', 'Headline'), named('icon', 'icon')];
  // The design tool adds numbers to ids. Code finds such a node only by its name.
  const next = [named('price__1_2', 'amount'), named('title__1_3', 'title'), named('icon', 'icon', 'image')];
  expect(findMissingNodes(own, next).map(({ id }) => id)).toEqual(['price', 'icon']);
});
