import { fetchFile } from '../core/FetchFile.ts';
import { GAME_FONT_FAMILY, GAME_FONT_NAME, GAME_FONT_URL } from '../core/GameConstants.ts';
import { loadOnce } from '../core/LoadOnce.ts';

/** Must load before any text is drawn, because texts keep the font they were drawn with. */
export const loadGameFont = loadOnce(async () => {
  try {
    const file = await fetchFile(GAME_FONT_URL);
    // The font's single weight is registered for all weights; otherwise browsers would fake a bold one.
    const face = new FontFace(GAME_FONT_NAME, await file.arrayBuffer(), { weight: '100 900' });
    document.fonts.add(await face.load());
    await document.fonts.load(`16px ${GAME_FONT_FAMILY}`);
    await document.fonts.ready;
  } catch (error) {
    console.warn('Game font failed to load. Falling back to system fonts.', error);
  }
});
