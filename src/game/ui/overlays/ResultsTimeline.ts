import { easeOutBack, easeOutCubic, swell } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { clamp01, lerp } from '../../core/Numbers.ts';
import type { SfxId } from '../../engine/sound/SfxCatalog.ts';

// Times and curves of the results' intro. Times are in milliseconds from its start, distances in layout units. Every
// frame depends on the time alone, so the intro can be skipped by jumping to its end.

/** A piece grows to its size with an overshoot, slides to its place and fades in. */
export interface Entrance {
  startMs: number;
  enterMs: number;
  fadeMs: number;
  fromScale: number;
  fromX: number;
  fromY: number;
}

/** A number counts up from 0 to its value. */
export interface Count {
  startMs: number;
  lengthMs: number;
}

/** A piece grows by the share `amplitude` and shrinks back to its size. */
export interface Pulse {
  startMs: number;
  lengthMs: number;
  amplitude: number;
}

const ROW = { enterMs: 250, fadeMs: 120, fromScale: 0.94, fromX: 30, fromY: 0 };

export const RESULTS_TIMELINE = {
  /** Time at which the continue button is enabled. */
  totalMs: 3440,
  /** Extra time for the row with the gnomes, if there are any. */
  treasureHuntMs: 600,
  overlayFadeMs: 170,
  screenPopMs: 460,
  entrances: {
    title: { startMs: 100, enterMs: 360, fadeMs: 120, fromScale: 0.66, fromX: 0, fromY: -52 },
    stars: { startMs: 430, enterMs: 430, fadeMs: 150, fromScale: 0.62, fromX: 0, fromY: 16 },
    time: { startMs: 790, enterMs: 250, fadeMs: 120, fromScale: 0.72, fromX: 0, fromY: 18 },
    objective: { startMs: 1260, enterMs: 260, fadeMs: 130, fromScale: 0.94, fromX: 26, fromY: 0 },
    objectiveCheck: { startMs: 1850, enterMs: 180, fadeMs: 60, fromScale: 0.7, fromX: 0, fromY: 0 },
    lostEnergy: { startMs: 1960, ...ROW },
    backpack: { startMs: 2480, ...ROW },
    awakening: { startMs: 2750, ...ROW },
    treasureHunt: { startMs: 3360, ...ROW },
    continue: { startMs: 3160, enterMs: 280, fadeMs: 130, fromScale: 0.72, fromX: 0, fromY: 34 },
  },
  counts: {
    time: { startMs: 920, lengthMs: 520 },
    objective: { startMs: 1410, lengthMs: 440 },
    backpack: { startMs: 2600, lengthMs: 430 },
    awakening: { startMs: 2870, lengthMs: 430 },
    treasureHunt: { startMs: 3470, lengthMs: 360 },
  },
  pulses: {
    objectiveIcon: { startMs: 1850, lengthMs: 300, amplitude: 0.18 },
    lostEnergyIcon: { startMs: 2110, lengthMs: 320, amplitude: 0.24 },
    backpackIcon: { startMs: 2575, lengthMs: 320, amplitude: 0.24 },
    backpackCoin: { startMs: 3030, lengthMs: 180, amplitude: 0.18 },
    awakeningIcon: { startMs: 2835, lengthMs: 320, amplitude: 0.24 },
    awakeningCoin: { startMs: 3300, lengthMs: 180, amplitude: 0.18 },
    gnomeIcon: { startMs: 3445, lengthMs: 320, amplitude: 0.24 },
  },
} as const;

interface StarSound {
  sound: SfxId;
  playbackRate: number;
  volumeMultiplier: number;
}

/** A star lands in its hollow at `at`, relative to the middle of the row, and makes the row pulse. */
export interface StarLanding extends Pulse, StarSound {
  at: Point;
}

const THUD = { lengthMs: 250, amplitude: 0.045 };
/** Factor for the pulse of the last earned star, which lands harder than those before it. */
const LAST_STAR_FORCE = 0.085 / 0.045;

const RESULTS_STAR_SOUNDS = {
  star_fill_1: { sound: 'pop', playbackRate: 1.12, volumeMultiplier: 0.64 },
  star_fill_2: { sound: 'pop', playbackRate: 1.24, volumeMultiplier: 0.72 },
  star_fill_3: { sound: 'ready-chime', playbackRate: 1.08, volumeMultiplier: 0.78 },
} as const satisfies Record<string, StarSound>;

export const STAR_LANDINGS: readonly [StarLanding, StarLanding, StarLanding] = [
  { startMs: 1820, at: { x: -310, y: 60 }, ...THUD, ...RESULTS_STAR_SOUNDS.star_fill_1 },
  { startMs: 2090, at: { x: 0, y: -20 }, ...THUD, ...RESULTS_STAR_SOUNDS.star_fill_2 },
  { startMs: 2360, at: { x: 310, y: 60 }, ...THUD, ...RESULTS_STAR_SOUNDS.star_fill_3 },
];

export function endOf({ startMs, lengthMs }: Count): number {
  return startMs + lengthMs;
}

/** Rounds down, so that the full value appears exactly at the end, together with its pulse and burst. */
export function countedValue(t: number, { startMs, lengthMs }: Count, value: number): number {
  return Math.floor(value * easeOutCubic((t - startMs) / lengthMs));
}

export function pulseAt(t: number, { startMs, lengthMs, amplitude }: Pulse): number {
  return swell((t - startMs) / lengthMs) * amplitude;
}

/** Returns the scale of the whole screen, which overshoots and settles. */
export function screenScaleAt(t: number): number {
  const p = t / RESULTS_TIMELINE.screenPopMs;
  if (p < 0.58) return lerp(0.85, 1.05, easeOutCubic(p / 0.58));
  return lerp(1.05, 1, easeOutBack((p - 0.58) / 0.42));
}

/** Returns the share by which the row of stars is larger while they land. */
export function starSwellAt(t: number, landings: readonly StarLanding[]): number {
  let growth = 0;
  for (const landing of landings) {
    growth += pulseAt(t, landing) * (landing === landings[landings.length - 1] ? LAST_STAR_FORCE : 1);
  }
  return growth;
}

/** Returns the share by which the row of stars is wider as it quivers on arrival. Its height shrinks a little less. */
export function starQuiverAt(t: number): number {
  const { startMs, enterMs } = RESULTS_TIMELINE.entrances.stars;
  const p = clamp01((t - startMs) / enterMs);
  return Math.sin(p * 2.4 * Math.PI) * (1 - p) * 0.026;
}

/** Returns the alpha of the light behind the stars. Each star that lands adds an equal share. */
export function starLightAt(t: number, landings: readonly StarLanding[]): number {
  let light = 0;
  for (const { startMs } of landings) light += easeOutCubic((t - startMs) / 500);
  return light / STAR_LANDINGS.length;
}
