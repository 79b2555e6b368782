import type { Container } from 'pixi.js';
import { easeOutCubic, swell } from '../../core/Easing.ts';
import { clamp01, lerp } from '../../core/Numbers.ts';

/** How texts rise and fade, depending on their age in seconds. `height` is the distance above the starting position. */
const RISES = {
  /** Texts about events on the field. */
  field: {
    seconds: 1.15,
    height: (age: number) => 34 * age,
    scale: (age: number) => 1 + 0.16 * swell(age / 0.22),
    alpha: (age: number) => 1 - age / 1.15,
  },
  /** News that the player should read. */
  news: {
    seconds: 2.15,
    height: (age: number) => 18 * easeOutCubic(age / 2.15),
    scale: (age: number) => 0.92 + 0.08 * clamp01(age / 0.18) + 0.12 * swell(age / 0.18),
    alpha: (age: number) => clamp01(age / 0.18) * clamp01((2.15 - age) / 0.46),
  },
  /** Messages of the interface. */
  message: {
    seconds: 1,
    height: (age: number) => 62 * easeOutCubic(age),
    scale: (age: number) =>
      age < 0.3 ? lerp(0.75, 1.08, smootherStep(age / 0.3)) : lerp(1.08, 1, smootherStep((age - 0.3) / 0.32)),
    alpha: (age: number) => 1 - clamp01((age - 0.68) / 0.32) ** 2,
  },
};

/** Returns true when the text has faded out. */
export function poseRisingWord(view: Container, look: keyof typeof RISES, x: number, y: number, age: number): boolean {
  const { seconds, height, scale, alpha } = RISES[look];
  view.position.set(x, y - height(age));
  view.scale.set(scale(age));
  view.alpha = clamp01(alpha(age));
  return age >= seconds;
}

function smootherStep(t: number): number {
  const x = clamp01(t);
  return x ** 3 * (x * (6 * x - 15) + 10);
}
