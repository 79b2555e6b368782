import { BitmapText, TextStyle } from 'pixi.js';
import { GAME_FONT_FAMILY } from '../../core/GameConstants.ts';

/** Cached styles by look. The renderer caches glyphs per style object, so equal looks must share one. */
const styles = new Map<string, TextStyle>();

/**
 * Creates a centred label for texts that change often. It uses cached glyphs, so a new text needs no new texture. Its
 * tint sets the colour.
 */
export function createWorldLabel(size: number, outline: { color: number; width: number }): BitmapText {
  const look = [size, outline.color, outline.width].join();
  const style = styles.get(look) ?? createStyle(size, outline);
  styles.set(look, style);
  return new BitmapText({ anchor: 0.5, style });
}

function createStyle(size: number, outline: { color: number; width: number }): TextStyle {
  return new TextStyle({
    fontFamily: GAME_FONT_FAMILY,
    fontSize: size,
    fontWeight: '900',
    fill: 0xffffff,
    stroke: { ...outline, join: 'round' },
  });
}
