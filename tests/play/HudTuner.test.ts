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

it('resets the HUD only when a developer lets go of a piece', async () => {
  game = await PlayedGame.open('/?editorPlayLevelId=level-12');
  const find = (label: string) =>
    game.waitFor(label, ({ run }) => (run?.phase === 'playing' ? game.find(label) : null));
  const clock = await find('timer-panel');
  const { page } = game;
  await page.keyboard.press('u');
  await page.getByText('Timer', { exact: true }).click();
  const slider = page.locator('input[name="Timer Y"]');
  await slider.press('End');
  const backpack = await find('drag-backpack-button');
  await page.mouse.move(backpack.x, backpack.y);
  await page.mouse.down();
  await page.mouse.move(backpack.x + 60, backpack.y);
  await page.getByText('Reset').press('Enter');
  await expect.poll(() => slider.inputValue()).not.toBe('140');
  expect((await find('timer-panel')).y).toBeGreaterThan(clock.y + 50);
  await page.mouse.up();
  await game.waitFor('the clock in its old place', async () => (await find('timer-panel')).y === clock.y);
  expect((await find('backpack-button')).x).toBeCloseTo(backpack.x + 60, 0);
  expect(game.errors).toEqual([]);
});
