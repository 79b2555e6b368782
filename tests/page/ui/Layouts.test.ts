import type { Container } from 'pixi.js';
import { Text } from 'pixi.js';
import { expect, it } from 'vitest';
import { loadPictures } from '../../../src/game/engine/Pictures.ts';
import type { LayoutExport } from '../../../src/game/ui/layout/LayoutExport.ts';
import type { LayoutName } from '../../../src/game/ui/layout/Layouts.ts';
import { createLayout, loadLayouts } from '../../../src/game/ui/layout/Layouts.ts';
import { UIButton } from '../../../src/game/ui/widgets/UIButton.ts';
import { coverScreen, createTestStage } from './TestStage.ts';

/** Heights of notches and system bars. The last pair leaves less room than most dialogs need. */
const COVERS = [
  { top: 59, bottom: 34 },
  { top: 0, bottom: 160 },
  { top: 200, bottom: 190 },
];

/** Returns all texts and buttons that a layout shows when it opens. */
function findNeeded(node: Container): Container[] {
  if (!node.visible) return [];
  const isNeeded = node instanceof Text || node instanceof UIButton || node.label?.startsWith('close');
  return isNeeded ? [node] : node.children.flatMap(findNeeded);
}

/** Includes layouts that no screen uses yet. */
it('has every picture that a layout shows, and keeps dialogs clear of what covers the screen', async () => {
  await Promise.all([createTestStage(), loadPictures(), loadLayouts()]);
  const layouts: Record<string, LayoutExport> = await (await fetch('/assets/layouts.json')).json();
  for (const [name, { kind }] of Object.entries(layouts)) {
    const screen = createLayout(name as LayoutName);
    const needed = kind === 'dialog' ? findNeeded(screen) : [];
    for (const cover of needed.length > 0 ? COVERS : []) {
      coverScreen(cover);
      const places = needed.map((node) => node.getBounds());
      // Texts have a little padding around their letters.
      expect(Math.min(...places.map(({ top }) => top)), `${name} below the notch`).toBeGreaterThan(cover.top - 3);
      expect(844 - Math.max(...places.map(({ bottom }) => bottom)), `${name} above the bar`).toBeGreaterThan(
        cover.bottom - 3,
      );
    }
    screen.destroy({ children: true });
  }
  expect(Object.keys(layouts)).toContain('shop-bundle');
});
