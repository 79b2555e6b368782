import { basename } from 'node:path';
import { SFX_FILES, sfxIdFromUrl } from '../../src/game/engine/sound/SfxCatalog.ts';
import type { ContentBuilder } from '../build.ts';
import { writeOutput } from '../Output.ts';
import { renderSound } from './Recipes.ts';
import { encodeWav } from './Wav.ts';

export const build: ContentBuilder = async (report) => {
  for (const url of SFX_FILES) {
    try {
      writeOutput(`public${url}`, encodeWav(renderSound(sfxIdFromUrl(url), basename(url, '.wav'))));
    } catch (error) {
      throw new Error(`${url} could not be made.`, { cause: error });
    }
  }
  report(`${SFX_FILES.length} files`);
};
