/*
 * Drags a tapering ribbon and some dots behind a moving head. `updateTrail` pulls each point
 * towards the one ahead of it, and `reset` gathers all of them in one place; both end in `show`,
 * which rebuilds the ribbon's vertices and the dots from the shared `points`. The number of points
 * is fixed at construction, so the mesh keeps its indices and only its positions are rewritten.
 */
import { Container, Graphics, Mesh, MeshGeometry, Texture } from 'pixi.js';
import { followShare } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { clamp, clamp01 } from '../../core/Numbers.ts';

/**
 * The constructor limits these values: counts are rounded down, alphas are clamped to 0 to 1, and
 * width and follow rate are at least 1.
 */
export interface FlyoutTrailOptions {
  /** Colour of the dots. */
  color: number;
  ribbonColor?: number;
  pointCount?: number;
  width?: number;
  alpha?: number;
  particleCount?: number;
  particleRadius?: number;
  particleAlpha?: number;
  /** How fast each point of the trail follows the one before it, per second. */
  followRate?: number;
}

/** A tapering ribbon with a few dots that follows a picture on its way to the HUD. */
export class FlyoutTrail extends Container {
  /** Points of the trail, starting with the head. */
  private readonly points: readonly Point[];
  private readonly ribbon: Mesh<MeshGeometry>;
  private readonly dots: readonly Graphics[];
  private readonly ribbonWidth: number;
  private readonly ribbonAlpha: number;
  private readonly dotAlpha: number;
  private readonly followRate: number;
  /**
   * Makes the first `updateTrail` start at the head instead of stretching the trail from (0, 0).
   * It stays true afterwards, so a trail that is reused elsewhere needs a `reset` to avoid a
   * streak from its old place.
   */
  private isPlaced = false;

  constructor(options: FlyoutTrailOptions) {
    super({ label: 'flyout-trail', eventMode: 'none', visible: false });
    const { color, ribbonColor = 0xffffff, pointCount = 6, particleCount = 2, particleRadius = 2.1 } = options;
    this.ribbonWidth = Math.max(1, options.width ?? 28);
    this.ribbonAlpha = clamp01(options.alpha ?? 0.4);
    this.dotAlpha = clamp01(options.particleAlpha ?? 0.18);
    this.followRate = Math.max(1, options.followRate ?? 20);
    // Two points are the minimum, because the taper, the dots and the texture coordinates divide
    // by the point count minus one.
    this.points = Array.from({ length: Math.max(2, Math.floor(pointCount)) }, () => ({ x: 0, y: 0 }));
    this.ribbon = createRibbon(this.points.length);
    this.ribbon.tint = ribbonColor;
    this.dots = Array.from({ length: Math.max(0, Math.floor(particleCount)) }, () =>
      new Graphics({ alpha: 0 }).circle(0, 0, Math.max(0.5, particleRadius)).fill(color),
    );
    this.addChild(this.ribbon, ...this.dots);
  }

  /** Moves the whole trail to one point. */
  reset({ x, y }: Readonly<Point>): void {
    for (const point of this.points) {
      point.x = x;
      point.y = y;
    }
    this.isPlaced = true;
    this.show(1);
  }

  updateTrail(head: Readonly<Point>, dt: number, alphaFactor = 1): void {
    if (!this.isPlaced) this.reset(head);
    const follow = followShare(this.followRate, Math.max(0, dt));
    let leader = head;
    for (let i = 0; i < this.points.length; i++) {
      const point = this.points[i];
      if (!point) continue;
      // The head sticks to its target. Later points follow a little more slowly: point 5 takes
      // 0.825 of `follow`, and the factor stops falling at 0.45, from point 16 on.
      const share = i === 0 ? 1 : follow * Math.max(0.45, 1 - 0.035 * i);
      point.x += (leader.x - point.x) * share;
      point.y += (leader.y - point.y) * share;
      // The next point chases this one's new position, so the order from head to tail matters.
      leader = point;
    }
    this.show(clamp01(alphaFactor));
  }

  private show(alpha: number): void {
    this.visible = alpha > 0.01;
    this.ribbon.alpha = this.ribbonAlpha * alpha;
    this.bendRibbon();
    this.placeDots(alpha);
  }

  /** Places two vertices at each point, one on each side of the path. The ribbon narrows from its head to its tail. */
  private bendRibbon(): void {
    const { points } = this;
    const { positions } = this.ribbon.geometry;
    const last = points.length - 1;
    for (let i = 0; i <= last; i++) {
      const point = points[i];
      // The path's direction at a point comes from its two neighbours. At the ends the point
      // itself stands in for the missing one.
      const next = points[Math.min(last, i + 1)];
      const previous = points[Math.max(0, i - 1)];
      if (!point || !next || !previous) continue;
      const dx = next.x - previous.x;
      const dy = next.y - previous.y;
      const length = Math.hypot(dx, dy);
      // With width 28 and 6 points this runs from 14 at the head to 0 at the tail.
      const halfWidth = (this.ribbonWidth * (1 - i / last) ** 0.92) / 2;
      // Points that coincide, as after `reset`, give no direction. The sides then lie above and
      // below the point, which avoids a division by zero.
      const acrossX = length < 0.001 ? 0 : (-dy / length) * halfWidth;
      const acrossY = length < 0.001 ? halfWidth : (dx / length) * halfWidth;
      positions[4 * i] = point.x + acrossX;
      positions[4 * i + 1] = point.y + acrossY;
      positions[4 * i + 2] = point.x - acrossX;
      positions[4 * i + 3] = point.y - acrossY;
    }
    // Writing into the array does not reach the GPU by itself; the buffer must be told that it
    // changed.
    this.ribbon.geometry.getBuffer('aPosition').update();
  }

  private placeDots(alpha: number): void {
    const { points, dots } = this;
    const last = points.length - 1;
    for (let i = 0; i < dots.length; i++) {
      // Spreads the dots between head and tail, but not on the head. With 6 points and 2 dots,
      // they sit at points 2 and 3, with a nearness of 0.6 and 0.4.
      const place = clamp(Math.round(((i + 1) / (dots.length + 1)) * last), 1, last);
      const dot = dots[i];
      const point = points[place];
      if (!dot || !point) continue;
      const nearness = 1 - place / last;
      dot.position.set(point.x, point.y);
      dot.scale.set(0.78 + 0.5 * nearness);
      dot.alpha = this.dotAlpha * nearness ** 0.75 * alpha;
    }
  }
}

function createRibbon(pointCount: number): Mesh<MeshGeometry> {
  const uvs = new Float32Array(4 * pointCount);
  const indices = new Uint32Array(6 * (pointCount - 1));
  for (let i = 0; i < pointCount; i++) {
    const v = i / (pointCount - 1);
    uvs.set([0, v, 1, v], 4 * i);
    const corner = 2 * i;
    if (i < pointCount - 1) {
      // Two triangles join this point's pair of vertices to the next pair: 0, 1, 2 and 2, 1, 3 for
      // the first segment. The last point starts no segment. This relies on the vertex order that
      // `bendRibbon` writes.
      indices.set([corner, corner + 1, corner + 2, corner + 2, corner + 1, corner + 3], 6 * i);
    }
  }
  const geometry = new MeshGeometry({ positions: new Float32Array(4 * pointCount), uvs, indices });
  return new Mesh({ geometry, texture: Texture.WHITE });
}
