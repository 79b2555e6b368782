import { expect, it } from 'vitest';
import { loadPictures } from '../../../src/game/engine/Pictures.ts';
import type { LayoutName } from '../../../src/game/ui/layout/Layouts.ts';
import { createLayout, loadLayouts } from '../../../src/game/ui/layout/Layouts.ts';

/** Some layouts have no screen yet that would build them. */
it('has every picture that a layout shows', async () => {
  await Promise.all([loadPictures(), loadLayouts()]);
  const names = Object.keys(await (await fetch('/assets/layouts.json')).json());
  for (const name of names) createLayout(name as LayoutName).destroy({ children: true });
  expect(names).toContain('shop-bundle');
});
