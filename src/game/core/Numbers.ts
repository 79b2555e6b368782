export function clamp(value: number, min: number, max: number): number {
  return Math.min(Math.max(value, min), max);
}

export function clamp01(value: number): number {
  return clamp(value, 0, 1);
}

/** For untrusted values: anything but a finite number gives the minimum. */
export function clampOrMin(value: unknown, min: number, max: number): number {
  return clamp(finiteOr(value, min), min, max);
}

/** For untrusted counts: anything but a finite number, and any negative one, gives 0. */
export function wholeCount(value: unknown): number {
  return Math.floor(clampOrMin(value, 0, Number.MAX_SAFE_INTEGER));
}

export function roundToHundredths(value: number): number {
  return Math.round(value * 100) / 100;
}

/** Does not clamp t. */
export function lerp(from: number, to: number, t: number): number {
  return from + (to - from) * t;
}

export function lerpClamped(from: number, to: number, t: number): number {
  return lerp(from, to, clamp01(t));
}

/** For easing frame by frame: snaps to the target once close, instead of approaching it forever. */
export function lerpToward(from: number, to: number, t: number): number {
  return snapWhenClose(lerp(from, to, t), to);
}

function snapWhenClose(value: number, target: number): number {
  return Math.abs(value - target) < 0.001 ? target : value;
}

export function finiteOr(value: unknown, fallback: number): number {
  return finiteOrNull(value) ?? fallback;
}

export function finiteOrNull(value: unknown): number | null {
  return typeof value === 'number' && Number.isFinite(value) ? value : null;
}

/** Returns the smaller number, where null means none; a `b` that is not finite counts as null. */
export function minOfNullable(a: number | null, b: number | null): number | null {
  const other = finiteOrNull(b);
  if (a === null) return other;
  return other === null ? a : Math.min(a, other);
}

/** Returns a different number on every call. Layouts that must be reproducible use `Hashing` instead. */
export function randomBetween(min: number, max: number): number {
  return lerp(min, max, Math.random());
}
