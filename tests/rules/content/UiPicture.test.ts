import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, relative } from 'node:path';
import { afterAll, expect, it } from 'vitest';
import { writePng } from '../../../content/art/Raster.ts';
import { uiPicture } from '../../../content/layouts/UiPicture.ts';
import { EXPORT_FOLDER } from '../../../content/pictures/ExportedPictures.ts';

const folder = mkdtempSync(join(tmpdir(), 'pictures-'));
afterAll(() => rmSync(folder, { recursive: true }));

it('draws a picture from the PNG at its path, at its own size, and refuses a PNG that is cut off', async () => {
  const png = await writePng({ rgba: Buffer.alloc(4 * 2 * 4, 255), width: 4, height: 2 });
  const pathOf = (name: string) => relative(join(EXPORT_FOLDER, 'assets/ui'), join(folder, name));
  writeFileSync(join(folder, 'panel.png'), png);
  writeFileSync(join(folder, 'cut.png'), png.subarray(0, -20));

  const panel = uiPicture(pathOf('panel'), [40, 60], () => 'own');
  expect([panel.width, panel.height, await panel.draw(40, 60)]).toEqual([
    40,
    60,
    expect.stringMatching('scale.10 30.'),
  ]);
  expect(uiPicture(pathOf('lamp'), [40, 60], () => 'own').draw(40, 60)).toBe('own');
  expect(() => uiPicture(pathOf('cut'), [40, 60], () => 'own')).toThrow('cut.png is cut off');
});
