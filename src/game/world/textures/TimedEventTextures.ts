import type { Texture } from 'pixi.js';
import { Preloaded } from '../Preloaded.ts';
import { loadTextureFile, loadTextures } from './TextureTables.ts';

const TIMED_EVENT_TEXTURE_PATHS = {
  treasureHuntGnomeItem: '/assets/timed-events/gnome-item.png',
  treasureHuntGnomeDecor: '/assets/timed-events/gnome-decor.png',
};

const timedEventTextures = new Preloaded(() =>
  loadTextures(TIMED_EVENT_TEXTURE_PATHS, (path, key) =>
    loadTextureFile(path, `timed-event:${key}`, `Timed event asset "${key}"`),
  ),
);

export const loadTimedEventAssets = timedEventTextures.load;

export function getTreasureHuntGnomeItemTexture(): Texture {
  return requireTextures().treasureHuntGnomeItem;
}

export function getTreasureHuntGnomeDecorTexture(): Texture {
  return requireTextures().treasureHuntGnomeDecor;
}

function requireTextures() {
  return timedEventTextures.require('Timed event assets were requested before loading.');
}
