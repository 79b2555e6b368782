import type { Container } from 'pixi.js';
import { easeOutCubic, swell } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { cubicBezierPoint, quadraticBezierPoint } from '../../core/Geometry.ts';
import { lerp } from '../../core/Numbers.ts';

/** How something flies to its target. */
export interface ArcFlight {
  from: Readonly<Point>;
  /** May move on meanwhile. */
  to: Readonly<Point>;
  /** How far it rises over the straight way. */
  height?: number;
  /** Draws the way to itself, in place of a height. */
  bend?: Readonly<Point>;
  /** With it, the first bend shapes how it leaves, and this one how it comes in. */
  bendIn?: Readonly<Point>;
  /** The part of the way that is done at a part of the time. */
  ease?: (t: number) => number;
  /** Radians over the whole flight. Half way it stands upright. */
  spin?: number;
  startScale: number;
  endScale: number;
  /** On top of the others, half way. */
  peakScale: number;
}

/** Shows a view at a part of its flight, 0 to 1. */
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
