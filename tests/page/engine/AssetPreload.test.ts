/*
 * Checks how `preloadGameAssets` treats failing loaders in its two lists, optional ones first and
 * required ones second.
 */
import { expect, it, vi } from 'vitest';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';

/**
 * Returns a loader, not a promise, so nothing is rejected until the preload calls it.
 */
const fail = (reason: string) => () => Promise.reject(new Error(reason));

it('goes on without an optional asset, and names the required one that is missing', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const optional = [[fail('no skeleton'), 'Using placeholder player.']] as const;
  await preloadGameAssets(optional, []);
  expect(warn).toHaveBeenCalledExactlyOnceWith('Using placeholder player.', new Error('no skeleton'));
  await expect(preloadGameAssets(optional, [fail('main-menu.json (404)')])).rejects.toThrow('main-menu.json');
});
