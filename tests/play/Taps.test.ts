import { afterEach, expect, it } from 'vitest';
import { PlayedGame } from './PlayedGame.ts';

let game: PlayedGame;
afterEach(() => game?.close());

it('keeps the second tap of a double tap from what the first has opened or uncovered', async () => {
  game = await PlayedGame.openAtLevel(6);
  // The close button of the settings lies over the Start button, which opens no dialog before level 7.
  await game.doubleTap('settings-icon');
  await game.doubleTap('sound-switch');
  expect(await game.page.evaluate(() => localStorage.getItem('burrowlark.sfx.enabled'))).toBe('false');
  await game.doubleTap('close-icon');
  await game.waitFor('the home screen', async ({ takesTaps }) => takesTaps && !(await game.find('close-icon')));
  expect((await game.read()).run).toBeNull();

  await game.doubleTap('main-menu-start-button');
  await game.waitFor('the field', ({ run }) => run?.phase === 'playing');
  await game.doubleTap('pause-button');
  await game.doubleTap('quit-button');
  await game.waitFor('the question', async ({ takesTaps }) => takesTaps && game.find('run-early-exit-overlay'));
  expect((await game.read()).run?.phase).toBe('held');
  expect(game.errors).toEqual([]);
});

it('lets no tap start a level between a new booster and its lesson', async () => {
  game = await PlayedGame.openAtLevel(7);
  await game.tap('main-menu-start-button');
  await game.waitFor('the lesson', async () => {
    expect((await game.find('green-button'))?.takesTaps).not.toBe(true);
    return game.find('Tap Backpack\n+4 slots this run.');
  });
  expect(game.errors).toEqual([]);
});

it('answers in a dialog without covering the button that was tapped', async () => {
  game = await PlayedGame.openAtLevel(6);
  await game.tap('settings-icon');
  await game.tap('support-button');
  await game.pass(0.3);
  const [answer, button] = [await game.find('This version has no support yet'), await game.find('support-button')];
  expect((button?.y ?? 0) - (answer?.y ?? 0)).toBeGreaterThan(50);
  expect(game.errors).toEqual([]);
});
