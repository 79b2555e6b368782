import { Container } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import type { DepthItem } from '../../world/DepthSorter.ts';
import type { CropMotion, CropPlants, HarvestPieceResult } from './CropPlants.ts';
import { APPEAR_SECONDS, poseCropView } from './CropPlants.ts';
import { CROP_POOL_RADIUS, getPoolCount, getPoolOffsets } from './CropPoolLayout.ts';
import type { CropSpawn } from './CropSpawn.ts';
import type { CropPieceVisual } from './CropVisuals.ts';
import { createCropPieceVisual, HIT_FADE_SECONDS, playOverIdle } from './CropVisuals.ts';

const PIECE_DELAY_SECONDS = 0.105;
const SPAWN_FADE_SECONDS = 0.18;
/** Distance from a plant's position down to its foot. */
const DEPTH_OFFSET = 34;
const PIECE_COVER = { halfWidth: 12, height: 44 };
const PIECE_CULL_BOUNDS = { left: -112, right: 112, top: -132, bottom: 92 };

interface Piece {
  /** Added to the world on its own, for depth sorting. */
  view: Container;
  offset: Readonly<Point>;
  /** Created when the plant first comes into view: large fields hold hundreds. */
  visual: CropPieceVisual | null;
  /** Time on the pool's clock at which the plant appears. */
  startSeconds: number;
}

/** The small plants of one crop, which appear and are harvested in the same order. */
export class ItemCropPool implements CropPlants {
  readonly radius = CROP_POOL_RADIUS;
  readonly depthY: number;
  readonly depthItems: DepthItem[];
  doneSteps = 0;
  private readonly pieces: readonly Piece[];
  private startedCount = 0;
  private seconds = 0;

  constructor(
    private readonly spawn: Readonly<CropSpawn>,
    private readonly onPieceSpawnStart?: (place: Readonly<Point>) => void,
  ) {
    this.pieces = getPoolOffsets(spawn, getPoolCount(spawn)).map((offset, i) => ({
      view: new Container({
        label: 'crop-depth-item',
        position: { x: spawn.x + offset.x, y: spawn.y + offset.y },
        visible: false,
        alpha: 0,
      }),
      offset,
      visual: null,
      startSeconds: i * PIECE_DELAY_SECONDS,
    }));
    this.depthY = spawn.y + Math.min(...this.pieces.map(({ offset }) => offset.y)) + DEPTH_OFFSET;
    this.depthItems = this.pieces.map(({ view, offset }) => ({
      view,
      getDepthY: () => spawn.y + offset.y + DEPTH_OFFSET,
      cullBounds: PIECE_CULL_BOUNDS,
      indexedCull: true,
      cover: PIECE_COVER,
    }));
  }

  get stepCount(): number {
    return this.pieces.length;
  }

  get activeOffset(): Readonly<Point> | null {
    return this.pieces[this.doneSteps]?.offset ?? null;
  }

  isReady(): boolean {
    return this.doneSteps < this.startedCount;
  }

  update(dt: number, motion: Readonly<CropMotion>, isInView: boolean): void {
    this.seconds += dt;
    if (this.startedCount < this.pieces.length) this.startPieces();
    if (!isInView) return;
    for (let i = this.doneSteps; i < this.startedCount; i++) {
      const piece = this.pieces[i];
      if (piece) this.updatePiece(piece, i, dt, motion);
    }
  }

  playHit(): void {
    const visual = this.pieces[this.doneSteps]?.visual;
    if (visual?.spine) playOverIdle(visual.spine, [visual.hitAnimation], HIT_FADE_SECONDS);
  }

  harvest(): HarvestPieceResult {
    const piece = this.pieces[this.doneSteps];
    const position = { x: piece?.view.x ?? this.spawn.x, y: piece?.view.y ?? this.spawn.y };
    if (piece) piece.view.visible = false;
    this.doneSteps++;
    return { position, finalPiece: this.doneSteps >= this.pieces.length, treeStateChanged: false, treeFirstHit: false };
  }

  regrow(): void {
    this.doneSteps = 0;
    this.startedCount = this.pieces.length;
    for (const piece of this.pieces) {
      piece.startSeconds = this.seconds;
      piece.view.visible = true;
      piece.view.alpha = 0;
      playSpawn(piece.visual);
    }
  }

  private startPieces(): void {
    let piece = this.pieces[this.startedCount];
    while (piece && piece.startSeconds <= this.seconds) {
      piece.view.visible = true;
      this.onPieceSpawnStart?.(piece.view.position);
      piece = this.pieces[++this.startedCount];
    }
  }

  private updatePiece(piece: Piece, index: number, dt: number, motion: Readonly<CropMotion>): void {
    const { view, offset } = piece;
    const isActive = index === this.doneSteps;
    const bob = 0.35 * Math.sin(2.2 * motion.seconds + motion.phase + 0.9 * index);
    piece.visual ??= this.addVisual(piece, index);
    view.y = this.spawn.y + offset.y + motion.offsetY + bob;
    view.rotation = isActive ? motion.shake : 0;
    poseCropView(view, this.seconds - piece.startSeconds, motion, isActive);
    piece.visual.spine?.update(dt);
  }

  private addVisual({ view, startSeconds }: Piece, index: number): CropPieceVisual {
    const visual = createCropPieceVisual(this.spawn, index);
    visual.view.y += this.spawn.style?.cropVisualOffsetY ?? 0;
    view.addChild(visual.view);
    if (this.seconds - startSeconds < APPEAR_SECONDS) playSpawn(visual);
    return visual;
  }
}

function playSpawn(visual: CropPieceVisual | null): void {
  if (visual?.spine)
    playOverIdle(visual.spine, [visual.spawnAnimation, visual.transitionAnimation], SPAWN_FADE_SECONDS);
}
