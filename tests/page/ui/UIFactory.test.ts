/*
 * Builds small hand-written exports with `UIFactory` and checks the resulting tree: its node
 * types, sizes, lookups, button taps and placement after a resize. `node` and `dialogOf` fill in
 * the fields that each export needs, so a test states only what matters to it. The pictures are
 * put into the cache beforehand, because `createScreenSync` cannot wait for any to load.
 */
import { NineSliceSprite, Sprite } from 'pixi.js';
import { beforeAll, expect, it, vi } from 'vitest';
import { DialogLayout } from '../../../src/game/ui/layout/DialogLayout.ts';
import { HorizontalThreeSlice } from '../../../src/game/ui/layout/HorizontalThreeSlice.ts';
import type { LayoutExport, LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { requireFound } from '../../../src/game/ui/layout/NodeLookup.ts';
import { UIFactory } from '../../../src/game/ui/layout/UIFactory.ts';
import { cacheTestTexture, createTestStage } from './TestStage.ts';

const SLICE = { left: 44, top: 20, right: 65, bottom: 20 };

function node(name: string, type: string, box: [number, number, number, number], rest: Partial<LayoutNode> = {}) {
  const [x, y, width, height] = box;
  // The id differs from the name, so that the tests can look up a node by either: 'panel__1_1' or
  // 'icon'.
  return { id: `${name}__1_1`, name, type, x, y, width, height, ...rest };
}

/**
 * Wraps the nodes in a dialog of 1080 x 2400 design units; `rest` comes last and can override each
 * of the defaults.
 */
function dialogOf(children: LayoutNode[], rest: Partial<LayoutExport> = {}): LayoutExport {
  const designSize = { width: 1080, height: 2400 };
  return { name: 'shed', kind: 'dialog', designSize, scaleMode: 'fit', children, assets: [], ...rest };
}

beforeAll(() => {
  cacheTestTexture('shed:panel', 200, 80);
  cacheTestTexture('shed:icon', 50, 50);
});

it('builds a tree that can be looked up, tapped and resized', async () => {
  const font = { fontFamily: "'Lilita One', Arial", fontWeight: 'Semi-Bold', fontSize: 40 };
  const style = { ...font, autoResize: 'none', align: 'right', verticalAlign: 'bottom' };
  const layout = new UIFactory().createScreenSync(
    dialogOf([
      node('panel', 'nineSlice', [40, 400, 1000, 900], { assetId: 'shed:panel', slice: SLICE }),
      node('strip', 'nineSlice', [40, 300, 600, 80], { assetId: 'shed:panel', slice: { ...SLICE, top: 0, bottom: 0 } }),
      node('go', 'button', [340, 1100, 400, 160], {
        children: [
          node('icon', 'raster', [20, 20, 120, 120], { assetId: 'shed:icon', scaleX: 2 }),
          node('caption', 'text', [140, 0, 240, 160], { text: 'Go', style }),
        ],
      }),
      node('caption', 'text', [0, 0, 300, 60], { text: 'Second', visible: false }),
    ]),
  );
  const { app, tap } = await createTestStage();
  app.stage.addChild(layout);
  layout.resize(390, 844);

  expect(layout).toBeInstanceOf(DialogLayout);
  // The smaller ratio wins, so that the whole design fits: 390 / 1080 is about 0.361, 844 / 2400
  // about 0.352.
  expect(layout.content.scale.x).toBeCloseTo(844 / 2400);
  // The place in the export decides the z-index, also for the hidden caption.
  expect(layout.layoutRoot.children.map((child) => [child.label, child.zIndex])).toEqual([
    ['panel', 0],
    ['strip', 1],
    ['go', 2],
    ['caption', 3],
  ]);
  const panel = layout.get('panel__1_1');
  expect(panel).toBeInstanceOf(NineSliceSprite);
  expect([panel?.width, panel?.height]).toEqual([1000, 900]);
  const icon = requireFound(layout.get('icon'), 'no icon');
  // The picture is 50 wide and the box 120, so the scale is 120 / 50 = 2.4. The `scaleX` of 2 in
  // the export must not enlarge it further.
  expect([icon.width, icon.scale.x]).toEqual([120, 2.4]);

  const strip = requireFound(layout.get('strip'), 'no strip');
  expect(strip).toBeInstanceOf(HorizontalThreeSlice);
  // The caps keep their 44 and 65, and the middle takes the remaining 491. A slice without top and
  // bottom gives this three-part strip, while the panel above became a nine-slice sprite.
  expect(strip.children.map((part) => Math.round(part.width))).toEqual([44, 600 - 44 - 65, 65]);
  // Narrower than the two caps together, which need 109, so nothing is left for the middle and it
  // is hidden.
  strip.width = 10;
  expect(strip.children.map((part) => part.visible)).toEqual([true, false, true]);

  expect(layout.getAll('caption')).toHaveLength(2);
  // Two nodes have this name. The single lookup returns the one inside the button, which comes
  // first in the tree.
  const caption = requireFound(layout.getText('caption'), 'no caption');
  expect(caption.text).toBe('Go');
  expect(String(caption.style.fontFamily).replaceAll('"', '')).toBe('Lilita One,Arial,Helvetica,sans-serif');
  expect(caption.style.fontWeight).toBe('600');
  // Aligned to the right and bottom of its box, the text must end at 140 + 240 = 380 and at 160,
  // however wide the font makes it.
  expect(caption.x + caption.width).toBeCloseTo(140 + 240);
  expect(caption.y + caption.height).toBeCloseTo(160);

  const onClick = vi.fn();
  const button = requireFound(layout.getButton('go'), 'no button');
  button.onClick(onClick);
  tap(button);
  // The second tap meets a disabled button, so the callback stays at one call.
  button.setEnabled(false);
  tap(button);
  expect(onClick).toHaveBeenCalledTimes(1);

  layout.destroy({ children: true });
  app.destroy(true);
});

it('moves anchored nodes with the safe area, and puts the others back', () => {
  const layout = new UIFactory().createScreenSync(
    dialogOf(
      [
        node('close', 'raster', [900, 100, 100, 100], { assetId: 'shed:icon', align: 'top-right' }),
        node('bar', 'nineSlice', [40, 2300, 1000, 80], { assetId: 'shed:panel', slice: SLICE, align: 'bottom' }),
        node('title', 'text', [300, 200, 400, 80], { text: 'Shed' }),
      ],
      { padding: { left: 20, top: 0, right: 60, bottom: 0 } },
    ),
  );
  const title = requireFound(layout.get('title'), 'no title');
  // Moves the title by hand, to see the resize put it back to 300.
  title.x = 0;
  // The scale is 0.5, so the safe area starts 50 / 0.5 = 100 units down and is 2200 units high
  // instead of 2400. The root therefore moves to y = 100, and to x = 20 by the left padding. The
  // bar at the bottom goes up by the missing 200, from 2300 to 2100, while the close button at the
  // top right keeps its place within the root.
  layout.resize(540, 1200, { x: 0, y: 50, width: 540, height: 1100 });

  expect([layout.layoutRoot.x, layout.layoutRoot.y]).toEqual([20, 100]);
  expect([layout.get('close')?.x, layout.get('close')?.y]).toEqual([900, 100]);
  expect([layout.get('bar')?.x, layout.get('bar')?.y]).toEqual([40, 2100]);
  expect(title.x).toBe(300);
});

it('shows what is missing and warns, but refuses a bad format', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const layout = new UIFactory().createScreenSync(
    dialogOf([
      node('lost', 'raster', [0, 0, 90, 40], { assetId: 'shed:lost' }),
      node('knob', 'slider', [0, 0, 90, 40], { children: [node('inner', 'container', [0, 0, 1, 1])] }),
    ]),
  );
  expect(layout.get('lost')).not.toBeInstanceOf(Sprite);
  // A node of unknown type is still built, and its children hang below it as usual.
  expect(layout.get('inner')?.parent).toBe(layout.get('knob'));
  // The exact list proves that each problem is reported once. The export lists no assets, so the
  // path in the message repeats the asset id.
  expect(warn.mock.calls).toEqual([
    ['[UIFactory] Missing texture for node "lost" (assetId="shed:lost", path="shed:lost")'],
    ['[UIFactory] Unknown node type "slider" on "knob".'],
  ]);
  warn.mockRestore();

  const text = node('name', 'text', [0, 0, 90, 40], { text: 'x', style: { autoResize: 'fixed' } });
  // Wrapped in a function, so that `toThrow` can catch the error. Unlike the two problems above,
  // an unknown resize mode stops the build.
  expect(() => new UIFactory().createScreenSync(dialogOf([text]))).toThrow(
    'Unsupported text auto-resize mode "fixed" on "name".',
  );
});
