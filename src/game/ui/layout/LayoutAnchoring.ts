import type { Container } from 'pixi.js';
import type { Rect, Size } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import type { LayoutInsets, LayoutScaleMode } from './LayoutExport.ts';

/** The box of a built node and of its parent as they were designed, by which the node is placed after a resize. */
export interface LayoutMeta {
  align?: string;
  baseX: number;
  baseY: number;
  baseWidth: number;
  baseHeight: number;
  parentBaseWidth: number;
  parentBaseHeight: number;
  /** False for nodes whose size follows from their contents. */
  allowResizeX: boolean;
  allowResizeY: boolean;
}

export interface LayoutScale {
  scale: number;
  /** Position of the design in the view; by default, it is centred. */
  offsetX: number;
  offsetY: number;
}

/** An unknown mode counts as "none". */
export function computeLayoutScale(
  scaleMode: LayoutScaleMode,
  view: Readonly<Size>,
  design: Readonly<Size>,
): LayoutScale {
  const ratioX = view.width / design.width;
  const ratioY = view.height / design.height;
  const scales: Readonly<Partial<Record<string, number>>> = {
    fit: Math.min(ratioX, ratioY),
    fitWidth: ratioX,
    fitHeight: ratioY,
    cover: Math.max(ratioX, ratioY),
  };
  const scale = scales[scaleMode] ?? 1;
  return {
    scale,
    offsetX: (view.width - design.width * scale) / 2,
    offsetY: (view.height - design.height * scale) / 2,
  };
}

type Side = 'start' | 'middle' | 'end' | 'stretch';

/** What each align value means across and down. A direction that is left out keeps the designed position. */
export const ALIGNMENTS: Readonly<Partial<Record<string, { x?: Side; y?: Side }>>> = {
  center: { x: 'middle', y: 'middle' },
  top: { y: 'start' },
  bottom: { y: 'end' },
  left: { x: 'start' },
  right: { x: 'end' },
  'top-left': { x: 'start', y: 'start' },
  'top-center': { x: 'middle', y: 'start' },
  'top-right': { x: 'end', y: 'start' },
  'bottom-left': { x: 'start', y: 'end' },
  'bottom-center': { x: 'middle', y: 'end' },
  'bottom-right': { x: 'end', y: 'end' },
  'left-center': { x: 'start', y: 'middle' },
  'right-center': { x: 'end', y: 'middle' },
  'stretch-width': { x: 'stretch' },
  'stretch-height': { y: 'stretch' },
  'stretch-full': { x: 'stretch', y: 'stretch' },
};

/** Returns the position of the scaled design in the view. Without a horizontal alignment, it is `centringOffset`. */
export function rootAlignOffsetX(
  align: string | undefined,
  viewWidth: number,
  scaledWidth: number,
  centringOffset: number,
): number {
  return rootAlignOffset(ALIGNMENTS[align ?? '']?.x, viewWidth - scaledWidth, centringOffset);
}

export function rootAlignOffsetY(
  align: string | undefined,
  viewHeight: number,
  scaledHeight: number,
  centringOffset: number,
): number {
  return rootAlignOffset(ALIGNMENTS[align ?? '']?.y, viewHeight - scaledHeight, centringOffset);
}

function rootAlignOffset(side: Side | undefined, room: number, centringOffset: number): number {
  if (!side) return centringOffset;
  if (side === 'middle') return room / 2;
  return side === 'end' ? room : 0;
}

/**
 * Places a node in its parent's new rectangle. It keeps its designed distance from the edge or the middle that it is
 * aligned to; a stretched node keeps both margins. An unknown align value keeps the designed position.
 */
export function applyAnchorAlignment(
  node: Container,
  meta: Readonly<LayoutMeta>,
  { x, y, width, height }: Readonly<Rect>,
): void {
  const sides = ALIGNMENTS[meta.align ?? ''];
  const across = alignAlong(sides?.x, x, width, meta.baseX, meta.baseWidth, meta.parentBaseWidth);
  const down = alignAlong(sides?.y, y, height, meta.baseY, meta.baseHeight, meta.parentBaseHeight);
  node.position.set(across.position, down.position);
  if (meta.allowResizeX && across.size > 0) node.width = across.size;
  if (meta.allowResizeY && down.size > 0) node.height = down.size;
}

/** Aligns one direction. `start` and `room` are the parent's new position and size, the others are as designed. */
function alignAlong(
  side: Side | undefined,
  start: number,
  room: number,
  base: number,
  size: number,
  parentSize: number,
): { position: number; size: number } {
  const growth = room - parentSize;
  switch (side) {
    case 'start':
      return { position: start + base, size };
    case 'middle':
      return { position: start + base + growth / 2, size };
    case 'end':
      return { position: start + base + growth, size };
    case 'stretch':
      return { position: start + base, size: Math.max(0, size + growth) };
    default:
      return { position: base, size };
  }
}

export function isFullDesignSafeArea(safeArea: Readonly<Rect> | undefined, design: Readonly<Size>): boolean {
  if (!safeArea) return true;
  const { x, y, width, height } = safeArea;
  return x === 0 && y === 0 && width === design.width && height === design.height;
}

/** Returns the part of the design that is safe to use. `viewRect` is the safe part of the view, or null if unknown. */
export function mapSafeRectToDesign(
  design: Readonly<Size>,
  exportSafeArea: Readonly<Rect> | undefined,
  viewRect: Readonly<Rect> | null,
  { scale, offsetX, offsetY }: Readonly<LayoutScale>,
): Rect {
  const wholeDesign = { x: 0, y: 0, ...design };
  const allowed = exportSafeArea ? intersect(exportSafeArea, wholeDesign) : wholeDesign;
  if (!viewRect) return allowed;
  const mapped = {
    x: (viewRect.x - offsetX) / scale,
    y: (viewRect.y - offsetY) / scale,
    width: viewRect.width / scale,
    height: viewRect.height / scale,
  };
  return intersect(mapped, allowed);
}

function intersect(a: Readonly<Rect>, b: Readonly<Rect>): Rect {
  const x = Math.max(a.x, b.x);
  const y = Math.max(a.y, b.y);
  const width = Math.max(0, Math.min(a.x + a.width, b.x + b.width) - x);
  const height = Math.max(0, Math.min(a.y + a.height, b.y + b.height) - y);
  return { x, y, width, height };
}

/** Returns the rectangle for the top-level nodes. Padding wins over content bounds, and both win over the safe area. */
export function computeContentRect(
  design: Readonly<Size>,
  safeRect: Readonly<Rect>,
  contentBounds?: Readonly<Rect>,
  padding?: Readonly<LayoutInsets>,
): Rect {
  if (padding) {
    return {
      x: safeRect.x + padding.left,
      y: safeRect.y + padding.top,
      width: Math.max(0, safeRect.width - padding.left - padding.right),
      height: Math.max(0, safeRect.height - padding.top - padding.bottom),
    };
  }
  if (!contentBounds) return { ...safeRect };
  return {
    x: clamp(contentBounds.x, 0, design.width),
    y: clamp(contentBounds.y, 0, design.height),
    width: clamp(contentBounds.width, 0, design.width),
    height: clamp(contentBounds.height, 0, design.height),
  };
}
