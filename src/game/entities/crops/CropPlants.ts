import type { Container } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { clamp01 } from '../../core/Numbers.ts';
import type { DepthItem } from '../../world/DepthSorter.ts';

export const APPEAR_SECONDS = 0.34;

/** Motion of a crop's plants in the current frame, written by `CropPoolNode`. */
export interface CropMotion {
  /** World time; `phase` keeps neighbouring crops out of step. */
  seconds: number;
  phase: number;
  offsetY: number;
  /** Scale of all plants, which pulses while the crop is targeted. */
  pulse: number;
  /** Rotation in radians of the plant that is being harvested; `squash` flattens the same plant. */
  shake: number;
  squash: number;
}

export interface HarvestPieceResult {
  /** World position of the harvested plant. */
  position: Point;
  finalPiece: boolean;
  /** Whether the tree changed its look. */
  treeStateChanged: boolean;
  treeFirstHit: boolean;
}

/** The plants of one crop: a pool of small plants, or a single plant that takes several hits. */
export interface CropPlants {
  /** Distance from the centre of the pool within which the worker can harvest. */
  readonly radius: number;
  readonly stepCount: number;
  readonly doneSteps: number;
  /** Depth of the rearmost plant; the crop's glows are sorted by it to lie under all plants. */
  readonly depthY: number;
  readonly depthItems: DepthItem[];
  /** Position of the next step relative to the crop; null once a pool of small plants is empty. */
  readonly activeOffset: Readonly<Point> | null;
  /** Whether the plant of the next step has come out of the ground. */
  isReady(): boolean;
  update(dt: number, motion: Readonly<CropMotion>, isInView: boolean): void;
  playHit?(): void;
  /** Does the next harvest step. The caller must make sure that one is left. */
  harvest(worker?: Readonly<Point>): HarvestPieceResult;
  regrow(): void;
}

/** Poses a plant for this frame; a new plant fades in and briefly overshoots its full size. */
export function poseCropView(
  view: Container,
  ageSeconds: number,
  motion: Readonly<CropMotion>,
  isActive: boolean,
): void {
  const t = clamp01(ageSeconds / APPEAR_SECONDS);
  const grown = easeOutCubic(t);
  const size = motion.pulse * (0.72 + 0.28 * grown + 0.12 * Math.sin(t * Math.PI));
  const squash = isActive ? motion.squash : 0;
  view.alpha = grown;
  view.scale.set(size * (1 + squash), size * (1 - 0.45 * squash));
}
