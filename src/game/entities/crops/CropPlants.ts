import type { Container } from 'pixi.js';
import { easeOutCubic } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { clamp01 } from '../../core/Numbers.ts';
import type { DepthItem } from '../../world/DepthSorter.ts';

/** Until a plant has its full size. */
export const APPEAR_SECONDS = 0.34;

/** How the plants of a crop move in the current frame, written by their node. */
export interface CropMotion {
  /** Runs with the world; `phase` keeps neighbours out of step. */
  seconds: number;
  phase: number;
  /** The node's own bobbing. */
  offsetY: number;
  /** Scale of all plants while the worker could harvest them. */
  pulse: number;
  /** Turn and squash of the plant under the tool. */
  shake: number;
  squash: number;
}

/** What one step of harvesting brought about. */
export interface HarvestPieceResult {
  /** Of the plant, in the world. */
  position: Point;
  /** Nothing is left now. */
  finalPiece: boolean;
  /** The tree looks different now. Nothing in the game uses it yet. */
  treeStateChanged: boolean;
  treeFirstHit: boolean;
}

/** What grows at one crop's place: a pool of small plants, or a single one that takes several hits. */
export interface CropPlants {
  /** The worker harvests from within this distance. */
  readonly radius: number;
  /** Steps of work until all is harvested, and how many of them are done. */
  readonly stepCount: number;
  readonly doneSteps: number;
  /** The depth of the rearmost plant: the crop's glows lie under them all. */
  readonly depthY: number;
  readonly depthItems: DepthItem[];
  /** Where the next step happens, from the crop's place; null when nothing is left. */
  readonly activeOffset: Readonly<Point> | null;
  /** Whether the plant of the next step has come out of the ground. */
  isReady(): boolean;
  update(dt: number, motion: Readonly<CropMotion>, isInView: boolean): void;
  /** Answers a blow between two steps. */
  playHit?(): void;
  /** Does the next step; there must be one. */
  harvest(worker?: Readonly<Point>): HarvestPieceResult;
  regrow(): void;
}

/** Plants pop out of the ground, a little too large at first. */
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
