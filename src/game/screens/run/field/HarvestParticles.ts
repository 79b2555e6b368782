import type { Point } from '../../../core/Geometry.ts';
import { randomBetween } from '../../../core/Numbers.ts';
import { trackGameAllocation } from '../../../core/ProfilerHooks.ts';
import type { CropPopParticle } from '../../../ui/effects/CropPopParticle.ts';
import { TreeBirdFlyout } from '../../../ui/effects/TreeBirdFlyout.ts';
import { TreeHitParticle } from '../../../ui/effects/TreeHitParticle.ts';
import { MotionList } from '../../../ui/motion/MotionList.ts';
import type { TreeCropParticleKind } from '../../../world/textures/EffectTextures.ts';
import { popTextures, treeBirdTexture, treeCropParticleTextures } from '../../../world/textures/EffectTextures.ts';
import type { RunContext } from '../RunContext.ts';
import type { RunEffectPools } from '../RunEffectPools.ts';

const CROP_POP_COUNT = 6;
const CELEBRATION_COUNT = 14;
// Tints are lighter than the intended colours, because the shading of the pictures darkens them.
const SOIL_COLOR = 0xa8754c;
const CELEBRATION_COLORS = [0x8fe089, 0xffd65c, 0xfffaf0, 0xb9ef8f];

/** Pieces thrown out by a hit fly away from the worker and slightly upwards, within a spread; angles in radians. */
const DEBRIS_ANGLE = 0.42;

type Range = readonly [from: number, to: number];

interface DebrisStyle {
  speed: Range;
  gravity: number;
  dragPerSecond: Range;
  lifeSeconds: Range;
  startScale: Range;
  endScale: Range;
  spin: number;
  tint?: number;
  startAlpha: number;
}

const LEAF_STYLE: DebrisStyle = {
  speed: [210, 315],
  gravity: 540,
  dragPerSecond: [4.4, 6.8],
  lifeSeconds: [0.58, 0.78],
  startScale: [0.68, 1.04],
  endScale: [0.2, 0.34],
  spin: 18,
  startAlpha: 0.92,
};
const WOOD_STYLE: DebrisStyle = {
  speed: [250, 365],
  gravity: 500,
  dragPerSecond: [5.8, 8.6],
  lifeSeconds: [0.46, 0.64],
  startScale: [0.78, 1.14],
  endScale: [0.24, 0.4],
  spin: 24,
  tint: 0xffbe7a,
  startAlpha: 1,
};

const SPLINTER_STYLE: DebrisStyle = {
  speed: [340, 470],
  gravity: 330,
  dragPerSecond: [14.5, 18.5],
  lifeSeconds: [0.16, 0.28],
  startScale: [0.32, 0.54],
  endScale: [0.1, 0.2],
  spin: 34,
  tint: 0xffd08b,
  startAlpha: 0.98,
};
const SMALL_LEAF_STYLE: DebrisStyle = {
  speed: [150, 220],
  gravity: 300,
  dragPerSecond: [9, 12],
  lifeSeconds: [0.24, 0.4],
  startScale: [0.4, 0.66],
  endScale: [0.16, 0.28],
  spin: 22,
  startAlpha: 0.9,
};

/** Groups of pieces that a hit throws out. `count` is for an intensity of 1; the last two groups are switched off. */
const DEBRIS_GROUPS: readonly { count: number; least: number; spread: number; style?: DebrisStyle }[] = [
  { count: 2, least: 1, spread: 0.71 },
  { count: 0, least: 0, spread: 0.74, style: SPLINTER_STYLE },
  { count: 0, least: 0, spread: 0.55, style: SMALL_LEAF_STYLE },
];

export interface TreeHit {
  /** -1 if the worker stands to the left of the plant, else 1. */
  side: number;
  kind: TreeCropParticleKind;
  /** The last hit also throws out a chip of wood. */
  isLastHit: boolean;
  intensity?: number;
}

/** Shows particles when crops are picked, when trees are hit, and after an escape. */
export class HarvestParticles {
  private readonly pops: MotionList<CropPopParticle>;
  private readonly debris = new MotionList<TreeHitParticle | TreeBirdFlyout>(
    (piece, dt) => piece.update(dt),
    (piece) => piece.destroy({ children: true }),
  );

  constructor(private readonly needs: Pick<RunContext, 'layers'> & { pools: RunEffectPools }) {
    this.pops = new MotionList((particle, dt) => particle.update(dt), needs.pools.releaseCropPopParticle);
  }

  showCropPopParticles(x: number, y: number, color: number): void {
    const { crumb, clod, leaf } = popTextures();
    for (let i = 0; i < CROP_POP_COUNT; i++) {
      const particle = this.pop();
      if (i % 3 === 0) particle.setLook(crumb, color);
      else if (i % 3 === 1) particle.setLook(clod, SOIL_COLOR);
      else particle.setLook(leaf);
      const angle = -Math.PI + (2 * Math.PI * i) / CROP_POP_COUNT + randomBetween(0, 0.48);
      particle.reset(x, y, angle, randomBetween(42, 100));
    }
  }

  showCelebrationParticles(x: number, y: number): void {
    for (let i = 0; i < CELEBRATION_COUNT; i++) {
      const particle = this.pop();
      particle.setLook(popTextures().star, CELEBRATION_COLORS[i % CELEBRATION_COLORS.length]);
      const angle = Math.PI * (-0.95 + (1.9 * i) / CELEBRATION_COUNT) + randomBetween(0, 0.22);
      particle.reset(x, y, angle, randomBetween(58, 140));
    }
  }

  /** The point is where the tool meets the plant. */
  showTreeHitParticles(place: Readonly<Point>, { side, kind, isLastHit, intensity = 1 }: Readonly<TreeHit>): void {
    const middle = side < 0 ? -DEBRIS_ANGLE : DEBRIS_ANGLE - Math.PI;
    let total = 0;
    for (const { count, least, spread, style } of DEBRIS_GROUPS) {
      const pieces = Math.max(least, Math.round(count * intensity));
      total += pieces;
      for (let i = 0; i < pieces; i++) {
        const pieceKind = isLastHit && i === 0 && !style ? 'wood' : kind;
        const angle = middle + randomBetween(-spread, spread);
        this.throwPiece(place, angle, pieceKind, style ?? (pieceKind === 'wood' ? WOOD_STYLE : LEAF_STYLE));
      }
    }
    trackGameAllocation('tree-impact-particle', total, total * 320);
  }

  /** Lets a bird fly off its tree, to the left if `directionSign` is negative. */
  showTreeBirdFlyout(x: number, y: number, directionSign: number): void {
    const bird = new TreeBirdFlyout({
      texture: treeBirdTexture(),
      x,
      y,
      directionSign,
      distance: randomBetween(240, 340),
      arcHeight: randomBetween(90, 132),
      durationSeconds: 1.12,
      startScale: 0.11,
      endScale: 0.082,
    });
    this.debris.add(bird);
    this.needs.layers.floats.addChild(bird);
    trackGameAllocation('tree-bird-flyout', 1, 512);
  }

  update(dt: number): void {
    this.pops.update(dt);
    this.debris.update(dt);
  }

  private throwPiece({ x, y }: Readonly<Point>, angle: number, kind: TreeCropParticleKind, style: DebrisStyle): void {
    const textures = treeCropParticleTextures(kind);
    const texture = textures[Math.floor(Math.random() * textures.length)];
    if (!texture) throw new Error(`Missing tree ${kind} impact texture.`);
    const piece = new TreeHitParticle({
      x: x + randomBetween(-7, 7),
      y: y + randomBetween(-8, 5),
      texture,
      angle,
      speed: randomBetween(...style.speed),
      gravity: style.gravity,
      dragPerSecond: randomBetween(...style.dragPerSecond),
      lifeSeconds: randomBetween(...style.lifeSeconds),
      startScale: randomBetween(...style.startScale),
      endScale: randomBetween(...style.endScale),
      spin: randomBetween(-style.spin, style.spin),
      tint: kind === 'wheat' ? undefined : style.tint,
      startAlpha: style.startAlpha,
    });
    this.debris.add(piece);
    this.needs.layers.floats.addChild(piece);
  }

  /** Adds a particle behind the worker, so that it never hides his face. */
  private pop(): CropPopParticle {
    const particle = this.needs.pools.acquireCropPopParticle();
    this.pops.add(particle);
    return this.needs.layers.behindPlayer.addChild(particle);
  }
}
