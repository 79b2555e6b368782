export function clamp(value: number, min: number, max: number): number {
  return Math.min(Math.max(value, min), max);
}

export function clamp01(value: number): number {
  return clamp(value, 0, 1);
}

/** For values from outside: whatever is no finite number gives the minimum. */
export function clampOrMin(value: unknown, min: number, max: number): number {
  return clamp(finiteOr(value, min), min, max);
}

/** For counts from outside: whatever is no finite number, or below 0, counts as 0. */
export function wholeCount(value: unknown): number {
  return Math.floor(clampOrMin(value, 0, Number.MAX_SAFE_INTEGER));
}

export function roundToHundredths(value: number): number {
  return Math.round(value * 100) / 100;
}

/** Leaves t as it is, so it may run past both ends. */
export function lerp(from: number, to: number, t: number): number {
  return from + (to - from) * t;
}

export function lerpClamped(from: number, to: number, t: number): number {
  return lerp(from, to, clamp01(t));
}

/** For easing step by step: arrives exactly instead of creeping up to the target for ever. */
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

/** The smaller of two numbers where null stands for none; a second one that is not finite counts as none. */
export function minOfNullable(a: number | null, b: number | null): number | null {
  const other = finiteOrNull(b);
  if (a === null) return other;
  return other === null ? a : Math.min(a, other);
}

/** Different on every call. A layout that must come out the same each time draws from `Hashing` instead. */
export function randomBetween(min: number, max: number): number {
  return lerp(min, max, Math.random());
}
