import type { TextStyleFontStyle, TextStyleFontWeight, TextStyleOptions } from 'pixi.js';
import { Text } from 'pixi.js';
import { colorToNumber } from '../../core/Colors.ts';
import type { LayoutNode, LayoutTextStyle } from './LayoutExport.ts';

const FALLBACK_FONTS = ['Arial', 'Helvetica', 'sans-serif'];
const DEFAULT_FONT_SIZE = 24;

/** The design tool's names, without case, blanks, "_" and "-". Any other name goes to the renderer as it is. */
const FONT_WEIGHTS: Readonly<Record<string, string>> = {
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

/** Says for each auto-resize mode whether the text wraps by itself. */
const WRAPS_BY_MODE: Readonly<Record<string, boolean>> = {
  none: true,
  height: true,
  truncate: true,
  widthAndHeight: false,
};

const HORIZONTAL_SHARES: Readonly<Record<string, number>> = { left: 0, justify: 0, center: 0.5, right: 1 };
const VERTICAL_SHARES: Readonly<Record<string, number>> = { top: 0, center: 0.5, bottom: 1 };

export function createLayoutTextNode(node: LayoutNode, debug = false): Text {
  const { name, text = '', style = {}, scaleX = 1, scaleY = 1 } = node;
  if (!text) console.warn(`[UIFactory] Text node "${name}" has empty text.`);
  if (node.width <= 0 || node.height <= 0) {
    console.warn(`[UIFactory] Text node "${name}" has zero width or height (${node.width}x${node.height}).`);
  }
  if (scaleX !== scaleY) {
    console.warn(`[UIFactory] Text node "${name}" has non-uniform scale (${scaleX}, ${scaleY}).`);
  }
  checkFontAvailable(style.fontFamily, name);

  const wrapWidth = usesWrappedText(node) ? (style.wordWrapWidth ?? node.width) : 0;
  const created = createText(name, text, buildTextStyle(style));
  if (wrapWidth > 0) {
    created.style.wordWrap = true;
    created.style.wordWrapWidth = wrapWidth;
  }
  if (debug) {
    const { fontFamily, fontSize, fill } = created.style;
    const look = `fontFamily="${fontFamily}" fontSize=${fontSize} fill=${fill}`;
    console.info(`[UIFactory][text] node="${name}" text="${text}" ${look}`);
  }
  return created;
}

/** Exports are drawn at about a third of their size, so one pixel a unit is already finer than the screen. */
const LAYOUT_TEXT_RESOLUTION = 1;

function createText(name: string, text: string, style: TextStyleOptions): Text {
  try {
    return new Text({ text, style, resolution: LAYOUT_TEXT_RESOLUTION });
  } catch (error) {
    console.warn(`[UIFactory] Text creation failed for "${name}": ${messageOf(error)}`);
    return new Text({ text, style: { fill: 0xffffff, fontFamily: 'Arial', fontSize: DEFAULT_FONT_SIZE } });
  }
}

function buildTextStyle(style: LayoutTextStyle): TextStyleOptions {
  const fill = style.fill ?? (style.color || '#ffffff');
  const options: TextStyleOptions = {
    fontFamily: buildFontFamilyList(style.fontFamily),
    fontSize: style.fontSize ?? DEFAULT_FONT_SIZE,
    align: (style.align ?? 'left') as TextStyleOptions['align'],
    fill: colorToNumber(fill),
  };
  const fontWeight = normalizeFontWeight(style.fontWeight);
  if (fontWeight) options.fontWeight = fontWeight as TextStyleFontWeight;
  if (style.fontStyle) options.fontStyle = style.fontStyle as TextStyleFontStyle;
  if (style.lineHeight !== undefined) options.lineHeight = style.lineHeight;
  if (style.letterSpacing !== undefined) options.letterSpacing = style.letterSpacing;
  if (style.stroke !== undefined) {
    options.stroke = { color: colorToNumber(style.stroke), width: style.strokeWidth ?? 1, join: 'round' };
  }
  return options;
}

/** Texts wrap when their auto-resize mode, a flag or a wrap width says so. */
function usesWrappedText({ name, style = {} }: LayoutNode): boolean {
  const { autoResize, wordWrap, wordWrapWidth, wrap } = style;
  const byMode = autoResize ? WRAPS_BY_MODE[autoResize] : false;
  if (byMode === undefined) throw new Error(`Unsupported text auto-resize mode "${autoResize}" on "${name}".`);
  return byMode || wordWrap === true || wordWrapWidth !== undefined || wrap === true;
}

/** Exported boxes say where in them a wrapped text stands. To be called once the text has its place and scale. */
export function alignWrappedTextInBox(node: LayoutNode, text: Text): void {
  if (!usesWrappedText(node)) return;
  const { name, style = {}, scaleX = 1, scaleY = 1 } = node;
  const across = HORIZONTAL_SHARES[style.align ?? 'left'];
  const down = VERTICAL_SHARES[style.verticalAlign || 'top'];
  if (across === undefined) throw new Error(`Unsupported text horizontal align "${style.align}" on "${name}".`);
  if (down === undefined) throw new Error(`Unsupported text vertical align "${style.verticalAlign}" on "${name}".`);
  text.x += Math.max(0, node.width * scaleX - text.width) * across;
  text.y += Math.max(0, node.height * scaleY - text.height) * down;
}

function buildFontFamilyList(family: string | readonly string[] = ''): string | string[] {
  const names = (typeof family === 'string' ? family.split(',') : family).map(unquoteFont).filter(Boolean);
  if (names.length === 0) return FALLBACK_FONTS.join(', ');
  const known = new Set(names.map((name) => name.toLowerCase()));
  return [...names, ...FALLBACK_FONTS.filter((fallback) => !known.has(fallback.toLowerCase()))];
}

function normalizeFontWeight(weight: string | number | undefined): string | undefined {
  const name = String(weight ?? '').trim();
  return FONT_WEIGHTS[name.toLowerCase().replace(/[\s_-]/g, '')] ?? (name || undefined);
}

function unquoteFont(name: string): string {
  return name.trim().replace(/^(['"])(.*)\1$/, '$2');
}

/** A missing font only shows as a slightly wrong picture: better to say so. */
function checkFontAvailable(family: string | readonly string[] | undefined, nodeName: string): void {
  const first = typeof family === 'string' ? family.split(',')[0] : family?.[0];
  const font = unquoteFont(first ?? '');
  if (!font) return;
  try {
    if (document.fonts.check(`12px "${font}"`)) return;
    console.warn(`[UIFactory] Font "${font}" is not available for text node "${nodeName}"; using fallback font.`);
  } catch (error) {
    console.warn(`[UIFactory] Could not check font "${font}" for "${nodeName}": ${messageOf(error)}`);
  }
}

function messageOf(error: unknown): string {
  return error instanceof Error ? error.message : String(error);
}
