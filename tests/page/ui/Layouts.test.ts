/*
 * Builds the layouts that the server lists and checks that dialogs stay clear of notches and bars,
 * then tests how single layouts are replaced while the program runs. The replacement tests load
 * the normal layouts first, change the text of later responses through `changeExports`, and create
 * a layout anew to see which version is in use. Replaced exports outlive a test; the `fetch` spies
 * do not.
 */
import type { Container } from 'pixi.js';
import { Text } from 'pixi.js';
import { afterEach, expect, it, vi } from 'vitest';
import { loadPictures } from '../../../src/game/engine/pictures/Pictures.ts';
import type { LayoutExport } from '../../../src/game/ui/layout/LayoutExport.ts';
import {
  loadGetBoosterDialogLayout,
  loadStartLevelExports,
  preloadGetBoosterDialogLayout,
} from '../../../src/game/ui/layout/LayoutLoaders.ts';
import type { LayoutName } from '../../../src/game/ui/layout/Layouts.ts';
import { createLayout, loadLayouts } from '../../../src/game/ui/layout/Layouts.ts';
import { UIButton } from '../../../src/game/ui/widgets/UIButton.ts';
import { coverScreen, createTestStage } from './TestStage.ts';

afterEach(() => vi.restoreAllMocks());

/** Heights of notches and system bars. The last pair leaves less room than most dialogs need. */
const COVERS = [
  { top: 59, bottom: 34 },
  { top: 0, bottom: 160 },
  { top: 200, bottom: 190 },
];

/** Returns all texts and buttons that a layout shows when it opens. */
function findNeeded(node: Container): Container[] {
  // A hidden node hides its children too, so the whole branch is left out.
  if (!node.visible) return [];
  const isNeeded = node instanceof Text || node instanceof UIButton || node.label?.startsWith('close');
  // Stops at the first match, so a button counts as one place and its label is not listed again.
  return isNeeded ? [node] : node.children.flatMap(findNeeded);
}

/** Includes layouts that no screen uses. */
it('has every picture that a layout shows, and keeps dialogs clear of what covers the screen', async () => {
  await Promise.all([createTestStage(), loadPictures(), loadLayouts()]);
  const layouts: Record<string, LayoutExport> = await (await fetch('/assets/layouts.json')).json();
  for (const [name, { kind }] of Object.entries(layouts)) {
    const screen = createLayout(name as LayoutName);
    const needed = kind === 'dialog' ? findNeeded(screen) : [];
    // With no nodes, the smallest top would be Infinity and pass without checking a thing, so such
    // layouts skip the covers.
    for (const cover of needed.length > 0 ? COVERS : []) {
      coverScreen(cover);
      const places = needed.map((node) => node.getBounds());
      // Texts have a little padding around their letters.
      expect(Math.min(...places.map(({ top }) => top)), `${name} below the notch`).toBeGreaterThan(cover.top - 3);
      // For a bar of 160, the lowest edge has to lie above 844 - 157 = 687.
      expect(844 - Math.max(...places.map(({ bottom }) => bottom)), `${name} above the bar`).toBeGreaterThan(
        cover.bottom - 3,
      );
    }
    screen.destroy({ children: true });
  }
  // Guards against an empty list, with which the loop would check nothing.
  expect(Object.keys(layouts)).toContain('shop-bundle');
});

/** Changes the exports that the server sends from now on. */
function changeExports(change: (text: string) => string) {
  // Must come before `ask` is taken. Otherwise a second call would wrap the first replacement and
  // apply both changes.
  vi.restoreAllMocks();
  const ask = window.fetch.bind(window);
  return vi.spyOn(window, 'fetch').mockImplementation(async (path) => {
    return new Response(change(await (await ask(path)).text()));
  });
}

it('replaces a layout by the export that the server has now, but not by one that lacks a node', async () => {
  await Promise.all([loadPictures(), loadLayouts()]);
  // Creates a new layout for each look, since a replacement shows in those created after it.
  const findTitle = () => createLayout('get-booster-dialog').get('title').text;
  changeExports((text) => text.replace('"Get Booster"', '"Take it"').replaceAll('"close-button"', '"exit"'));
  await expect(preloadGetBoosterDialogLayout()).rejects.toThrow(
    'Get booster dialog Panelith node missing: close-button.',
  );
  expect(findTitle()).toBe('Get Booster');

  const asked = changeExports((text) => text.replace('"Get Booster"', '"Take it"'));
  // Two loads at the same time share one request. The later `loadGetBoosterDialogLayout` asks
  // again.
  await Promise.all([preloadGetBoosterDialogLayout(), preloadGetBoosterDialogLayout()]);
  expect([findTitle(), asked.mock.calls.length]).toEqual(['Take it', 1]);
  await loadGetBoosterDialogLayout();
  expect(asked).toHaveBeenCalledTimes(2);
});

it('puts the exports of all streaks together to one dialog', async () => {
  await Promise.all([loadPictures(), loadLayouts()]);
  const before = createLayout('start-level').get('streak-2').parent?.children.length;
  // There is one group, so '$17' means that group followed by a 7: the first `x` after the name
  // goes from 0 to 7.
  changeExports((text) => text.replace(/("name":"streak-2".*?"x":)0/, '$17'));
  await loadStartLevelExports();
  const changed = createLayout('start-level');
  expect([changed.get('streak-2').x, changed.get('streak-1').x, changed.get('streak-2').visible]).toEqual([
    7,
    0,
    false,
  ]);
  // An equal count shows that the new streak took the place of the old one instead of joining it.
  expect(changed.get('streak-2').parent?.children.length).toBe(before);
});
