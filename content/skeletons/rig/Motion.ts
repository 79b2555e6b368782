/**
 * Movement over time. Keys are written as `{ seconds: value }` and joined by smooth curves, which ease at every peak,
 * pass keys in between without a stop, and never overshoot.
 */

/** A key without easing: the curve reaches it at full speed and bounces off. */
export interface Hit {
  hit: number;
}

export const hit = (value: number): Hit => ({ hit: value });

export type Keys = Readonly<Record<number, number | Hit>>;

/** An endless swing around the setup pose. */
export interface Wave {
  wave: number;
  /** Delay as a fraction of one swing, for loose parts that follow others. */
  lag: number;
  /** Swings per loop. */
  times: number;
}

export const wave = (amplitude: number, lag = 0, times = 1): Wave => ({ wave: amplitude, lag, times });

export type Track = Keys | Wave;

/** A key with the slopes of the curve before and after it, in units per second. */
export interface Key {
  time: number;
  value: number;
  slopeIn: number;
  slopeOut: number;
}

export interface Timing {
  length: number;
  loops: boolean;
}

interface Knot {
  time: number;
  value: number;
  isStruck: boolean;
}

/** Times that differ by less than this, in seconds, are equal. */
const INSTANT = 1e-6;
const KEYS_A_SWING = 4;

/**
 * Returns the keys of a track for the whole length of its animation, delayed by `late` seconds. Waves swing around
 * `rest`, the value in the setup pose.
 */
export function resolveTrack(track: Track, { length, loops }: Timing, rest: number, late = 0): Key[] {
  if ('wave' in track) return swing(track as Wave, length, rest, late);
  const knots = knotsOf(track);
  const [first] = knots;
  const last = knots.at(-1);
  if (!first || !last) throw new Error('a track has no keys.');
  if (first.time < 0 || last.time > length + INSTANT) throw new Error(`a key lies outside its ${length} s.`);
  if (!loops)
    return withSlopes(
      held(
        knots.map((knot) => ({ ...knot, time: knot.time + late })),
        length,
      ),
    );
  // A loop that ends with another value than it began with keeps going, like a wheel that turns once per loop.
  const closes = first.time === 0 && last.time === length;
  return round(closes ? knots.slice(0, -1) : knots, length, late, closes ? last.value - first.value : 0);
}

function swing({ wave: amplitude, lag, times }: Wave, length: number, rest: number, late: number): Key[] {
  const count = KEYS_A_SWING * times;
  const speed = (2 * Math.PI * times) / length;
  return Array.from({ length: count + 1 }, (_, index) => {
    const time = (index / count) * length;
    const angle = speed * (time - late) - 2 * Math.PI * lag;
    const slope = amplitude * speed * Math.cos(angle);
    return { time, value: rest + amplitude * Math.sin(angle), slopeIn: slope, slopeOut: slope };
  });
}

const knotsOf = (keys: Keys): Knot[] =>
  Object.entries(keys)
    .map(([time, value]) => ({
      time: Number(time),
      value: typeof value === 'number' ? value : value.hit,
      isStruck: typeof value !== 'number',
    }))
    .sort((a, b) => a.time - b.time);

/** Adds keys at both ends of the animation, so that the value is constant before the first key and after the last. */
function held(knots: readonly Knot[], length: number): Knot[] {
  const waits = knots.slice(0, 1).filter(({ time }) => time > 0);
  const stays = knots.slice(-1).filter(({ time }) => time < length);
  const at = (time: number) => (knot: Knot) => ({ ...knot, time, isStruck: false });
  return [...waits.map(at(0)), ...knots, ...stays.map(at(length))];
}

/** Repeats the keys and cuts one loop out of the middle, so that the seam is as smooth as the rest. */
function round(knots: readonly Knot[], length: number, late: number, travel: number): Key[] {
  const shift = late % length;
  const keys = withSlopes(
    [-2, -1, 0, 1].flatMap((turn) =>
      knots.map((knot) => ({ ...knot, time: knot.time + shift + turn * length, value: knot.value + turn * travel })),
    ),
  );
  const inside = keys.filter(({ time }) => time > INSTANT && time < length - INSTANT);
  return [keyAt(keys, 0), ...inside, keyAt(keys, length)];
}

/** Returns value and slope of the curve at any time: a cubic between the two neighbouring keys. */
function keyAt(keys: readonly Key[], time: number): Key {
  const index = keys.findIndex((key) => key.time >= time - INSTANT);
  const [before, next] = [keys[index - 1], keys[index]];
  if (!next || !before) throw new Error(`a loop has no curve at ${time} s.`);
  if (next.time - time < INSTANT) return { ...next, time };
  const span = next.time - before.time;
  const t = (time - before.time) / span;
  const rise = next.value - before.value;
  const [out, into] = [before.slopeOut * span, next.slopeIn * span];
  const [square, cube] = [3 * rise - 2 * out - into, out + into - 2 * rise];
  const slope = (out + 2 * square * t + 3 * cube * t ** 2) / span;
  return { time, value: before.value + out * t + square * t ** 2 + cube * t ** 3, slopeIn: slope, slopeOut: slope };
}

function withSlopes(knots: readonly Knot[]): Key[] {
  const rise = (from?: Knot, to?: Knot): number => (from && to ? (to.value - from.value) / (to.time - from.time) : 0);
  return knots.map((knot, index) => {
    const { time, value, isStruck } = knot;
    const before = rise(knots[index - 1], knot);
    const after = rise(knot, knots[index + 1]);
    if (isStruck) return { time, value, slopeIn: 2 * before, slopeOut: 2 * after };
    // The harmonic mean is flat at every peak and never steep enough to overshoot.
    const slope = before * after > 0 ? (2 * before * after) / (before + after) : 0;
    return { time, value, slopeIn: slope, slopeOut: slope };
  });
}

/** Returns keys that swing with falling strength, from `amplitude` to rest at `to`. */
export function shake(amplitude: number, from: number, to: number, swings = 4): Keys {
  const step = (to - from) / (swings + 0.5);
  const peaks = Array.from({ length: swings }, (_, index) => [
    from + step * (index + 0.5),
    (index % 2 === 0 ? 1 : -1) * amplitude * (1 - index / swings) ** 1.4,
  ]);
  return Object.fromEntries([[from, 0], ...peaks, [to, 0]]);
}

/** Returns a movement that blinks the eyes at each of the given times. */
export const blink = (...moments: readonly number[]): { height: Keys } => ({
  height: Object.fromEntries(
    moments.flatMap((moment) => [
      [moment, 1],
      [moment + 0.06, 0.16],
      [moment + 0.15, 1],
    ]),
  ),
});
