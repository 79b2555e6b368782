/**
 * Movement over time. Keys are written as `{ seconds: value }` and joined by smooth curves: every peak is eased, a
 * value on the way is passed without a stop, and nothing overshoots a key.
 */

/** A value that is struck and not eased: the curve runs into it at full speed and bounces off. */
export interface Hit {
  hit: number;
}

export const hit = (value: number): Hit => ({ hit: value });

export type Keys = Readonly<Record<number, number | Hit>>;

/** An endless swing about the rest. */
export interface Wave {
  wave: number;
  /** How far behind the beat it runs, as a fraction of one swing: what hangs loose comes late. */
  lag: number;
  /** Swings in the length of the loop. */
  times: number;
}

export const wave = (amplitude: number, lag = 0, times = 1): Wave => ({ wave: amplitude, lag, times });

export type Track = Keys | Wave;

/** A key with the slopes, in units a second, at which the curve comes in and goes out. */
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

/** Two moments closer than this are one. */
const INSTANT = 1e-6;
const KEYS_A_SWING = 4;

/**
 * The keys of a track over the whole length of its animation, `late` seconds behind. Waves swing about `rest`, the
 * value in the setup pose.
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
  // A loop that ends elsewhere than it began keeps travelling: a wheel that turns once a round.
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

/** Before its first key a value waits, after its last it stays. */
function held(knots: readonly Knot[], length: number): Knot[] {
  const waits = knots.slice(0, 1).filter(({ time }) => time > 0);
  const stays = knots.slice(-1).filter(({ time }) => time < length);
  const at = (time: number) => (knot: Knot) => ({ ...knot, time, isStruck: false });
  return [...waits.map(at(0)), ...knots, ...stays.map(at(length))];
}

/** Runs the keys three times over and cuts the middle round out, so that the seam is as smooth as the rest. */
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

/** The curve's point and slope at any moment: a cubic between its two neighbours. */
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

/** Swings out to `amplitude` and comes to rest by the end, each swing weaker than the one before. */
export function shake(amplitude: number, from: number, to: number, swings = 4): Keys {
  const step = (to - from) / (swings + 0.5);
  const peaks = Array.from({ length: swings }, (_, index) => [
    from + step * (index + 0.5),
    (index % 2 === 0 ? 1 : -1) * amplitude * (1 - index / swings) ** 1.4,
  ]);
  return Object.fromEntries([[from, 0], ...peaks, [to, 0]]);
}

/** Lids that fall and rise at each of the given moments. */
export const blink = (...moments: readonly number[]): { height: Keys } => ({
  height: Object.fromEntries(
    moments.flatMap((moment) => [
      [moment, 1],
      [moment + 0.06, 0.16],
      [moment + 0.15, 1],
    ]),
  ),
});
