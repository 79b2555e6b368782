/*
 * Plays through the overlays that end, fail, leave or pause a run, on a stage that is really drawn
 * and tapped. Each test adds one overlay, advances it with `update` where it is animated, reads
 * its visible words and taps its buttons. The callbacks write into `heard`, so one comparison
 * proves which were called, in which order, and that no others were. Stage and list are new for
 * each test, and afterwards the buttons still on the stage are checked for their size before it is
 * destroyed.
 */
import type { Container } from 'pixi.js';
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { audioManager } from '../../../src/game/engine/sound/AudioManager.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';
import { loadGameFont } from '../../../src/game/startup/GameFont.ts';
import { PLAY_ON_COIN_PRICE } from '../../../src/game/systems/RunEconomy.ts';
import { PauseDialog } from '../../../src/game/ui/dialogs/PauseDialog.ts';
import { RunCompleteResultsOverlay } from '../../../src/game/ui/overlays/RunCompleteResultsOverlay.ts';
import { RunEarlyExitOverlay } from '../../../src/game/ui/overlays/RunEarlyExitOverlay.ts';
import { RunFailureOverlay } from '../../../src/game/ui/overlays/RunFailureOverlay.ts';
import { GNOME_COLLECTIONS, sampleRunResult } from '../../rules/ui/SampleRunResult.ts';
import type { TestStage } from './TestStage.ts';
import { createTestStage, findNode, findTightButtons, shownTexts } from './TestStage.ts';

let stage: TestStage;
/** Callbacks that the overlay has called, in order. */
let heard: unknown[];
/**
 * Makes a callback that notes `what` on each call; `void` drops the number that `push` returns.
 */
const hear = (what: string) => () => void heard.push(what);

beforeAll(() => Promise.all([loadGameFont(), preloadGameAssets()]));
beforeEach(async () => {
  stage = await createTestStage();
  heard = [];
});
afterEach(() => {
  expect(findTightButtons(stage.app.stage)).toEqual([]);
  stage.app.destroy(true, { children: true });
  vi.restoreAllMocks();
});

const createResults = () => new RunCompleteResultsOverlay({ onContinue: hear('continue') });
const createQuit = () => new RunEarlyExitOverlay({ onStay: hear('stay'), onQuit: hear('quit') });
/**
 * One booster in stock and one used up, so that a tap on each slot takes a different path: the
 * first is chosen, the second asks for more.
 */
const stocks = {
  backpack: { isUnlocked: true, count: 2, infiniteMs: 0 },
  time: { isUnlocked: true, count: 0, infiniteMs: 0 },
};
const createFailure = () =>
  new RunFailureOverlay({
    stocks,
    onNeedBooster: (id) => void heard.push(`more ${id}`),
    // Turns the request to play on down, which makes the overlay say 'Need more coins'.
    onPlayOn: () => false,
    onCommitFailure: hear('give up'),
    // Notes the choice itself, so that the test can compare which boosters go into the next try.
    onRetry: (boosters) => void heard.push(boosters),
    onExitToBase: hear('leave'),
  });

const wordsOn = (overlay: Container): string[] => shownTexts(overlay).map(({ text }) => text);

it('plays the results star by star and lets the player go on at the end', async () => {
  const play = vi.spyOn(audioManager, 'play').mockReturnValue();
  const result = sampleRunResult({ timedEventCollections: GNOME_COLLECTIONS });
  const overlay = stage.app.stage.addChild(createResults());
  overlay.show(result);
  // Runs 101 updates of 40 ms, 4.04 seconds in all, as the sounds are expected one after the other
  // and not from a single long step.
  for (let ms = 0; ms < 4040; ms += 40) overlay.update(40);
  expect(play.mock.calls.map(([sound]) => sound)).toEqual(['pop', 'pop', 'ready-chime']);
  expect(wordsOn(overlay)).toEqual(expect.arrayContaining(['2:05', '3/3', '+491', '64%', '+12', '+2']));
  stage.tap(findNode(overlay, 'green-button'));
  expect(heard).toEqual(['continue']);
});

it('skips to the end of the results, where the longest numbers fit', async () => {
  // 7500 seconds are 125 minutes, which must read '125:00' and not turn into hours.
  const result = sampleRunResult({ goalMet: false, storedValue: 123_456_789, completionTimeSeconds: 7500 });
  const overlay = stage.app.stage.addChild(createResults());
  // The 1 is the loss that shows as '-1'. The last call of `show` leaves it out, and the 'Energy'
  // row must then be gone.
  overlay.show(result, 1);
  overlay.update(3300);
  // After 3.3 seconds the results are still playing, so this tap only skips to their end and calls
  // nothing. The same button goes on at the second tap.
  stage.tap(findNode(overlay, 'green-button'));
  expect(heard).toEqual([]);
  expect(wordsOn(overlay)).toContain('-1');
  expect(wordsOn(overlay)).toEqual(expect.arrayContaining(['Level Incomplete', '125:00', '+123456789']));
  const row = findNode(overlay, 'backpack');
  // The longest amount must still begin to the right of its coin, without overlapping it.
  expect(findNode(row, 'amount').getBounds().left).toBeGreaterThan(findNode(row, 'coin-icon').getBounds().right);
  stage.tap(findNode(overlay, 'green-button'));
  expect(heard).toEqual(['continue']);
  overlay.show(result);
  expect(wordsOn(overlay), 'with infinite energy').not.toContain('Energy');
});

it('leads through a failed run to the next try', async () => {
  const result = sampleRunResult({ escaped: false, reason: 'guardian', timedEventCollections: GNOME_COLLECTIONS });
  const overlay = stage.app.stage.addChild(createFailure());
  overlay.showIncident(result, { energy: 1, winStreak: 3 });
  // Looks the icon up anew for each tap. Tap by tap it leads from the refused purchase to the
  // chest progress, then to the list of losses, and at last commits the failure.
  const close = () => stage.tap(findNode(overlay, 'close-icon'));
  expect(wordsOn(overlay)).toEqual(
    expect.arrayContaining(['Caught!', 'The guardian got you...', String(PLAY_ON_COIN_PRICE)]),
  );
  // The steps add up to 35 pixels, which counts as steering and not as a tap. The 15 pixels of the
  // next stroke are still a tap. In both, a second finger comes down meanwhile and must not change
  // the outcome.
  stage.stroke(findNode(overlay, 'play-on-button'), 15, 20);
  expect(wordsOn(overlay), 'steering on').not.toContain('Need more coins');
  stage.stroke(findNode(overlay, 'play-on-button'), 15);
  expect(wordsOn(overlay)).toContain('Need more coins');
  close();
  expect(wordsOn(overlay)).toContain('Chest progress');
  expect(wordsOn(overlay)).not.toContain('Need more coins');
  close();
  expect(wordsOn(overlay)).toEqual(expect.arrayContaining(['You will lose', '-1', '491', 'Reset', '-2']));
  close();
  expect(heard).toEqual(['give up']);

  overlay.showFinal(0);
  expect(wordsOn(overlay)).toEqual(expect.arrayContaining(['Run Failed', '2', '+']));
  // There are 2 backpacks, so this tap selects one for the retry. The time booster has none, so
  // the next tap reports 'more time' and leaves it inactive.
  stage.tap(findNode(overlay, 'backpack-slot'));
  stage.tap(findNode(overlay, 'time-slot'));
  stage.tap(findNode(overlay, 'green-button'));
  stage.tap(findNode(overlay, 'close-button'));
  // The first entry, 'give up', is from the part before `showFinal`.
  expect(heard.slice(1)).toEqual(['more time', { backpackActive: true, timeActive: false }, 'leave']);
});

it('tells a run out of time in its own words, without a streak in two steps', async () => {
  const result = sampleRunResult({ escaped: false, reason: 'timer' });
  const overlay = stage.app.stage.addChild(createFailure());
  overlay.showIncident(result, { energy: 0, winStreak: 0 });
  expect(wordsOn(overlay)).toEqual(expect.arrayContaining(['Time is up!', 'It took you too long...', '+30s']));
  // With no streak to lose, one tap already leads to 'Reset'; the caught run above showed its
  // chest progress in between.
  stage.tap(findNode(overlay, 'close-icon'));
  const words = wordsOn(overlay);
  expect(words).toEqual(expect.arrayContaining(['Time is up!', 'Reset']));
  expect(words).not.toContain('Knocked Out!');
  // The run costs no energy, so there is no row for it.
  expect(words).not.toContain('Energy');
  expect(words).not.toContain('Gnomes');
});

it('asks before a run is left', async () => {
  const result = sampleRunResult({ escaped: false, reason: 'quit' });
  const overlay = stage.app.stage.addChild(createQuit());
  overlay.show(result, { energy: 1, winStreak: 3 });
  expect(wordsOn(overlay)).toContain('You will lose your 3 win streak!');
  overlay.show(result, { energy: 1, winStreak: 0 });
  // Joined into one string, because `toContain` on a list compares whole entries and would miss
  // the words inside a longer sentence.
  expect(wordsOn(overlay).join()).not.toContain('win streak');
  // The callbacks only take notes and close nothing, so all three buttons can be tapped in a row.
  // The close icon must mean staying, like the continue button.
  for (const button of ['continue-button', 'close-icon', 'quit-button']) stage.tap(findNode(overlay, button));
  expect(heard).toEqual(['stay', 'stay', 'quit']);
});

it('pauses at once, and only its buttons lead out', () => {
  const options = { onContinue: hear('continue'), onSettings: hear('settings'), onQuit: hear('quit') };
  const dialog = new PauseDialog(options);
  stage.app.stage.addChild(dialog);
  // Five taps, but only four callbacks: 'paused' is no button and must stay silent, while the
  // close button continues the run. No `update` comes before the taps, so the dialog has to work
  // from its first moment.
  for (const node of ['paused', 'continue-button', 'settings-button', 'quit-button', 'close-button']) {
    stage.tap(findNode(dialog, node));
  }
  expect(heard).toEqual(['continue', 'settings', 'quit', 'continue']);
});
