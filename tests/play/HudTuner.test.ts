import { afterEach, expect, it } from 'vitest';
import { PlayedGame } from './PlayedGame.ts';

let game: PlayedGame;
afterEach(() => game?.close());

it('keeps the HUD where a developer has put it', async () => {
  game = await PlayedGame.open('/?editorPlayLevelId=level-12');
  const findTimer = () =>
    game.waitFor('the clock', ({ run }) => (run?.phase === 'playing' ? game.find('timer-panel') : null));
  const { y } = await findTimer();
  await game.page.keyboard.press('u');
  await game.page.getByText('Timer', { exact: true }).click();
  await game.page.locator('input[name="Timer Y"]').press('End');
  await game.waitFor('the clock further down', async () => (await findTimer()).y > y + 50);
  await game.reload();
  await game.waitFor('the clock where it was', async () => (await findTimer()).y > y + 50);
  expect(game.errors).toEqual([]);
});
