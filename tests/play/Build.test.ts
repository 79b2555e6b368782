import { readdirSync, readFileSync } from 'node:fs';
import sharp from 'sharp';
import { expect, it } from 'vitest';
import { PlayedGame } from './PlayedGame.ts';

/** Removes what came to Safari after 15.4 or to Chrome after 98, as in the oldest supported browsers. */
function forgetNewFeatures(): void {
  const { prototype: array } = Array;
  const features: readonly (readonly [owner: object, names: readonly string[]])[] = [
    [array, ['toSorted', 'toSpliced', 'toReversed', 'with']],
    [Array, ['fromAsync']],
    [Object, ['groupBy']],
    [Promise, ['withResolvers', 'try']],
    [Object.getPrototypeOf(Object.getPrototypeOf(array.values())), ['map', 'filter', 'find', 'some', 'toArray']],
    [Set.prototype, ['union', 'difference', 'intersection', 'isSubsetOf']],
    [AbortSignal, ['any', 'timeout']],
    [AbortSignal.prototype, ['throwIfAborted']],
    [CanvasRenderingContext2D.prototype, ['roundRect', 'letterSpacing']],
    [URL, ['canParse']],
    [window, ['OffscreenCanvas', 'requestIdleCallback', 'scheduler']],
  ];
  for (const [owner, names] of features) for (const name of names) Reflect.deleteProperty(owner, name);
}

it('contains no store that only pretends to sell', () => {
  const folder = `${process.env.PLAYED_BUILD}/assets`;
  const scripts = readdirSync(folder).filter((name) => name.endsWith('.js'));
  expect(scripts).not.toEqual([]);
  expect(scripts.filter((name) => readFileSync(`${folder}/${name}`, 'utf8').includes('Pretending to'))).toEqual([]);
});

it('shows the field in the production build on old phones too, and asks early only for what it needs', async () => {
  const requested: string[] = [];
  const loaded: string[] = [];
  const webPages: string[] = [];
  const game = await PlayedGame.openBuilt('/?playReport&editorPlayLevelId=level-3', async (page) => {
    await page.addInitScript(forgetNewFeatures);
    page.on('request', (request) => requested.push(request.url()));
    page.on('response', (response) => {
      const isWebPage = response.headers()['content-type']?.startsWith('text/html');
      (isWebPage ? webPages : loaded).push(response.url());
    });
  });
  try {
    await game.waitFor('the run', ({ run }) => run?.phase === 'playing');
    const { channels } = await sharp(await game.page.screenshot()).stats();
    const [red = 0, green = 0, blue = 0] = channels.map(({ mean }) => mean);
    // The screen shows mostly meadow: far brighter than the empty canvas, and green.
    expect(green).toBeGreaterThan(100);
    expect(green).toBeGreaterThan(Math.max(red, blue));
    // The server sends the page itself in place of every missing file.
    expect(webPages).toEqual([game.page.url()]);
    // Without any settings, the game loads nothing that is for phones, sockets, sign-in or developers.
    const { origin } = new URL(game.page.url());
    expect(
      loaded.filter(
        (url) => (url.startsWith('http') && !url.startsWith(origin)) || /phone|sockets|firebase|developer/i.test(url),
      ),
    ).toEqual([]);
    const links = game.page.locator('link[rel$=preload]');
    const early = await links.evaluateAll((all: HTMLLinkElement[]) => all.map(({ href }) => href));
    expect(loaded.filter((url) => early.includes(url)).sort()).toEqual(early.sort());
    // On a slow line, small files that wait behind the pictures would count as unanswered.
    const beforePictures = requested.slice(
      0,
      requested.findIndex((url) => url.includes('/pictures/')),
    );
    for (const file of ['level-3', 'booster-shop', 'infinite-boosters']) expect(beforePictures.join()).toContain(file);
    // Without its sounds the game would run too, in silence.
    await expect.poll(() => loaded.join()).toContain('/sfx/');
    expect(game.errors).toEqual([]);
  } finally {
    await game.close();
  }
});

it('plays home, shop and a level by itself for a developer who asks what they cost', async () => {
  const lines: string[] = [];
  const scripts: string[] = [];
  const game = await PlayedGame.openBuilt('/?playReport&perf=auto', async (page) => {
    page.on('console', (message) => lines.push(message.text()));
    page.on('response', (response) => scripts.push(response.url()));
    await page.clock.install();
  });
  try {
    const table = await game.waitFor('the table', async () => {
      // Skips time, because the audit takes longer than a test may.
      await game.page.clock.fastForward(1000);
      return lines.find((line) => line.includes('frames a second'));
    });
    expect(table).toMatch(/main-menu +shop +gameplay\n/);
    expect(table).toMatch(/draw calls( +\d+\.\d){3}\n/);
    expect(scripts.filter((url) => /developer/i.test(url))).toHaveLength(1);
    expect((await game.read()).run?.levelId).toBe('level-2');
    expect(game.errors).toEqual([]);
  } finally {
    await game.close();
  }
});
