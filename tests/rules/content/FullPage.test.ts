import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { layPages } from '../../../content/art/Page.ts';
import { GAME_ATLAS_URL } from '../../../src/game/engine/pictures/PicturePaths.ts';
import type { PictureAtlasIndex } from '../../../src/game/engine/pictures/PictureSheets.ts';

const painting = (width: number, height: number) => ({ width, height, rgba: Buffer.alloc(width * height * 4) });

it('gives a painting a further page when its sheet is full, and refuses only one that no page has room for', () => {
  const pictures = new Map([
    ['dawn', painting(1200, 1100)],
    ['dusk', painting(1200, 1100)],
  ]);
  expect(layPages('scenes', pictures).map(({ name, places }) => [name, ...places.keys()])).toEqual([
    ['scenes', 'dawn'],
    ['scenes-2', 'dusk'],
  ]);
  pictures.set('noon', painting(10, 2100));
  expect(() => layPages('scenes', pictures)).toThrow('"noon" takes 10 x 2100 pixels');
});

it('keeps the plants on the ground together, because one mesh draws them all', () => {
  const atlas: PictureAtlasIndex = JSON.parse(readFileSync(`public${GAME_ATLAS_URL}`, 'utf8'));
  const hasPlants = (page: string) => Object.keys(atlas[page]?.frames ?? {}).some((path) => /ground.cover/.test(path));
  expect(Object.keys(atlas).filter(hasPlants)).toHaveLength(1);
});
