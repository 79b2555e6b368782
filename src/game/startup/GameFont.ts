import { fetchFile } from '../core/FetchFile.ts';
import { GAME_FONT_FAMILY, GAME_FONT_NAME, GAME_FONT_URL } from '../core/GameConstants.ts';
import { loadOnce } from '../core/LoadOnce.ts';

/** Texts drawn before the font is there would keep the system's letters. */
export const loadGameFont = loadOnce(async () => {
  try {
    const file = await fetchFile(GAME_FONT_URL);
    // Its one weight stands for all, else browsers would smear it to make it bold.
    const face = new FontFace(GAME_FONT_NAME, await file.arrayBuffer(), { weight: '100 900' });
    document.fonts.add(await face.load());
    await document.fonts.load(`16px ${GAME_FONT_FAMILY}`);
    await document.fonts.ready;
  } catch (error) {
    console.warn('Game font failed to load. Falling back to system fonts.', error);
  }
});
