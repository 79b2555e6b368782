import { mkdir, writeFile } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { SFX_FILES, sfxIdFromUrl } from '../../src/game/engine/SfxCatalog.ts';
import type { ContentBuilder } from '../build.ts';
import { renderSound } from './Recipes.ts';
import { encodeWav } from './Wav.ts';

export const build: ContentBuilder = async (report) => {
  for (const url of SFX_FILES) {
    const file = join('public', url);
    await mkdir(dirname(file), { recursive: true });
    try {
      await writeFile(file, encodeWav(renderSound(sfxIdFromUrl(url), basename(url, '.wav'))));
    } catch (error) {
      throw new Error(`${file} could not be made.`, { cause: error });
    }
  }
  report(`${SFX_FILES.length} files`);
};
