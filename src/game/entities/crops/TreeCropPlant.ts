import type { Sprite, Texture } from 'pixi.js';
import { Container } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { lerp } from '../../core/Numbers.ts';
import {
  resolveTreeCropSkin,
  treeCropHitsPerState,
  treeCropStateCount,
  treeCropTotalHits,
} from '../../levels/TreeCrops.ts';
import type { DepthItem } from '../../world/DepthSorter.ts';
import type { NamedSpine } from '../../world/spine/NamedSpine.ts';
import type { AnimationOf } from '../../world/spine/SpineAssets.ts';
import type { CropMotion, CropPlants, HarvestPieceResult } from './CropPlants.ts';
import { poseCropView } from './CropPlants.ts';
import { getStableRandom } from './CropPoolLayout.ts';
import type { CropSpawn } from './CropSpawn.ts';
import {
  createTreeBirdDecoration,
  createTreeCropVisual,
  createWheatCropBaseDecoration,
  HIT_FADE_SECONDS,
  playOverIdle,
} from './CropVisuals.ts';
import { TreeWobble } from './TreeWobble.ts';

const DEGREES_TO_RADIANS = Math.PI / 180;
const SMALLEST = 0.9;
const LARGEST = 1.14;

/** Distance at which the worker just touches the trunk; he must be able to cut any tree that blocks his way. */
const TOUCHING_DISTANCE = 63;

/** Sizes in pixels for a plant of size 1. Hits land at `impact`, mirrored to the worker's side. */
const TREE_SHAPE = { radius: 62, depthOffset: 12, impact: { x: 22, y: -52 }, cover: { halfWidth: 40, height: 108 } };
const WHEAT_SHAPE: typeof TREE_SHAPE = {
  radius: 42,
  depthOffset: 6,
  impact: { x: 16, y: -30 },
  cover: { halfWidth: 24, height: 62 },
};

/** A tree, a bush or a stand of wheat: it takes several hits, changes its look on the way and leaves a stump. */
export class TreeCropPlant implements CropPlants {
  readonly activeOffset = { x: 0, y: 0 };
  readonly radius: number;
  readonly depthY: number;
  readonly stepCount: number;
  readonly depthItems: DepthItem[];
  readonly floorDecor: Sprite[] = [];
  doneSteps = 0;
  private readonly view: Container;
  /** Leans as a whole, bird included, when the worker brushes past. */
  private readonly crown = new Container();
  private readonly spine: NamedSpine<'treeCrop'>;
  private readonly bird: Sprite | null = null;
  private readonly wobble = new TreeWobble();
  private readonly shape: typeof TREE_SHAPE;
  private readonly size: number;
  /** -1 if the plant is mirrored, else 1. */
  private readonly flip: number;
  private growthState = 0;
  private hasStarted = false;
  private ageSeconds = 0;

  constructor(
    private readonly spawn: Readonly<CropSpawn>,
    private readonly onPieceSpawnStart?: (place: Readonly<Point>) => void,
    birdTexture?: Texture,
  ) {
    const { x, y, crop } = spawn;
    const isWheat = crop.type === 'Wheat';
    this.shape = isWheat ? WHEAT_SHAPE : TREE_SHAPE;
    const size = lerp(SMALLEST, LARGEST, isWheat ? 0.5 : getStableRandom(spawn, 101));
    this.size = Math.min(size, spawn.largestSize ?? size);
    this.flip = getStableRandom(spawn, 109) < 0.5 ? -1 : 1;
    // `largestSize` shrinks only the drawing, not the distance from which the plant can be cut.
    this.radius = isWheat ? this.shape.radius * size : Math.max(TOUCHING_DISTANCE, this.shape.radius * size);
    this.depthY = y + this.shape.depthOffset * this.size;
    this.stepCount = treeCropTotalHits(crop.type);

    this.view = new Container({ label: isWheat ? 'wheat-crop-depth-item' : 'tree-crop-depth-item', x, y });
    this.spine = createTreeCropVisual(spawn);
    this.view.addChild(this.crown);
    this.crown.addChild(this.spine);
    if (birdTexture && !isWheat) {
      this.bird = this.crown.addChild(createTreeBirdDecoration(spawn, birdTexture));
    }
    if (isWheat) this.floorDecor.push(createWheatCropBaseDecoration(spawn, this.size, this.flip));
    this.applyGrowthState();

    const bounds = this.view.getLocalBounds();
    this.depthItems = [
      {
        view: this.view,
        getDepthY: () => this.depthY,
        cullBounds: {
          left: bounds.left - 48,
          right: bounds.right + 48,
          top: bounds.top - 32,
          bottom: bounds.bottom + 32,
        },
        indexedCull: true,
        cover: { halfWidth: this.shape.cover.halfWidth * this.size, height: this.shape.cover.height * this.size },
      },
    ];
    this.view.alpha = 0;
  }

  isReady(): boolean {
    return this.hasStarted && this.doneSteps < this.stepCount;
  }

  update(dt: number, motion: Readonly<CropMotion>, isInView: boolean): void {
    this.ageSeconds += dt;
    if (!this.hasStarted) {
      this.hasStarted = true;
      this.onPieceSpawnStart?.(this.view.position);
    }
    if (!isInView) return;
    poseCropView(this.view, this.ageSeconds, motion, true);
    this.view.scale.x *= this.size * this.flip;
    this.view.scale.y *= this.size;
    this.crown.rotation = this.wobble.degrees * this.flip * DEGREES_TO_RADIANS;
    this.spine.update(dt);
  }

  /** `step` is the worker's movement in this frame. */
  feelWorker(dt: number, worker: Readonly<Point> | null, step: Readonly<Point> | null): void {
    if (this.doneSteps < this.stepCount) this.wobble.update(dt, this.spawn, worker, step);
  }

  harvest(worker?: Readonly<Point>): HarvestPieceResult {
    if (!worker) throw new Error('Tree crops require a player position to choose the directional hit animation.');
    const treeFirstHit = this.doneSteps === 0;
    this.doneSteps++;
    const treeStateChanged = this.applyGrowthState();
    if (this.bird) this.bird.visible = false;
    this.wobble.settle();
    const isFromLeft = this.getImpactDirection(worker) === -this.flip;
    const animation: AnimationOf<'treeCrop'> = isFromLeft ? 'get-hit-from-left' : 'get-hit-from-right';
    playOverIdle(this.spine, [animation], HIT_FADE_SECONDS);
    const position = { x: this.view.x, y: this.view.y };
    return { position, finalPiece: this.doneSteps >= this.stepCount, treeStateChanged, treeFirstHit };
  }

  regrow(): void {
    this.doneSteps = 0;
    this.ageSeconds = 0;
    this.applyGrowthState();
    if (this.bird) this.bird.visible = true;
  }

  /** Returns -1 when the worker stands to the left of the stem, else 1. */
  getImpactDirection(worker: Readonly<Point>): -1 | 1 {
    return worker.x < this.spawn.x ? -1 : 1;
  }

  getImpactPoint(worker: Readonly<Point>): Point {
    const { impact } = this.shape;
    return {
      x: this.view.x + this.getImpactDirection(worker) * impact.x * this.size,
      y: this.view.y + impact.y * this.size,
    };
  }

  private applyGrowthState(): boolean {
    const { crop, treeSkin } = this.spawn;
    const state = Math.min(
      treeCropStateCount(crop.type),
      1 + Math.floor(this.doneSteps / treeCropHitsPerState(crop.type)),
    );
    if (state === this.growthState) return false;
    this.growthState = state;
    this.spine.skeleton.setSkin(resolveTreeCropSkin(crop.type, treeSkin, state));
    this.spine.skeleton.setupPoseSlots();
    return true;
  }
}
