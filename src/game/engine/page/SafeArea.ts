import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import { fitSizeWithin, sameRect } from '../../core/Geometry.ts';
import { clamp, finiteOr } from '../../core/Numbers.ts';
import { tableOf } from '../../core/Tables.ts';

/** The part of the design space that no notch, rounded corner or system bar covers, in design pixels. */
export type SafeAreaRect = Rect;

/** In the order in which CSS lists them. */
export const SIDES = ['top', 'right', 'bottom', 'left'] as const;

/** How far notches and system bars extend into the window from each side. */
export type SafeAreaInsets = Record<(typeof SIDES)[number], number>;

export interface SafeAreaQuery {
  designWidth: number;
  designHeight: number;
  viewportWidth: number;
  viewportHeight: number;
  /** In CSS pixels. */
  insets: SafeAreaInsets;
}

export const ZERO_INSETS: Readonly<SafeAreaInsets> = tableOf(SIDES, () => 0);
const SAFE_AREA_EPSILON = 0.001;
/** Minimum distance from a notch or a system bar to anything that is read or tapped, unless a screen needs more. */
const SAFE_AREA_GAP = 6;

/** Returns the safe area of a screen without any insets. */
export function fullDesignRect(width = DESIGN_WIDTH, height = DESIGN_HEIGHT): SafeAreaRect {
  return { x: 0, y: 0, width, height };
}

/**
 * Returns the safe area. The design space is letterboxed in the window, so insets first use up the bars beside it; only
 * what extends further restricts the game.
 */
export function computeSafeAreaRect(query: SafeAreaQuery): SafeAreaRect {
  const designWidth = positiveOr(query.designWidth, 1);
  const designHeight = positiveOr(query.designHeight, 1);
  const viewportWidth = positiveOr(query.viewportWidth, designWidth);
  const viewportHeight = positiveOr(query.viewportHeight, designHeight);
  const insets = sanitizeSafeAreaInsets(query.insets);

  const fit = fitSizeWithin(designWidth, designHeight, viewportWidth, viewportHeight);
  const scale = positiveOr(fit.scale, 1);
  const x = safeSpan(viewportWidth, fit.width, insets.left, insets.right);
  const y = safeSpan(viewportHeight, fit.height, insets.top, insets.bottom);
  if (x.isWhole && y.isWhole) return fullDesignRect(designWidth, designHeight);

  const left = clamp(x.start / scale, 0, designWidth);
  const top = clamp(y.start / scale, 0, designHeight);
  return {
    x: roundToThousandth(left),
    y: roundToThousandth(top),
    width: roundToThousandth(Math.max(0, clamp(x.end / scale, 0, designWidth) - left)),
    height: roundToThousandth(Math.max(0, clamp(y.end / scale, 0, designHeight) - top)),
  };
}

/**
 * Returns the part of one axis that the insets leave free, measured from the edge of the picture centred in the window.
 */
function safeSpan(
  viewport: number,
  picture: number,
  insetBefore: number,
  insetAfter: number,
): { start: number; end: number; isWhole: boolean } {
  const bar = (viewport - picture) / 2;
  const start = Math.max(0, clamp(insetBefore, 0, viewport) - bar);
  const end = Math.min(picture, clamp(viewport - insetAfter, 0, viewport) - bar);
  return { start, end, isWhole: start <= SAFE_AREA_EPSILON && end >= picture - SAFE_AREA_EPSILON };
}

/** Returns how far an element that starts at `top` must move down to clear a notch; 0 if it is clear already. */
export function shiftBelowNotch(safeArea: Readonly<SafeAreaRect>, top: number, gap = SAFE_AREA_GAP): number {
  return Math.max(0, safeArea.y + gap - top);
}

/** Returns how far an element that ends at `bottom` must move up to clear the system bar. */
export function shiftAboveSystemBar(safeArea: Readonly<SafeAreaRect>, bottom: number, gap = SAFE_AREA_GAP): number {
  return Math.max(0, bottom + gap - safeArea.y - safeArea.height);
}

/**
 * Returns the whole design space without a rectangle, and replaces fields that are not finite numbers.
 *
 * @public
 */
export function normalizeSafeAreaRect(rect?: Readonly<SafeAreaRect> | null): SafeAreaRect {
  const full = fullDesignRect();
  return {
    x: finiteOr(rect?.x, full.x),
    y: finiteOr(rect?.y, full.y),
    width: finiteOr(rect?.width, full.width),
    height: finiteOr(rect?.height, full.height),
  };
}

/** @public */
export function isFullDesignRect(rect: Readonly<SafeAreaRect>): boolean {
  return sameRect(rect, fullDesignRect());
}

export function rectsNearlyEqual(a: SafeAreaRect, b: SafeAreaRect): boolean {
  return (['x', 'y', 'width', 'height'] as const).every((side) => Math.abs(a[side] - b[side]) < SAFE_AREA_EPSILON);
}

/** Treats everything but finite numbers above 0 as no inset. */
export function sanitizeSafeAreaInsets(insets: Partial<Record<keyof SafeAreaInsets, unknown>>): SafeAreaInsets {
  return tableOf(SIDES, (side) => positiveOr(insets[side], 0));
}

export function physicalInsetsToCss(
  insets: SafeAreaInsets | null,
  devicePixelRatio: number = globalThis.devicePixelRatio,
): SafeAreaInsets {
  if (!insets) return { ...ZERO_INSETS };
  const ratio = positiveOr(devicePixelRatio, 1);
  return tableOf(SIDES, (side) => positiveOr(insets[side], 0) / ratio);
}

export function mergeSafeAreaInsets(a: SafeAreaInsets, b: SafeAreaInsets): SafeAreaInsets {
  return tableOf(SIDES, (side) => Math.max(a[side], b[side]));
}

export function positiveOr(value: unknown, fallback: number): number {
  return typeof value === 'number' && Number.isFinite(value) && value > 0 ? value : fallback;
}

export function roundToThousandth(value: number): number {
  return Math.round(value * 1000) / 1000;
}
