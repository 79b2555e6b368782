import type { Point, Size } from '../../core/Geometry.ts';
import type { LayoutAsset, LayoutNode } from './LayoutExport.ts';

// What an export may ask for. The game forgives most faults; the content builder refuses them in the game's own layouts.

export const NODE_TYPES = ['container', 'dialog', 'button', 'raster', 'image', 'nineSlice', 'text', 'overlay'] as const;

/** Kinds of nodes that take the size of their box. The size of any other follows from its contents. */
const SIZED_TYPES: ReadonlySet<string> = new Set(['raster', 'image', 'nineSlice', 'overlay']);

export const hasOwnSize = ({ type }: LayoutNode): boolean => SIZED_TYPES.has(type);

const ASPECT_TOLERANCE = 0.01;

/** Whether the node's box would distort its picture. Without two real sizes, there is nothing to compare. */
export function isDistorted(box: Readonly<Size>, picture: Readonly<Size>): boolean {
  if (!(box.width > 0 && box.height > 0 && picture.width > 0 && picture.height > 0)) return false;
  return Math.abs(picture.width / picture.height - box.width / box.height) > ASPECT_TOLERANCE;
}

/** Whether a picture may be scaled to its box. Its pivot would be scaled too, and so would the nodes in it. */
export const isScaledSprite = ({ pivot, children = [] }: LayoutNode): boolean => !pivot && children.length === 0;

/** Whether a text with this auto-resize mode is wrapped to its box. */
const WRAPS_BY_MODE: Readonly<Partial<Record<string, boolean>>> = {
  none: true,
  height: true,
  truncate: true,
  widthAndHeight: false,
};

/** Share of the free space in the box that lies before the text. */
const HORIZONTAL_SHARES: Readonly<Partial<Record<string, number>>> = { left: 0, justify: 0, center: 0.5, right: 1 };
const VERTICAL_SHARES: Readonly<Partial<Record<string, number>>> = { top: 0, center: 0.5, bottom: 1 };

/** A text is wrapped if its auto-resize mode, a flag or a wrap width says so. */
export function usesWrappedText({ name, style = {} }: LayoutNode): boolean {
  const { autoResize, wordWrap, wordWrapWidth, wrap } = style;
  const wrapsByMode = autoResize === undefined ? false : WRAPS_BY_MODE[autoResize];
  if (wrapsByMode === undefined) throw new Error(`Unsupported text auto-resize mode "${autoResize}" on "${name}".`);
  return wrapsByMode || wordWrap === true || wordWrapWidth !== undefined || wrap === true;
}

/** Returns the shares of the free space in the box that lie to the left of a wrapped text and above it. */
export function findLineShare({ name, style = {} }: LayoutNode): Point {
  const x = HORIZONTAL_SHARES[style.align ?? 'left'];
  const y = VERTICAL_SHARES[style.verticalAlign || 'top'];
  if (x === undefined) throw new Error(`Unsupported text horizontal align "${style.align}" on "${name}".`);
  if (y === undefined) throw new Error(`Unsupported text vertical align "${style.verticalAlign}" on "${name}".`);
  return { x, y };
}

/** Whether the asset is a picture, which lies in an atlas. */
export function isAtlasImageAsset({ type, mimeType, src }: LayoutAsset): boolean {
  if (type) return type === 'image' || type === 'atlas';
  return mimeType === 'image/png' && /\.png$/i.test(src);
}
