import type { Container } from 'pixi.js';
import type { Point, Rect, Size } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import type { Insets, LayoutScaleMode } from './LayoutExport.ts';

/** What a built node needs to find its place again after a resize, in units of the export. */
export interface LayoutMeta {
  align?: string;
  baseX: number;
  baseY: number;
  baseWidth: number;
  baseHeight: number;
  parentBaseWidth: number;
  parentBaseHeight: number;
  allowResizeX: boolean;
  allowResizeY: boolean;
}

export interface LayoutScale {
  scale: number;
  /** What centres the design in the view. */
  offsetX: number;
  offsetY: number;
}

export function computeLayoutScale(mode: LayoutScaleMode, view: Readonly<Size>, design: Readonly<Size>): LayoutScale {
  const ratioX = view.width / design.width;
  const ratioY = view.height / design.height;
  const scales: Record<string, number> = {
    fit: Math.min(ratioX, ratioY),
    fitWidth: ratioX,
    fitHeight: ratioY,
    cover: Math.max(ratioX, ratioY),
  };
  const scale = scales[mode] ?? 1;
  return {
    scale,
    offsetX: (view.width - design.width * scale) / 2,
    offsetY: (view.height - design.height * scale) / 2,
  };
}

type Edge = 'start' | 'middle' | 'end' | 'stretch';

/** What each align value says about either axis. An axis it leaves open keeps its base position. */
const ALIGNMENTS: Readonly<Record<string, { x?: Edge; y?: Edge }>> = {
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

/** Where the scaled design stands in the view. An axis that the align value leaves open is centred. */
export function rootAlignOffset(align: string | undefined, view: Readonly<Size>, scaled: Readonly<Size>): Point {
  const { x, y } = ALIGNMENTS[align ?? ''] ?? {};
  return { x: rootOffset(x, view.width - scaled.width), y: rootOffset(y, view.height - scaled.height) };
}

function rootOffset(edge: Edge | undefined, room: number): number {
  if (edge === 'start' || edge === 'stretch') return 0;
  return edge === 'end' ? room : room / 2;
}

/**
 * Where a node belongs inside its parent's new rectangle. Every anchor keeps the node's designed distance to the edge
 * or middle it names, a stretch keeps both margins; an unknown value means the base position.
 */
export function anchoredBox(meta: Readonly<LayoutMeta>, parent: Readonly<Rect>): Rect {
  const edges = ALIGNMENTS[meta.align ?? ''] ?? {};
  const x = alignAxis(edges.x, parent.x, parent.width, meta.baseX, meta.baseWidth, meta.parentBaseWidth);
  const y = alignAxis(edges.y, parent.y, parent.height, meta.baseY, meta.baseHeight, meta.parentBaseHeight);
  return { x: x.position, y: y.position, width: x.size, height: y.size };
}

export function applyAnchorAlignment(node: Container, meta: Readonly<LayoutMeta>, parent: Readonly<Rect>): void {
  const { x, y, width, height } = anchoredBox(meta, parent);
  node.position.set(x, y);
  if (meta.allowResizeX && width > 0) node.width = width;
  if (meta.allowResizeY && height > 0) node.height = height;
}

function alignAxis(
  edge: Edge | undefined,
  start: number,
  room: number,
  base: number,
  size: number,
  parentBase: number,
): { position: number; size: number } {
  const growth = room - parentBase;
  switch (edge) {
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

/** The part of the view that is safe to draw in, in units of the export. */
export function mapSafeRectToDesign(
  design: Readonly<Size>,
  exportSafeArea: Readonly<Rect> | undefined,
  viewRect: Readonly<Rect> | null,
  { scale, offsetX, offsetY }: LayoutScale,
): Rect {
  const whole = { x: 0, y: 0, ...design };
  const allowed = exportSafeArea ? intersect(exportSafeArea, whole) : whole;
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

export interface ContentArea {
  contentBounds?: Readonly<Rect>;
  padding?: Readonly<Insets>;
}

/** Where the top-level nodes are laid out: padding wins over fixed bounds, and both over the safe rectangle. */
export function computeContentRect(
  design: Readonly<Size>,
  safe: Readonly<Rect>,
  { contentBounds, padding }: ContentArea,
): Rect {
  if (padding) {
    return {
      x: safe.x + padding.left,
      y: safe.y + padding.top,
      width: Math.max(0, safe.width - padding.left - padding.right),
      height: Math.max(0, safe.height - padding.top - padding.bottom),
    };
  }
  if (contentBounds) {
    return {
      x: clamp(contentBounds.x, 0, design.width),
      y: clamp(contentBounds.y, 0, design.height),
      width: clamp(contentBounds.width, 0, design.width),
      height: clamp(contentBounds.height, 0, design.height),
    };
  }
  return { ...safe };
}
