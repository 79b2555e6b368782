/*
 * Builds renderer texts from layout nodes. `createLayoutTextNode` warns of doubtful input,
 * converts the style, creates the text and then turns on wrapping. Once the text has its position
 * and scale, `alignWrappedTextInBox` shifts it within its box. Empty texts and absent fonts only
 * cause warnings, but an unknown auto-resize mode or alignment of a wrapped text throws.
 */
import type { TextStyleFontStyle, TextStyleFontWeight, TextStyleOptions } from 'pixi.js';
import { Text } from 'pixi.js';
import { colorToNumber } from '../../core/Colors.ts';
import { errorMessage } from '../../core/ErrorMessages.ts';
import type { LayoutNode, LayoutTextStyle } from './LayoutExport.ts';
import { findLineShare, usesWrappedText } from './LayoutRules.ts';

/** Texture pixels per layout unit. Layouts are shown at about a third of their size, so 1 is finer than the screen. */
const TEXT_RESOLUTION = 1;
const DEFAULT_FONT_SIZE = 24;
const FALLBACK_FONTS = ['Arial', 'Helvetica', 'sans-serif'];

/** Font weights by the design tool's names, without capitals, blanks, "_" and "-". */
const FONT_WEIGHTS: Readonly<Partial<Record<string, string>>> = {
  thin: '100',
  extralight: '200',
  ultralight: '200',
  light: '300',
  regular: 'normal',
  normal: 'normal',
  medium: '500',
  semibold: '600',
  demibold: '600',
  bold: 'bold',
  extrabold: '800',
  ultrabold: '800',
  black: '900',
  heavy: '900',
};

/** Fonts that have arrived. They stay, so the page is asked only once about each. */
const availableFonts = new Set<string>();

export function createLayoutTextNode(node: LayoutNode, debug = false): Text {
  const { name = '', text = '', style = {}, width, height, scaleX = 1, scaleY = 1 } = node;
  if (!text) console.warn(`[UIFactory] Text node "${name}" has empty text.`);
  if (width <= 0 || height <= 0) {
    console.warn(`[UIFactory] Text node "${name}" has zero width or height (${width}x${height}).`);
  }
  if (scaleX !== scaleY) {
    console.warn(`[UIFactory] Text node "${name}" has non-uniform scale (${scaleX}, ${scaleY}).`);
  }
  checkFontAvailable(style.fontFamily, name);

  const created = createText(name, text, buildTextStyle(style));
  // A wrap width in the style wins over the width of the box. With mode "height", width 300 and no
  // wrap width, lines break at 300. A result of 0 or less leaves the text unwrapped.
  const wrapWidth = usesWrappedText(node) ? (style.wordWrapWidth ?? width) : 0;
  // Set on the finished text rather than in the options, so that the plain text `createText` falls
  // back to is wrapped as well.
  if (wrapWidth > 0) Object.assign(created.style, { wordWrap: true, wordWrapWidth: wrapWidth });
  if (debug) {
    // Read back from the text, so the log shows the style in use, even after a fallback.
    const { fontFamily, fontSize, fill } = created.style;
    const look = `fontFamily="${fontFamily}" fontSize=${fontSize} fill=${fill}`;
    console.info(`[UIFactory][text] node="${name}" text="${text}" ${look}`);
  }
  return created;
}

/** Moves a wrapped text to its place in its box. It must have its scale already. */
export function alignWrappedTextInBox(node: LayoutNode, text: Text): void {
  // The shift is added to the present position, so this may run only once for each placement.
  if (!usesWrappedText(node)) return;
  const { width, height, scaleX = 1, scaleY = 1 } = node;
  const share = findLineShare(node);
  // The text's width includes its scale, so the box is scaled too. A box of 300 at scale 0.5 is
  // 150 wide; a centred text of 100 moves by (150 - 100) * 0.5 = 25. A text larger than its box
  // gets no shift and starts at the box's edge.
  text.x += Math.max(0, width * scaleX - text.width) * share.x;
  text.y += Math.max(0, height * scaleY - text.height) * share.y;
}

function createText(name: string, text: string, style: TextStyleOptions): Text {
  try {
    return new Text({ text, style, resolution: TEXT_RESOLUTION });
  } catch (error) {
    // A style that the renderer refuses costs the text its look, but not the whole layout.
    console.warn(`[UIFactory] Text creation failed for "${name}": ${errorMessage(error)}`);
    return new Text({ text, style: { fill: 0xffffff, fontFamily: 'Arial', fontSize: DEFAULT_FONT_SIZE } });
  }
}

function buildTextStyle(style: LayoutTextStyle): TextStyleOptions {
  const { fontSize = DEFAULT_FONT_SIZE, fontStyle, lineHeight, letterSpacing, align = 'left', stroke } = style;
  const fontWeight = normalizeFontWeight(style.fontWeight);
  // Optional settings are left out when the layout lacks them, so the renderer's defaults apply. A
  // `fill` of 0 is kept as black, because only null or undefined passes on to `color`.
  return {
    fontFamily: buildFontFamilyList(style.fontFamily),
    fontSize,
    align: align as TextStyleOptions['align'],
    fill: colorToNumber(style.fill ?? (style.color || '#ffffff')),
    ...(fontWeight && { fontWeight: fontWeight as TextStyleFontWeight }),
    ...(fontStyle && { fontStyle: fontStyle as TextStyleFontStyle }),
    ...(lineHeight !== undefined && { lineHeight }),
    ...(letterSpacing !== undefined && { letterSpacing }),
    ...(stroke !== undefined && {
      stroke: { color: colorToNumber(stroke), width: style.strokeWidth ?? 1, join: 'round' },
    }),
  };
}

/**
 * Puts the fallbacks behind the wanted fonts without repeating any, ignoring case: "'Title',
 * arial" gives Title, arial, Helvetica, sans-serif. Empty names, as from a stray comma, are
 * dropped. If none remain, the fallbacks come back as one string.
 */
export function buildFontFamilyList(family: string | readonly string[] = ''): string | string[] {
  const names = (typeof family === 'string' ? family.split(',') : family).map(unquoteFont).filter(Boolean);
  if (names.length === 0) return FALLBACK_FONTS.join(', ');
  const known = new Set(names.map((name) => name.toLowerCase()));
  return [...names, ...FALLBACK_FONTS.filter((fallback) => !known.has(fallback.toLowerCase()))];
}

/** A weight that is not in the table goes to the renderer as it is. */
export function normalizeFontWeight(weight: string | number = ''): string {
  // "Semi Bold" is looked up as "semibold" and gives "600", while 700 is not in the table and
  // stays "700". A missing weight gives an empty string, which `buildTextStyle` leaves out.
  const name = String(weight).trim();
  return FONT_WEIGHTS[name.toLowerCase().replace(/[\s_-]/g, '')] ?? name;
}

function unquoteFont(name: string): string {
  // Quotes go only if the same kind stands at both ends.
  return name.trim().replace(/^(['"])(.*)\1$/, '$2');
}

export function checkFontAvailable(family: string | readonly string[] = '', nodeName: string): void {
  // Only the first font of a list is checked, since the others are already substitutes.
  const [first = ''] = typeof family === 'string' ? family.split(',') : family;
  const font = unquoteFont(first);
  // Only fonts that were found are remembered. One that is still loading is asked about again with
  // the next text.
  if (!font || availableFonts.has(font)) return;
  // The check throws if the name does not make a valid font description; that must not stop the
  // text from being built.
  try {
    if (document.fonts.check(`12px "${font}"`)) availableFonts.add(font);
    else console.warn(`[UIFactory] Font "${font}" is not available for text node "${nodeName}"; using fallback font.`);
  } catch (error) {
    console.warn(`[UIFactory] Could not check font "${font}" for "${nodeName}": ${errorMessage(error)}`);
  }
}
