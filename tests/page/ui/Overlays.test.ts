import type { Container } from 'pixi.js';
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { audioManager } from '../../../src/game/engine/AudioManager.ts';
import { loadGameFont } from '../../../src/game/startup/GameFont.ts';
import { loadPauseDialogExport, PauseDialog } from '../../../src/game/ui/dialogs/PauseDialog.ts';
import { collectTexts, findDescendantByLabel, requireFound } from '../../../src/game/ui/layout/NodeLookup.ts';
import { RunCompleteResultsOverlay } from '../../../src/game/ui/overlays/RunCompleteResultsOverlay.ts';
import { RunEarlyExitOverlay } from '../../../src/game/ui/overlays/RunEarlyExitOverlay.ts';
import { RunFailureOverlay } from '../../../src/game/ui/overlays/RunFailureOverlay.ts';
import { loadResultStarsSpineAssets } from '../../../src/game/world/spine/SpineAssets.ts';
import { GNOME_COLLECTIONS, sampleRunResult } from '../../rules/ui/SampleRunResult.ts';
import type { TestStage } from './TestStage.ts';
import { createTestStage } from './TestStage.ts';

let stage: TestStage;
/** What the overlay asked its owner for, in order. */
let heard: unknown[];
const hear = (what: string) => () => void heard.push(what);

beforeAll(() => Promise.all([loadGameFont(), loadResultStarsSpineAssets(), loadPauseDialogExport()]));
beforeEach(async () => {
  stage = await createTestStage();
  heard = [];
});
afterEach(() => {
  stage.app.destroy(true, { children: true });
  vi.restoreAllMocks();
});

const createResults = () => new RunCompleteResultsOverlay({ onContinue: hear('continue') });
const createQuit = () => new RunEarlyExitOverlay({ onStay: hear('stay'), onQuit: hear('quit') });
const createFailure = () =>
  new RunFailureOverlay({
    onPlayOn: () => false,
    onCommitFailure: hear('give up'),
    onRetry: (boosters) => void heard.push(boosters),
    onExitToBase: hear('leave'),
  });

function wordsOn(overlay: Container): string[] {
  const isShown = (node: Container): boolean => node.visible && (!node.parent || isShown(node.parent));
  return collectTexts(overlay)
    .filter(isShown)
    .map(({ text }) => text);
}

/** Shows an overlay that is still loading, and waits until it has arrived. */
async function open<T extends Container>(overlay: T, show: (overlay: T) => void): Promise<T> {
  stage.app.stage.addChild(overlay);
  show(overlay);
  expect(wordsOn(overlay)).toEqual(['Loading']);
  await vi.waitFor(() => expect(wordsOn(overlay)).not.toContain('Loading'), 10_000);
  return overlay;
}

function find(root: Container, label: string): Container {
  return requireFound(findDescendantByLabel(root, label), `Nothing is called ${label}.`);
}

it('plays the results star by star and lets the player go on at the end', async () => {
  const play = vi.spyOn(audioManager, 'play').mockReturnValue();
  const result = sampleRunResult({ timedEventCollections: GNOME_COLLECTIONS });
  const overlay = await open(createResults(), (results) => results.show(result));
  for (let ms = 0; ms < 4040; ms += 40) overlay.update(40);
  expect(play.mock.calls.map(([sound]) => sound)).toEqual(['pop', 'pop', 'ready-chime']);
  expect(wordsOn(overlay)).toEqual(expect.arrayContaining(['2:05', '3/3', '+491', '64%', '+12', '+2']));
  stage.tap(find(overlay, 'green-button'));
  expect(heard).toEqual(['continue']);
});

it('skips to the end of the results, where the longest numbers fit', async () => {
  const result = sampleRunResult({ goalMet: false, storedValue: 123_456_789, completionTimeSeconds: 7500 });
  const overlay = await open(createResults(), (results) => results.show(result));
  overlay.update(3300);
  stage.tap(find(overlay, 'green-button'));
  expect(heard).toEqual([]);
  expect(wordsOn(overlay)).toEqual(expect.arrayContaining(['Level Incomplete', '125:00', '+123456789']));
  const row = find(overlay, 'backpack');
  expect(find(row, 'amount').getBounds().left).toBeGreaterThan(find(row, 'coin-icon').getBounds().right);
  stage.tap(find(overlay, 'green-button'));
  expect(heard).toEqual(['continue']);
});

it('leads through a failed run to the next try', async () => {
  const result = sampleRunResult({ escaped: false, reason: 'guardian', timedEventCollections: GNOME_COLLECTIONS });
  const overlay = await open(createFailure(), (failure) => failure.showIncident(result, 3));
  const close = () => stage.tap(find(overlay, 'close-icon'));
  expect(wordsOn(overlay)).toEqual(expect.arrayContaining(['Caught!', 'The guardian got you...', '900']));
  stage.tap(find(overlay, 'btn-primary'));
  expect(wordsOn(overlay)).toContain('Need more coins');
  close();
  expect(wordsOn(overlay)).toContain('Chest progress');
  expect(wordsOn(overlay)).not.toContain('Need more coins');
  close();
  expect(wordsOn(overlay)).toEqual(expect.arrayContaining(['You will lose', '-1', '491', 'Reset', '-2']));
  close();
  expect(heard).toEqual(['give up']);

  overlay.showFinal(0, [
    { id: 'backpack', count: 2, unlocked: true },
    { id: 'time', count: 0, unlocked: true },
  ]);
  expect(wordsOn(overlay)).toEqual(expect.arrayContaining(['Run Failed', '0', '2', '+']));
  stage.tap(find(overlay, 'tool-1'));
  stage.tap(find(overlay, 'tool-2'));
  expect(wordsOn(overlay)).toContain('No boosters');
  stage.tap(find(overlay, 'green-button'));
  stage.tap(find(overlay, 'close-button'));
  expect(heard.slice(1)).toEqual([{ backpackActive: true, timeActive: false }, 'leave']);
});

it('tells a run out of time in its own words, without a streak in two steps', async () => {
  const result = sampleRunResult({ escaped: false, reason: 'timer' });
  const overlay = await open(createFailure(), (failure) => failure.showIncident(result));
  expect(wordsOn(overlay)).toEqual(expect.arrayContaining(['Time is up!', 'It took you too long...', '+30s']));
  stage.tap(find(overlay, 'close-icon'));
  const words = wordsOn(overlay);
  expect(words).toEqual(expect.arrayContaining(['Time is up!', 'Reset']));
  expect(words).not.toContain('Knocked Out!');
  expect(words).not.toContain('Gnomes');
});

it('asks before a run is left', async () => {
  const result = sampleRunResult({ escaped: false, reason: 'quit' });
  const overlay = await open(createQuit(), (quit) => quit.show(result, 3));
  expect(wordsOn(overlay)).toContain('You will lose your 3 win streak!');
  overlay.show(result);
  expect(wordsOn(overlay).join()).not.toContain('win streak');
  for (const button of ['continue-button', 'close-icon', 'quit-button']) stage.tap(find(overlay, button));
  expect(heard).toEqual(['stay', 'stay', 'quit']);
});

it('pauses at once, and only its buttons lead out', () => {
  const options = { onContinue: hear('continue'), onSettings: hear('settings'), onQuit: hear('quit') };
  const dialog = new PauseDialog(options);
  stage.app.stage.addChild(dialog);
  for (const node of ['paused', 'continue-button', 'settings-button', 'quit-button', 'close-button']) {
    stage.tap(find(dialog, node));
  }
  expect(heard).toEqual(['continue', 'settings', 'quit', 'continue']);
});

it('never holds the player when a layout fails to load', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(window, 'fetch').mockRejectedValue(new Error('offline'));
  const [results, quit, failure] = [createResults(), createQuit(), createFailure()];
  const tapWhenFailed = async (overlay: Container) => {
    await vi.waitFor(() => expect(wordsOn(overlay).join()).toContain('failed to load'));
    stage.app.stage.addChild(overlay);
    stage.tap(overlay);
  };
  results.show(sampleRunResult());
  await tapWhenFailed(results);
  quit.show(sampleRunResult({ reason: 'quit' }), 3);
  await tapWhenFailed(quit);
  failure.showIncident(sampleRunResult({ reason: 'health' }), 3);
  await tapWhenFailed(failure);
  failure.showFinal(1, []);
  await tapWhenFailed(failure);
  expect(heard).toEqual(['continue', 'stay', 'give up', 'leave']);
});
