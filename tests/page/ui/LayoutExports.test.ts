/*
 * Checks how layout exports become screens: where nodes are placed, what is made of faulty data,
 * how textures are found, and how a preview shows an export or reports a failure. The first tests
 * build small layouts in memory from one shared box. The later ones fetch exports by name, some
 * from a replaced `fetch` that `serve` sets up. Fonts and pictures must be loaded before all this,
 * and spies are restored after each test so that a replaced `fetch` does not reach the next one.
 */
import type { Sprite } from 'pixi.js';
import { Cache, Container, Graphics, Text } from 'pixi.js';
import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import type { Rect } from '../../../src/game/core/Geometry.ts';
import { LayoutPreview } from '../../../src/game/devtools/LayoutPreview.ts';
import { getGameAtlasTexture } from '../../../src/game/engine/pictures/GameAtlas.ts';
import { getGeneratedUiTexture } from '../../../src/game/engine/pictures/GeneratedUiAtlas.ts';
import { getPicture, loadPictures } from '../../../src/game/engine/pictures/Pictures.ts';
import { loadGameFont } from '../../../src/game/startup/GameFont.ts';
import type { LayoutExport, LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { loadPanelithScreen } from '../../../src/game/ui/layout/PanelithScreenLoader.ts';
import type { UIFactoryOptions } from '../../../src/game/ui/layout/UIFactory.ts';
import { UIFactory } from '../../../src/game/ui/layout/UIFactory.ts';
import type { UILayout } from '../../../src/game/ui/layout/UILayout.ts';
import { loadProfileAvatarTextures } from '../../../src/game/ui/profile/ProfileCatalog.ts';
import { getUiTexture, loadUiTextures } from '../../../src/game/ui/widgets/UiTextures.ts';
import { coverScreen, createTestStage, findNode } from './TestStage.ts';

beforeAll(async () => {
  await Promise.all([loadGameFont(), loadPictures()]);
});
afterEach(() => {
  vi.restoreAllMocks();
});

const BOX = { type: 'overlay', name: 'box', x: 100, y: 50, width: 300, height: 200 };

function build(
  node: Partial<LayoutNode>,
  change: Partial<LayoutExport> = {},
  options: UIFactoryOptions = {},
): UILayout {
  // `node` changes the box, `change` the layout around it. As `change` is spread last, passing
  // `children` in it would replace the box.
  return new UIFactory(options).createScreenSync({
    name: 'sample',
    kind: 'screen',
    designSize: { width: 1000, height: 500 },
    scaleMode: 'fit',
    children: [{ ...BOX, ...node }],
    assets: [],
    ...change,
  });
}

/** Where a view of 1200 x 900 shows the box. */
function findBox(screen: UILayout, safeRect?: Rect): number[] {
  screen.resize(1200, 900, safeRect);
  // A missing box gives zeros, so it shows up as a wrong place rather than a crash.
  const { x, y, width, height } = screen.get('box')?.getBounds() ?? { x: 0, y: 0, width: 0, height: 0 };
  return [x, y, width, height].map((length) => Math.round(length));
}

it('fits a layout into the view by its scale mode, and its nodes by their alignment', () => {
  const none = { scaleMode: 'none' } as const;
  const padding = { left: 10, top: 20, right: 30, bottom: 40 };
  // Plain 'fit' scales by min(1200 / 1000, 900 / 500) = 1.2. The layout is then 600 high and
  // starts at 150, so the box lies at 120, 150 + 60 = 210. Both 'fitHeight' and 'cover' scale by
  // 1.8. Padding moves the box by its left and top values, 10 and 20.
  const rows: readonly (readonly [change: Partial<LayoutExport>, align: string, place: readonly number[]])[] = [
    [{}, '', [120, 210, 360, 240]],
    [{ align: 'bottom-left' }, '', [120, 360, 360, 240]],
    [{ scaleMode: 'fitHeight' }, '', [-120, 90, 540, 360]],
    [{ scaleMode: 'cover', align: 'left' }, '', [180, 90, 540, 360]],
    [none, '', [200, 250, 300, 200]],
    [{ ...none, padding }, '', [210, 270, 300, 200]],
    // The safe area leaves 900 x 400 of the design, so the nodes move by up to 100.
    [none, 'top-left', [300, 350, 300, 200]],
    [none, 'center', [250, 300, 300, 200]],
    [none, 'bottom-right', [200, 250, 300, 200]],
    [none, 'right', [200, 350, 300, 200]],
    [none, 'stretch-width', [300, 350, 200, 200]],
    [none, 'stretch-full', [300, 350, 200, 100]],
    [none, 'somewhere', [300, 350, 300, 200]],
  ];
  // Unscaled, the design starts at 100, 200 in the view, so this area cuts 100 from its left and
  // top. A centered node moves by half of that, a right or bottom one stays, and a stretched one
  // loses the 100 in size. An unknown alignment acts like 'top-left'.
  const covered = { x: 200, y: 300, width: 1000, height: 600 };
  const places = rows.map(([change, align]) => findBox(build({ align }, change), align ? covered : undefined));
  expect(places).toEqual(rows.map(([, , place]) => place));
});

it('stretches a picture, but not the nodes in it', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const inside = { type: 'overlay', name: 'inside', x: 250, y: 20, width: 100, height: 50 };
  for (const type of ['overlay', 'raster', 'nineSlice']) {
    const screen = build({ type, assetId: 'lock', align: 'stretch-full', children: [inside] }, { scaleMode: 'none' });
    // The safe area lacks 100 of the width and 50 of the height, so the box shrinks from 300 x 200
    // to 200 x 150. The inner node keeps its size and its place at 100 + 250, 50 + 20.
    screen.resize(1000, 500, { x: 0, y: 0, width: 900, height: 450 });
    const { width, height } = screen.get('box') ?? {};
    expect([width, height], type).toEqual([200, 150]);
    expect(screen.get('inside')?.getBounds(), type).toMatchObject({ x: 350, y: 70, width: 100, height: 50 });
  }
});

it('outlines nodes for designers where they are drawn', async () => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  const { app } = await createTestStage();
  const inside = { ...BOX, name: 'inside', x: 0, y: 0 };
  // Turns the box about its corner, then about its middle (150, 100), then squeezes a container
  // with a child, since each changes the drawn bounds in its own way.
  const changes: readonly Partial<LayoutNode>[] = [
    { rotation: 30 },
    { rotation: -45, pivot: { x: 150, y: 100 } },
    { type: 'container', scaleX: 0.5, children: [inside] },
  ];
  for (const change of changes) {
    // A tiny design keeps its own outline from reaching as far as the box, so the outer edges
    // measured below come from the box.
    const designSize = { width: 1, height: 1 };
    const screen = build(change, { designSize }, { debug: true, debugDrawBounds: true });
    app.stage.addChild(screen);
    app.render();
    const outlines = findNode(screen, 'layout-debug');
    const { right, bottom } = screen.get('box')?.getBounds() ?? {};
    // A precision of -1 accepts a difference below 5 pixels, which leaves room for the width of
    // the lines.
    expect(outlines.getBounds().right).toBeCloseTo(right ?? 0, -1);
    expect(outlines.getBounds().bottom).toBeCloseTo(bottom ?? 0, -1);
    // Outlines follow the nodes at each render: once the box is hidden, just the one of the design
    // remains.
    Object.assign(screen.get('box') ?? {}, { visible: false });
    app.render();
    expect(outlines.getBounds().right).toBeCloseTo(designSize.width, -1);
  }
});

it('shows what it can of a faulty export, and says what is wrong', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const text = { type: 'text', text: 'Hi', style: { fontFamily: 'Lilita One' } };
  const rows: readonly (readonly [node: Partial<LayoutNode>, warning: string, shown: unknown])[] = [
    [{ type: 'slider' }, '[UIFactory] Unknown node type "slider" on "box".', expect.anything()],
    [{ type: 'raster', assetId: 'sun' }, '[UIFactory] Missing texture for node "box"', expect.any(Graphics)],
    [{ ...text, width: 0 }, 'Text node "box" has zero width or height (0x200).', expect.any(Text)],
    [{ ...text, text: '' }, 'Text node "box" has empty text.', expect.any(Text)],
    [{ ...text, scaleX: 2 }, 'Text node "box" has non-uniform scale (2, 1).', expect.any(Text)],
    [{ type: 'image', assetId: 'lock' }, 'Aspect ratio mismatch for "box"', expect.anything()],
  ];
  for (const [node, warning, shown] of rows) {
    // Each row must warn exactly once, so the calls of the row before have to go first.
    warn.mockClear();
    expect(build(node).get('box')).toEqual(shown);
    expect(warn).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(warning));
  }
  // Unlike the faults above, an unknown resize mode stops the build with an error.
  expect(() => build({ ...text, style: { autoResize: 'fixed' } })).toThrow('Unsupported text auto-resize mode "fixed"');
});

it('fetches an export by its name, and finds pictures by name and by path', async () => {
  const { screen, exportData } = await loadPanelithScreen('pause-dialog');
  expect([exportData.kind, screen.getText('paused')]).toEqual(['dialog', expect.any(Text)]);
  const { screen: late } = await loadPanelithScreen('time-is-up');
  expect([late.getText('knocked-out-title'), late.get('char-knocked')]).toEqual([expect.any(Text), undefined]);
  await expect(loadPanelithScreen('nothing')).rejects.toThrow('"nothing"');

  // Has to come before the load below, as there is no texture under this name until then.
  expect(getUiTexture('fingerpoint')).toBeNull();
  await loadUiTextures();
  expect(getUiTexture('fingerpoint')).toBe(getPicture('fingerpoint'));
  // Backslashes, folders and the file ending do not matter here. `toBe` also demands the very same
  // texture, not a second one made from the same picture.
  expect(getGameAtlasTexture('assets\\ui\\fingerpoint.png')).toBe(getPicture('fingerpoint'));
  expect(await getGeneratedUiTexture('/generated-ui/assets/ui/shared/panel.png')).toBe(getPicture('shared/panel'));
  await loadProfileAvatarTextures();
  expect(Cache.get('profile-avatar-icon-3')).toBe(getPicture('profile/avatar-icon-3'));
  // The picture's name has underscores where the path has hyphens.
  expect(await getGeneratedUiTexture('../assets/ui/ui-close-button.png')).toBe(getPicture('ui_close_button'));
});

/** Lets the server have this export under any name, with a picture of this width beside it. */
function serve(change: Partial<LayoutExport>, pictureWidth = 0): void {
  // A canvas of width 0 could not be converted, so 1 stands in; with no picture wanted, the canvas
  // is not sent at all.
  const canvas = new OffscreenCanvas(pictureWidth || 1, 1);
  // The result is not needed: the call gives the canvas a context, which the conversion to a blob
  // can depend on.
  canvas.getContext('2d');
  const size = { width: 1080, height: 1200 };
  const layout = { kind: 'screen', designSize: size, scaleMode: 'fit', assets: [], ...change };
  const children = change.children ?? [{ ...BOX, x: 0, y: 0, ...size }];
  vi.spyOn(window, 'fetch').mockImplementation(async (path) => {
    // Whatever name is asked for, the export calls itself 'sample'.
    if (!String(path).endsWith('.png')) return new Response(JSON.stringify({ ...layout, name: 'sample', children }));
    // Without a picture the response succeeds but is empty, so there is nothing to decode.
    return pictureWidth ? new Response(await canvas.convertToBlob()) : new Response();
  });
}

it('lays a preview where its export says, above all dialogs, until its close button is pressed', async () => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  const { app, tap } = await createTestStage();
  const preview = new LayoutPreview(app.stage);
  const findPlace = () => {
    const { x = 0, y = 0, width = 0 } = window.__panelithUi?.get('box')?.getBounds() ?? {};
    return [x, y, width].map((length) => Math.round(length));
  };
  const close = { ...BOX, name: 'close-icon' };
  const whole = { ...BOX, x: 0, y: 0, width: 1080, height: 1200, align: 'bottom', children: [close] };
  // The stage is 390 x 844. 'cover' scales by 844 / 1200 = 0.703, which makes the box 760 wide and
  // starts it at (390 - 760) / 2 = -185. The others scale by 390 / 1080 = 0.361 and are 433 high:
  // centered they start at 205, at the bottom at 411. A component is fitted even with scale mode
  // 'none'.
  const rows: readonly (readonly [change: Partial<LayoutExport>, place: readonly number[]])[] = [
    [{ scaleMode: 'cover' }, [-185, 0, 760]],
    [{ kind: 'component', scaleMode: 'none' }, [0, 205, 390]],
    [{ kind: 'dialog', align: 'bottom', children: [whole] }, [0, 411, 390]],
  ];
  for (const [change, place] of rows) {
    serve(change);
    await preview.mountPanelithUiPreview('sample', false);
    expect(findPlace()).toEqual(place);
  }
  // The mounted preview must follow the change: a bar of 34 lifts it from 411 to 377.
  coverScreen({ top: 0, bottom: 34 });
  expect(findPlace()).toEqual([0, 377, 390]);
  coverScreen({ top: 0, bottom: 0 });

  // This layer is added after the preview, so an equal `zIndex` would leave it on top. The preview
  // needs one above 120 to come last.
  app.stage.addChild(new Container({ label: 'dialog-layer', zIndex: 120 }));
  app.stage.sortChildren();
  const screen = app.stage.children.at(-1);
  expect(screen?.label).toBe('panelith-ui-preview:sample');
  tap(findNode(app.stage, 'close-icon'));
  expect(screen?.destroyed).toBe(true);
});

it('previews a picture that lies beside the exports, also after it has changed', async () => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  const preview = new LayoutPreview(new Container());
  const assets = [{ id: 'lock', type: 'image', src: '../assets/ui/lock.png' }];
  // The order of the spreads matters: the picture's rectangle replaces the place and size of the
  // box, and `type` must follow because a Pixi rectangle brings a `type` of its own.
  const children = [{ ...BOX, ...getPicture('lock').orig, type: 'raster', assetId: 'lock' }];
  // Width 0 serves no picture, so the loaded one is shown. Going from 3 to 5 shows that a second
  // mount does not reuse the picture fetched before.
  for (const width of [0, 3, 5]) {
    serve({ assets, children }, width);
    await preview.mountPanelithUiPreview('sample', false);
    const shown = (window.__panelithUi?.get('box') as Sprite | undefined)?.texture;
    const { source, orig } = getPicture('lock');
    // The source has the width of the served picture, while the texture keeps the size of the
    // loaded one, so the layout does not change.
    expect([shown?.source.width, shown?.width]).toEqual([width || source.width, orig.width]);
  }
  preview.destroy();
});

it('previews an export over the game, and says on the page why it cannot show one', async () => {
  const log = [vi.spyOn(console, 'info'), vi.spyOn(console, 'warn')].map((spy) => spy.mockImplementation(() => {}));
  const ui = new Container();
  const preview = new LayoutPreview(ui);
  await preview.mountPanelithUiPreview('pause-dialog', true);
  await preview.mountPanelithUiPreview('tooltip', false);
  // A failed mount must leave the tooltip in place, both on the stage and in the window's
  // variables.
  await preview.mountPanelithUiPreview('../save', false);
  expect(ui.children.map(({ label }) => label)).toEqual(['panelith-ui-preview:tooltip']);
  expect(window.__panelithUiExport?.name).toBe('tooltip');
  expect(log[1]).toHaveBeenCalledExactlyOnceWith('[Panelith] Failed to mount preview "../save".', expect.any(Error));
  const hasNotice = () => document.body.textContent?.includes('Panelith export name "../save"');
  expect(hasNotice()).toBe(true);
  // Takes away the notice as well as the preview.
  preview.dismissPanelithUiPreview();
  expect(hasNotice()).toBe(false);
  expect([ui.children.length, window.__panelithUi]).toEqual([0, undefined]);
});
