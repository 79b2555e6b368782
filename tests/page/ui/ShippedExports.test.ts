/*
 * Builds each UI export found in the public folder with the game's own loader, and expects content
 * and no console warning.
 */
import { beforeAll, expect, it, vi } from 'vitest';
import { loadGameFont } from '../../../src/game/startup/GameFont.ts';
import { loadPanelithScreen } from '../../../src/game/ui/layout/PanelithScreenLoader.ts';

/** What the content builder wrote. Only the names count: the game itself fetches the files. */
const NAMES = Object.keys(import.meta.glob('../../../public/generated-ui/*.json')).map((path) =>
  path.replace(/^.*\/(.*)\.json$/, '$1'),
);

beforeAll(loadGameFont);

// `it.each` makes no tests from an empty list, so this one has to fail if exports are absent.
it('has exports to build', () => expect(NAMES.length).toBeGreaterThanOrEqual(28));

it.each(NAMES)('builds %s without a warning', async (name) => {
  const warn = vi.spyOn(console, 'warn');
  const { screen } = await loadPanelithScreen(name);
  expect(screen.layoutRoot.children.length).toBeGreaterThan(0);
  expect(warn.mock.calls).toEqual([]);
  warn.mockRestore();
  screen.destroy({ children: true });
});
