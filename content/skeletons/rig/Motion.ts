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

/** An endless swing about the channel's rest. */
export interface Wave {
  wave: number;
  /** How far behind the beat it runs, as a fraction of one swing: what hangs loose comes late. */
  late: number;
  /** Swings in the length of the loop. */
  times: number;
}

export const wave = (amplitude: number, late = 0, times = 1): Wave => ({ wave: amplitude, late, times });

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

const isWave = (track: Track): track is Wave => 'wave' in track;

/** The keys of a track over the whole length of its animation; `rest` is the channel's value in the setup pose. */
export function resolveTrack(track: Track, timing: Timing, rest: number): Key[] {
  return isWave(track) ? waveKeys(track, timing.length, rest) : keysOf(track, timing);
}

function waveKeys({ wave: amplitude, late, times }: Wave, length: number, rest: number): Key[] {
  const perSwing = 4;
  const count = perSwing * times;
  const speed = (2 * Math.PI * times) / length;
  return Array.from({ length: count + 1 }, (_, index) => {
    const time = (index / count) * length;
    const angle = speed * time - 2 * Math.PI * late;
    const slope = amplitude * speed * Math.cos(angle);
    return { time, value: rest + amplitude * Math.sin(angle), slopeIn: slope, slopeOut: slope };
  });
}

interface Knot {
  time: number;
  value: number;
  struck: boolean;
}

function keysOf(track: Keys, { length, loops }: Timing): Key[] {
  const knots = Object.entries(track)
    .map(([time, value]) => ({
      time: Number(time),
      value: typeof value === 'number' ? value : value.hit,
      struck: typeof value !== 'number',
    }))
    .sort((a, b) => a.time - b.time);
  const [first] = knots;
  const last = knots.at(-1);
  if (!first || !last) throw new Error('A track without keys moves nothing.');
  if (first.time < 0 || last.time > length + 1e-6)
    throw new Error(`A key lies outside the ${length} s of its animation.`);
  if (!loops) return withSlopes(held(knots, first, last, length));
  // A loop that ends elsewhere than it began keeps travelling: a wheel that turns once a round.
  const closes = first.time === 0 && last.time === length;
  return closes ? loopKeys(knots.slice(0, -1), length, last.value - first.value) : loopKeys(knots, length);
}

/** Before its first key a value waits, after its last it stays. */
function held(knots: readonly Knot[], first: Knot, last: Knot, length: number): Knot[] {
  return [
    ...(first.time > 0 ? [{ ...first, time: 0, struck: false }] : []),
    ...knots,
    ...(last.time < length ? [{ ...last, time: length, struck: false }] : []),
  ];
}

/** Runs the keys three times over and cuts the middle round out, so that the seam is as smooth as the rest. */
function loopKeys(knots: readonly Knot[], length: number, travel = 0): Key[] {
  const rounds = [-1, 0, 1].flatMap((round) =>
    knots.map((knot) => ({ ...knot, time: knot.time + round * length, value: knot.value + round * travel })),
  );
  const keys = withSlopes(rounds);
  const inside = keys.filter(({ time }) => time > 1e-6 && time < length - 1e-6);
  return [keyAt(keys, 0), ...inside, keyAt(keys, length)];
}

function keyAt(keys: readonly Key[], time: number): Key {
  const index = keys.findIndex((key) => key.time >= time - 1e-6);
  const next = keys[index];
  const before = keys[index - 1];
  if (!next || !before) throw new Error(`The loop has no curve at ${time} s.`);
  if (Math.abs(next.time - time) < 1e-6) return { ...next, time };
  const span = next.time - before.time;
  const t = (time - before.time) / span;
  const [a, b, p, q] = [before.value, next.value, before.slopeOut * span, next.slopeIn * span];
  const value = a + p * t + (3 * (b - a) - 2 * p - q) * t ** 2 + (2 * (a - b) + p + q) * t ** 3;
  const slope = (p + 2 * (3 * (b - a) - 2 * p - q) * t + 3 * (2 * (a - b) + p + q) * t ** 2) / span;
  return { time, value, slopeIn: slope, slopeOut: slope };
}

function withSlopes(knots: readonly Knot[]): Key[] {
  return knots.map((knot, index) => {
    const rise = (from?: Knot, to?: Knot): number => (from && to ? (to.value - from.value) / (to.time - from.time) : 0);
    const before = rise(knots[index - 1], knot);
    const after = rise(knot, knots[index + 1]);
    const { time, value } = knot;
    if (knot.struck) return { time, value, slopeIn: 2 * before, slopeOut: 2 * after };
    // The harmonic mean is flat at every peak and never steep enough to overshoot.
    const slope = before * after > 0 ? (2 * before * after) / (before + after) : 0;
    return { time, value, slopeIn: slope, slopeOut: slope };
  });
}

/** The same movement again, later and weaker or stronger: how loose parts follow the body. */
export function follow(keys: Keys, seconds: number, strength = 1): Keys {
  return Object.fromEntries(
    Object.entries(keys).map(([time, value]) => [
      Number((Number(time) + seconds).toFixed(4)),
      typeof value === 'number' ? value * strength : hit(value.hit * strength),
    ]),
  );
}

/** Swings out to `amplitude` and comes to rest by the end, each swing weaker than the one before. */
export function shake(amplitude: number, from: number, to: number, swings = 4): Keys {
  const keys: Record<number, number> = { [from]: 0, [to]: 0 };
  const step = (to - from) / (swings + 0.5);
  for (let swing = 0; swing < swings; swing++) {
    const sign = swing % 2 === 0 ? 1 : -1;
    keys[Number((from + step * (swing + 0.5)).toFixed(4))] = sign * amplitude * (1 - swing / swings) ** 1.4;
  }
  return keys;
}

/** Lids that fall and rise at each of the given moments. */
export function blink(...moments: readonly number[]): { height: Keys } {
  const keys: Record<number, number> = {};
  for (const moment of moments) {
    keys[moment] = 1;
    keys[Number((moment + 0.06).toFixed(4))] = 0.16;
    keys[Number((moment + 0.15).toFixed(4))] = 1;
  }
  return { height: keys };
}
