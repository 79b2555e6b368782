/*
 * Makes views that can be thrown, and moves them in two stages: `throwTo` for the flight and
 * `bounceAt` for the bounce afterwards. Both hand a step function to `animate` and report their
 * end through a callback, so a caller chains them itself. `randomSpin` and `spotOnLoad` supply
 * values for a throw.
 */
import type { Texture } from 'pixi.js';
import { Container } from 'pixi.js';
import { swell } from '../../core/Easing.ts';
import type { Point, Size } from '../../core/Geometry.ts';
import { randomBetween } from '../../core/Numbers.ts';
import { createFittedSprite } from '../../ui/layout/SpriteFit.ts';
import type { ArcFlight } from '../../ui/motion/ArcFlight.ts';
import { poseOnArc } from '../../ui/motion/ArcFlight.ts';
import { animate } from '../../ui/motion/TimedMotion.ts';

export interface Throw extends Omit<ArcFlight, 'from'> {
  seconds: number;
  onLand: () => void;
}

/** Progress of the flight at which the thing starts to squash. */
const SQUASH_FROM = 0.82;

export function createThrownView(texture: Texture, { width, height }: Readonly<Size>): Container {
  return new Container({ children: [createFittedSprite(texture, width, height)] });
}

export function throwTo(view: Container, { seconds, onLand, ...flight }: Throw): void {
  // The start is copied, because the view's own position changes during the flight. The view must
  // therefore be in position before the throw.
  const arc = { ...flight, from: { x: view.x, y: view.y } };
  const onStep = (t: number) => {
    const squash = swell((t - SQUASH_FROM) / (1 - SQUASH_FROM));
    poseOnArc(view, arc, t);
    // Multiplies the scale that `poseOnArc` has just set, so the order matters: without a fresh
    // scale the squash would pile up from step to step.
    view.scale.set(view.scale.x * (1 + 0.08 * squash), view.scale.y * (1 - 0.12 * squash));
  };
  // Poses the view at once instead of leaving it unposed until the first animation step.
  onStep(0);
  animate(view, { seconds, onStep, onEnd: onLand });
}

export function bounceAt(view: Container, place: Readonly<Point>, seconds: number, onEnd: () => void): void {
  const onStep = (t: number) => {
    const bounce = swell(t);
    // `place` is read at every step, so a bounce follows a place that shifts meanwhile.
    view.position.set(place.x, place.y - 7 * bounce);
    view.scale.set(1 + 0.2 * bounce, 1 - 0.16 * bounce);
  };
  animate(view, { seconds, onStep, onEnd });
}

export function randomSpin(least: number, most: number): number {
  return randomBetween(least, most) * (Math.random() < 0.5 ? -1 : 1);
}

/** Returns a random spot on the worker's load that follows `load`, the point where it hangs on his back. */
export function spotOnLoad(load: Readonly<Point>): Readonly<Point> {
  // Drawn once, outside the getters: the spot moves with the load but doesn't jitter around it.
  const x = randomBetween(-4, 4);
  const y = randomBetween(-21, -15);
  return {
    get x() {
      return load.x + x;
    },
    get y() {
      return load.y + y;
    },
  };
}
