import sharp from 'sharp';
import { afterEach, expect, it } from 'vitest';
import { PlayedGame } from './PlayedGame.ts';

let game: PlayedGame;
afterEach(() => game?.close());

it('fits into the window of a web view, turned too, and is not squeezed by a keyboard', async () => {
  game = await PlayedGame.open('/', () => {
    // Web views report a screen that is higher than the space they leave to the app.
    Object.defineProperty(screen, 'height', { value: 915 });
    // The page must have its full height before the first of the game's scripts runs.
    const check = () => (document.body.dataset.firstHeight = String(document.getElementById('app')?.clientHeight));
    addEventListener('readystatechange', check, { once: true, capture: true });
  });
  const { page } = game;
  expect(await page.evaluate(() => document.body.dataset.firstHeight)).toBe('844');
  await game.waitFor('the first hint', () => page.locator('.virtual-joystick.is-tutorial-preview').isVisible());

  for (const [width, height] of [
    [412, 732],
    [732, 412],
    [360, 640],
  ] as const) {
    await page.setViewportSize({ width, height });
    await expect.poll(measure).toEqual({ page: height, canvas: [0, height], isHintInSight: true });
  }
  await page.evaluate(() => document.body.appendChild(document.createElement('input')).focus());
  await page.setViewportSize({ width: 360, height: 340 });
  await expect.poll(measure).toMatchObject({ page: 640, canvas: [0, 640] });
  expect(game.errors).toEqual([]);
});

it('goes on beside its picture in the colours of the edges, whatever it shows', async () => {
  game = await PlayedGame.openAtLevel(2);
  for (const tab of ['Home', 'Shop']) {
    await game.page.setViewportSize({ width: 390, height: 844 });
    await game.tapWords(tab);
    await game.page.setViewportSize({ width: 412, height: 915 });
    await game.waitFor(`the colours of "${tab}"`, async () => {
      const [page, pictureTop, pictureBottom, pageBottom] = await readColors([4, 16, 915 - 16, 915 - 4]);
      return isAlike(page, pictureTop) && isAlike(pictureBottom, pageBottom);
    });
  }
});

it('stands still while the phone has taken its graphics away, and then looks as before', async () => {
  game = await PlayedGame.open('/?editorPlayLevelId=level-12');
  const { page } = game;
  const graphics = await page.evaluateHandle(() =>
    document.querySelector('canvas')?.getContext('webgl2')?.getExtension('WEBGL_lose_context'),
  );
  const lose = () => graphics.evaluate((context) => context?.loseContext());
  const restore = () => graphics.evaluate((context) => context?.restoreContext());
  const readClock = async () => (await game.read()).run?.secondsRemaining;

  await game.waitFor('the run', ({ run }) => run?.phase === 'playing');
  await lose();
  const seconds = await readClock();
  const button = page.getByRole('button', { name: 'Try again' });
  await button.waitFor();
  await game.pass(0.5);
  expect(await readClock()).toBe(seconds);
  await restore();
  await game.waitFor('the clock', async () => (await readClock()) !== seconds);
  expect(await button.isVisible()).toBe(false);

  // This screen fills more of the renderer's texture slots than any other.
  await game.tap('pause-button');
  await game.tap('quit-button');
  await game.waitFor('the question', () => game.find('Quit Run?'));
  const before = await takeStill();
  await lose();
  await restore();
  await game.waitFor('the same picture', async () => (await takePicture()) === before);
  expect(game.errors).toEqual([]);
});

it('lets go of a button when the phone takes the touch away', async () => {
  game = await PlayedGame.open('/?editorPlayLevelId=level-12');
  const { page } = game;
  await game.tap('pause-button');
  const { x, y } = await game.waitForButton('quit-button');
  const before = await takeStill();
  const browser = await page.context().newCDPSession(page);
  await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] });
  await game.waitFor('the pressed button', async () => (await takePicture()) !== before);
  await browser.send('Input.dispatchTouchEvent', { type: 'touchCancel', touchPoints: [] });
  await game.waitFor('the button as it was', async () => (await takePicture()) === before);
  expect(game.errors).toEqual([]);
});

/** Returns the height of the page, and the distances of the canvas edges from the top of the window. */
const measure = () =>
  game.page.evaluate(() => {
    const boxOf = (selector: string) => document.querySelector(selector)?.getBoundingClientRect() ?? new DOMRect();
    const canvas = boxOf('canvas');
    const hint = boxOf('.virtual-joystick');
    return {
      page: boxOf('#app').height,
      canvas: [canvas.top, canvas.bottom],
      isHintInSight:
        hint.left > 0 && hint.right < innerWidth && hint.top > 0 && hint.top + hint.height / 2 < innerHeight,
    };
  });

/** Returns the median colour of each row of the screen. `rows` are in CSS pixels. */
async function readColors(rows: readonly number[]): Promise<number[][]> {
  const { height = 0 } = game.page.viewportSize() ?? {};
  const { data, info } = await sharp(await game.page.screenshot())
    .raw()
    .toBuffer({ resolveWithObject: true });
  const rowLength = info.width * info.channels;
  return rows.map((y) => {
    const start = Math.floor((y / height) * info.height) * rowLength;
    const row = data.subarray(start, start + rowLength);
    return [0, 1, 2].map((channel) => {
      const values = row.filter((_, at) => at % info.channels === channel).sort();
      return values[values.length >> 1] ?? 0;
    });
  });
}

const isAlike = (a: readonly number[] = [], b: readonly number[] = []): boolean =>
  a.every((value, channel) => Math.abs(value - (b[channel] ?? 0)) < 8);

const takePicture = async (): Promise<string> => (await game.page.screenshot()).toString('base64');

/** Waits until nothing moves any more and returns that screenshot. */
async function takeStill(): Promise<string> {
  let last = '';
  return game.waitFor('a still picture', async () => {
    const before = last;
    await game.pass(0.5);
    last = await takePicture();
    return last === before ? last : '';
  });
}
