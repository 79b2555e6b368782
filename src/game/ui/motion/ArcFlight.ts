import type { Container } from 'pixi.js';
import { easeOutCubic, swell } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { cubicBezierPoint, quadraticBezierPoint } from '../../core/Geometry.ts';
import { lerp } from '../../core/Numbers.ts';

export interface ArcFlight {
  from: Readonly<Point>;
  /** May move during the flight. */
  to: Readonly<Point>;
  /** Height of the arc above the straight line. */
  height?: number;
  /** Control point of a Bézier curve, which replaces the arc. `height` is then ignored. */
  bend?: Readonly<Point>;
  /** Second control point, next to the target. `bend` is then the one next to the start. */
  bendIn?: Readonly<Point>;
  /** Maps the elapsed share of the time to the covered share of the path. */
  ease?: (t: number) => number;
  /** Rotation over the whole flight, in radians. The view is upright halfway. */
  spin?: number;
  startScale: number;
  endScale: number;
  /** Added to the scale halfway. */
  peakScale: number;
}

/** Sets position, rotation and scale of a view on its flight. `t` is the elapsed share of the time, 0 to 1. */
export function poseOnArc(view: Container, flight: Readonly<ArcFlight>, t: number): void {
  const { from, to, height = 0, bend, bendIn, ease = easeOutCubic, spin = 0 } = flight;
  const { startScale, endScale, peakScale } = flight;
  const way = ease(t);
  const air = swell(t);
  if (bend && bendIn) cubicBezierPoint(from, bend, bendIn, to, way, view.position);
  else if (bend) quadraticBezierPoint(from, bend, to, way, view.position);
  else view.position.set(lerp(from.x, to.x, way), lerp(from.y, to.y, way) - height * air);
  view.rotation = spin * (t - 0.5);
  view.scale.set(lerp(startScale, endScale, way) + peakScale * air);
}
