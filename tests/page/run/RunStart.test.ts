import { expect, it, vi } from 'vitest';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { SteppedGame } from './SteppedGame.ts';

it('compiles no shader and uploads no picture in the first frame of a run', async () => {
  const stepped = await SteppedGame.start();
  const { game } = stepped;
  game.saveData = {
    ...createDefaultSaveData(),
    hasCompletedFTUE: true,
    currentLevelUnlocked: 3,
    hasClaimedTutorialCompasses: true,
  };
  await game.levels.read('level-3');
  game.home.showBaseScreen();
  stepped.pass(1);
  stepped.tap('main-menu-start-button');

  const compile = vi.spyOn(WebGL2RenderingContext.prototype, 'linkProgram');
  const upload = vi.spyOn(WebGL2RenderingContext.prototype, 'texImage2D');
  stepped.pass(1.2);
  // This also draws the frame.
  expect(stepped.whatIsOver('pause-button')).toBeTruthy();
  const pictures = upload.mock.calls.map((given: readonly unknown[]) => given.at(-1)).filter(isPicture);
  expect([compile.mock.calls.length, pictures.length]).toEqual([0, 0]);
});

const isPicture = (pixels: unknown): boolean => pixels instanceof ImageBitmap;
