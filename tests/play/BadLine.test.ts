/*
 * Opens the built game in a browser while some of its requests are refused, garbled, cut short or
 * left hanging, and checks what the player gets to see. Each test sets its routes in the callback
 * of openBuilt, so that they are in place before the page asks for anything. Files that only adorn
 * the game may fail silently; without its script or a level it must show a message and a way to go
 * on. Later tests start from a saved game at the home screen and also check that a failed start
 * costs no energy.
 */
import type { Page, Route } from 'playwright';
import { afterEach, describe, expect, it } from 'vitest';
import type { SaveData } from '../../src/game/systems/SaveData.ts';
import { SAVE_STORAGE_KEY } from '../../src/game/systems/SaveStore.ts';
import { PlayedGame } from './PlayedGame.ts';

const SCRIPT = '**/libraries-*.js';
const LEVELS = '**/level-*.json';
const ADORNMENTS = ['**/*.ttf', '**/game-logo.*', '**/config/*', '**/sfx/*'];
/** Longer than the game waits for any answer. */
const LEAP_MS = 20_000;

type Answer = (route: Route) => Promise<void> | void;
const refuse: Answer = (route) => route.abort();
const sendWebPage: Answer = (route) => route.fulfill({ contentType: 'text/html', body: '<h1>Hotel Seaview</h1>' });
/**
 * A route that is neither answered nor passed on keeps its request waiting.
 */
const staySilent: Answer = () => {};

let game: PlayedGame;
// The game may be unset if the very first opening failed.
afterEach(() => game?.close());

const spoil = async (page: Page, files: readonly string[], answer: Answer): Promise<void> => {
  for (const file of files) await page.route(file, answer);
};
/** Also works if the page reloads itself in the meantime. */
const waitForField = () => game.page.waitForFunction(() => window.burrowlark?.run?.phase === 'playing');

it('asks again for each file that is refused once', async () => {
  const refused = new Set<string>();
  // Goes by the full address, so each file fails exactly once even where one pattern matches
  // several. Only a game that asks a second time gets it.
  const refuseOnce: Answer = (route) => {
    const url = route.request().url();
    if (refused.has(url)) return route.continue();
    refused.add(url);
    return route.abort();
  };
  game = await PlayedGame.openBuilt('/?playReport', (page) => spoil(page, [SCRIPT, LEVELS, ...ADORNMENTS], refuseOnce));
  await waitForField();
  expect(await game.page.evaluate(() => document.fonts.check('16px "Lilita One"'))).toBe(true);
  expect(game.errors).toEqual([]);
});

describe.each([
  ['refused', refuse],
  ['answered with a web page', sendWebPage],
  ['never answered', staySilent],
])('when requests are %s', (_name, answer) => {
  it('starts without all that only adorns the game', async () => {
    game = await PlayedGame.openBuilt('/?playReport', (page) => spoil(page, ADORNMENTS, answer));
    await waitForField();
    expect(game.errors).toEqual([]);
  });

  it.each([SCRIPT, LEVELS])('says that it cannot start without %s, and offers another try', async (file) => {
    game = await PlayedGame.openBuilt('/?playReport', async (page) => {
      // The clock is replaced before the page loads, so that the game's own waiting times can be
      // leapt over instead of sat through.
      await page.clock.install();
      await spoil(page, [file], answer);
    });
    const { page } = game;
    await page.locator('#first-screen').waitFor({ state: 'attached' });
    // Only silence has to be waited out, as the other two answers fail by themselves. The first
    // screen must be there before the leap.
    if (answer === staySilent) await page.clock.fastForward(LEAP_MS);
    await page.getByRole('button', { name: 'Try again' }).waitFor();
    // Another leap once the button is there: no late timer may change the message or add a second
    // one. The pattern below covers the whole text, so an extra line would fail it.
    await page.clock.fastForward(LEAP_MS);
    expect(await page.innerText('#app')).toMatch(
      /^(Burrowlark failed to start|Loading takes longer than usual)\.\s+Try again$/,
    );
  });
});

it("does not mind that scripts fail which are not the game's, or come when it stands", async () => {
  // This function runs inside the page and can use nothing from the test around it. Its promise
  // resolves when the script fails, so awaiting it means that the failure has already happened.
  const addScript = (src: string) => {
    const script = document.createElement('script');
    const isLost = new Promise((resolve) => script.addEventListener('error', resolve));
    document.documentElement.append(Object.assign(script, { src }));
    return isLost;
  };
  let visits = 0;
  game = await PlayedGame.openBuilt('/?playReport', async (page) => {
    // Counts page loads, so a reload set off by the foreign script would make it 2.
    page.on('domcontentloaded', () => visits++);
    await page.route('http://extension.test/*', refuse);
    await page.route('**/late.js', refuse);
    // The level is held back until the foreign script has failed, which puts that failure in the
    // middle of loading.
    await page.route(LEVELS, async (route) => {
      await page.evaluate(addScript, 'http://extension.test/blocker.js');
      await route.continue();
    });
  });
  await waitForField();
  // From here on the game stands, so the next failure comes after the start.
  await game.page.locator('#first-screen').waitFor({ state: 'detached' });
  await game.page.evaluate(addScript, '/late.js');
  // Nothing is expected to happen, so there is no event to wait for. This gives a wrong reload or
  // button time to appear.
  await game.page.waitForTimeout(300);
  expect([visits, await game.page.getByRole('button').isVisible()]).toEqual([1, false]);
});

it('says that it cannot start in a browser that does not understand its script', async () => {
  // The file arrives whole and with the right type but cannot be parsed, so the failure lies in
  // the script and not in the line.
  const sendRiddle: Answer = (route) => route.fulfill({ contentType: 'text/javascript', body: 'const x = ;' });
  game = await PlayedGame.openBuilt('/?playReport', (page) => spoil(page, [SCRIPT], sendRiddle));
  await game.page.getByText('Burrowlark failed to start.').waitFor();
});

it('says that it cannot start in a phone app that was built without its addresses', async () => {
  const putIntoPhone = () => void Object.assign(window, { Capacitor: { getPlatform: () => 'android' } });
  game = await PlayedGame.openBuilt('/?playReport', async (page) => {
    // An init script runs before the page's own scripts, so the game finds the phone's object from
    // its first line on.
    await page.addInitScript(putIntoPhone);
  });
  await game.page.getByText('Burrowlark failed to start.').waitFor();
  expect(game.errors.join()).toContain('GLENVARROW_APP_API_URL is required for native mobile builds.');
});

it('opens the game for a player whose link names a level that does not exist', async () => {
  game = await PlayedGame.openBuilt('/?playReport&editorPlayLevelId=level-9999');
  await game.page.getByText('This level does not exist.').waitFor();
  await game.page.getByRole('button', { name: 'Open the game' }).click();
  await waitForField();
});

it('starts when the player tries again on a better line', async () => {
  game = await PlayedGame.openBuilt('/?playReport', (page) => spoil(page, [SCRIPT], refuse));
  const button = game.page.getByRole('button', { name: 'Try again' });
  await button.waitFor();
  // The line gets better before the click. The other way round, the new try could still be
  // refused.
  await game.page.unrouteAll();
  await button.click();
  await waitForField();
});

const putSave = (page: Page, change: Partial<SaveData> = {}) => {
  // The change is spread last, so it wins over the defaults: currentLevelUnlocked is 2 unless a
  // test says otherwise.
  const save = JSON.stringify({ hasCompletedFTUE: true, progressionVersion: 2, currentLevelUnlocked: 2, ...change });
  // Runs at every load of the page, so a reload starts from this same save again. Key and text are
  // handed over as an argument because the function cannot see the test's variables.
  return page.addInitScript(([key, text]) => localStorage.setItem(key, text), [SAVE_STORAGE_KEY, save] as const);
};

it('brings the player back home, with all their energy, when half a file makes a run impossible', async () => {
  // Fetches the real file and sends only its first half, so the request succeeds and the fault
  // shows only when the file is used. An odd length is rounded down: of 7 bytes, 3 are sent.
  const sendHalf: Answer = async (route) => {
    const file = await (await route.fetch()).body();
    await route.fulfill({ body: file.subarray(0, file.length / 2) });
  };
  game = await PlayedGame.openBuilt('/?playReport', async (page) => {
    await spoil(page, ['**/tree-crop.skel'], sendHalf);
    const shownBoosters = { hasClaimedTutorialCompasses: true, hasClaimedTutorialFreeze: true };
    await putSave(page, { currentLevelUnlocked: 4, ...shownBoosters });
  });
  const { page } = game;
  await game.tap('main-menu-start-button');
  await page.waitForFunction(
    (words) => window.burrowlark?.find(words),
    'The field did not open.\nTry again, or reload the game.',
  );
  expect(await page.evaluate(() => window.burrowlark?.run)).toBeNull();
  // The energy must be full again although the run had been started.
  expect((await game.find('energy'))?.text).toBe('5/5');
  // The button may take a moment to accept taps again, so it is asked repeatedly.
  await expect.poll(async () => (await game.find('main-menu-start-button'))?.takesTaps).toBe(true);
  // The list must match in length too, so exactly one error is allowed.
  expect(game.errors).toMatchObject([expect.stringContaining('could not be built')]);
});

it('loads itself anew when a release has replaced its levels', async () => {
  game = await PlayedGame.openBuilt('/?playReport', async (page) => {
    // The server answers that the level is gone, unlike the refused requests of the next test,
    // after which the player stays at home.
    await page.route(LEVELS, (route) => route.fulfill({ status: 404 }));
    await putSave(page);
  });
  const { page } = game;
  await game.waitFor('the home screen', () => game.find('main-menu-start-button'));
  // Set only once the home screen is up: the page already runs the old script, while a fresh copy
  // of the start page now names another one.
  await page.route('**/', async (route) => {
    const answer = await route.fetch();
    await route.fulfill({ body: (await answer.text()).replace(/index-[^"]+/, 'index-new.js') });
  });
  // The wait begins before the tap, as a reload that came quickly would otherwise be missed.
  const isReloaded = page.waitForRequest((request) => request.isNavigationRequest());
  await game.tap('main-menu-start-button');
  await isReloaded;
});

it('leaves the player at home, with all their energy, while a level cannot be had', async () => {
  game = await PlayedGame.openBuilt('/?playReport', async (page) => {
    await spoil(page, [LEVELS], refuse);
    await putSave(page);
  });
  await game.tap('main-menu-start-button');
  await game.waitFor('the message', () => game.find('The field did not load. Try again.'));
  expect((await game.find('energy'))?.text).toBe('5/5');
  // With the routes gone, a second tap must be enough, without a reload. The save has level 2
  // unlocked, so that is the field to expect.
  await game.page.unrouteAll();
  await game.tap('main-menu-start-button');
  await game.waitFor('the field', ({ run }) => run?.levelId === 'level-2');
});
