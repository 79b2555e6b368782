/*
 * Checks that `loadFile` survives one failed request but reports a lasting failure with the path.
 */
import { expect, it, vi } from 'vitest';
import { loadFile } from '../../../src/game/engine/pictures/AssetFiles.ts';

it('asks again for a file that got lost on its way, and names one that stays missing', async () => {
  // Only the first request fails; the second reaches the real `fetch`.
  const request = vi.spyOn(window, 'fetch').mockRejectedValueOnce(new Error('lost'));
  expect(await loadFile('/assets/layouts.json')).toHaveProperty('pause-dialog');
  expect(request).toHaveBeenCalledTimes(2);
  await expect(loadFile('/assets/nobody.json')).rejects.toThrow('/assets/nobody.json');
});
