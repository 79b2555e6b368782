import sharp from 'sharp';
import { expect, it } from 'vitest';
import { PlayedGame } from './PlayedGame.ts';

it('shows the field in the production build too', async () => {
  const game = await PlayedGame.openBuilt('/?playReport&editorPlayLevelId=level-3');
  try {
    await game.waitFor('the run', ({ run }) => run?.phase === 'playing');
    const { channels } = await sharp(await game.page.screenshot()).stats();
    const [red = 0, green = 0, blue = 0] = channels.map(({ mean }) => mean);
    // Meadow: far brighter than the empty canvas, and green before all.
    expect(green).toBeGreaterThan(100);
    expect(green).toBeGreaterThan(Math.max(red, blue));
    expect(game.errors).toEqual([]);
  } finally {
    await game.close();
  }
});
