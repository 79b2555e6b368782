import type { Texture } from 'pixi.js';
import { Container, Mesh, MeshGeometry, Sprite } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import type { CullBounds } from '../DepthSorter.ts';
import type { WorldViewport } from '../WorldViewport.ts';

const REACTIVE_GRASS_INFLUENCE_RADIUS = 58;
const REACTIVE_GRASS_INFLUENCE_MARGIN_X = 16;
const REACTIVE_GRASS_INFLUENCE_MARGIN_Y = 24;
const REACTIVE_GRASS_BOUNDS_PADDING = 48;

/** Largest sideways shift of the tips, as a share of the clump's height. */
const REACTIVE_GRASS_MAX_BEND = 0.62;
const REACTIVE_GRASS_BEND_STIFFNESS = 36;
const BEND_DAMPING = 7.8;
const REST_BEND = 0.002;
/** Angular speed of the gusts in calm weather, in radians per second. */
const GUST_SPEED = 2.4;

/** Rows of two vertices each, from the tips down to the foot. */
const REACTIVE_GRASS_MESH_ROWS = 3;
const MESH_INDICES = new Uint32Array([0, 2, 1, 1, 2, 3, 2, 4, 3, 3, 4, 5]);

export interface ReactiveGrassOptions extends Point {
  scale: number;
  mirrored: boolean;
  /** Start of the clump's gusts, in radians, and how far they push it. */
  windPhase: number;
  windStrength: number;
}

/**
 * A grass clump that bends away from the worker, and flutters in the wind while he is beside it. At rest it is a plain
 * sprite; a mesh, created on the first touch, replaces it while it sways.
 */
export class ReactiveGrass extends Container {
  private readonly sprite: Sprite;
  private readonly mirrored: boolean;
  private readonly meshWidth: number;
  private readonly meshHeight: number;
  private mesh: Mesh<MeshGeometry> | null = null;
  private bend = 0;
  private bendVelocity = 0;
  private lastPlayerPush = 0;
  private gustAngle: number;
  private readonly windStrength: number;

  constructor(texture: Texture, { x, y, scale, mirrored, windPhase, windStrength }: ReactiveGrassOptions) {
    super({ label: 'reactive-grass', eventMode: 'none', x, y });
    this.mirrored = mirrored;
    this.gustAngle = windPhase;
    this.windStrength = windStrength;
    this.meshWidth = texture.width * scale;
    this.meshHeight = texture.height * scale;
    this.sprite = new Sprite({ texture, label: 'reactive-grass-sprite', anchor: { x: 0.5, y: 1 }, roundPixels: true });
    this.sprite.scale.set(mirrored ? -scale : scale, scale);
    this.addChild(this.sprite);
  }

  getDepthY(): number {
    return this.y;
  }

  getCullBounds(): CullBounds {
    return {
      left: -this.meshWidth / 2 - REACTIVE_GRASS_BOUNDS_PADDING,
      right: this.meshWidth / 2 + REACTIVE_GRASS_BOUNDS_PADDING,
      top: -this.meshHeight - REACTIVE_GRASS_BOUNDS_PADDING,
      bottom: REACTIVE_GRASS_BOUNDS_PADDING,
    };
  }

  /** Returns the part of the world outside which neither the worker nor the view affects the clump. */
  getUpdateBounds(): WorldViewport {
    const { left, right, top, bottom } = this.getCullBounds();
    return {
      left: this.x + Math.min(left - REACTIVE_GRASS_INFLUENCE_MARGIN_X, -REACTIVE_GRASS_INFLUENCE_RADIUS),
      right: this.x + Math.max(right + REACTIVE_GRASS_INFLUENCE_MARGIN_X, REACTIVE_GRASS_INFLUENCE_RADIUS),
      top: this.y + Math.min(top - REACTIVE_GRASS_INFLUENCE_MARGIN_Y, -REACTIVE_GRASS_INFLUENCE_RADIUS),
      bottom: this.y + Math.max(bottom + REACTIVE_GRASS_INFLUENCE_MARGIN_Y, REACTIVE_GRASS_INFLUENCE_RADIUS),
    };
  }

  /** Whether the clump itself wants to be drawn; the depth sorter may still hide it. */
  isRenderActive(): boolean {
    return this.visible;
  }

  update(dt: number, player: Readonly<Point>, view: Readonly<WorldViewport>, windSpeedMultiplier = 1): void {
    const dx = this.x - player.x;
    const dy = this.y - player.y;
    const closeness = Math.max(0, 1 - Math.sqrt(dx * dx + dy * dy) / REACTIVE_GRASS_INFLUENCE_RADIUS);
    const isMoving = Math.abs(this.bend) > REST_BEND || Math.abs(this.bendVelocity) > REST_BEND;
    const isActive = closeness > 0 || this.isNear(view);
    const isBending = isActive && (closeness > 0 || isMoving);
    this.visible = isActive;
    this.sprite.visible = !isBending;
    if (this.mesh) this.mesh.visible = isBending;
    this.gustAngle += dt * GUST_SPEED * windSpeedMultiplier;
    if (closeness > 0 || isMoving) this.sway(dt, closeness, dx < -2 ? -1 : 1);
    if (isBending) this.bendMesh(closeness);
  }

  private isNear(view: Readonly<WorldViewport>): boolean {
    return (
      this.x + this.meshWidth / 2 >= view.left - REACTIVE_GRASS_INFLUENCE_MARGIN_X &&
      this.x - this.meshWidth / 2 <= view.right + REACTIVE_GRASS_INFLUENCE_MARGIN_X &&
      this.y >= view.top - REACTIVE_GRASS_INFLUENCE_MARGIN_Y &&
      this.y - this.meshHeight <= view.bottom + REACTIVE_GRASS_INFLUENCE_MARGIN_Y
    );
  }

  /** Simulates a damped spring towards the worker's push, with a kick whenever the push changes. */
  private sway(dt: number, closeness: number, side: number): void {
    const gust = closeness * this.windStrength * Math.sin(this.gustAngle);
    const push = side * closeness ** 1.55 * 0.34 + gust;
    this.bendVelocity += (push - this.lastPlayerPush) * 11 + (push - this.bend) * REACTIVE_GRASS_BEND_STIFFNESS * dt;
    this.bendVelocity *= Math.exp(-BEND_DAMPING * dt);
    this.lastPlayerPush = push;
    this.bend = clamp(this.bend + this.bendVelocity * dt, -REACTIVE_GRASS_MAX_BEND, REACTIVE_GRASS_MAX_BEND);
  }

  /** Bends the clump: its foot stays fixed, its tips move the farthest, and a close worker flattens it slightly. */
  private bendMesh(closeness: number): void {
    this.mesh ??= this.addChild(this.createMesh());
    const { positions } = this.mesh.geometry;
    const height = this.meshHeight * (1 - closeness * 0.065);
    for (let row = 0; row < REACTIVE_GRASS_MESH_ROWS; row++) {
      const t = 1 - row / (REACTIVE_GRASS_MESH_ROWS - 1);
      const halfWidth = (this.meshWidth / 2) * (1 + 0.1 * t * Math.abs(this.bend));
      const shift = this.bend * this.meshHeight * 0.66 * t * t;
      positions[4 * row] = shift - halfWidth;
      positions[4 * row + 1] = -height * t;
      positions[4 * row + 2] = shift + halfWidth;
      positions[4 * row + 3] = -height * t;
    }
    this.mesh.geometry.getBuffer('aPosition').update();
  }

  private createMesh(): Mesh<MeshGeometry> {
    const [left, right] = this.mirrored ? [1, 0] : [0, 1];
    const geometry = new MeshGeometry({
      positions: new Float32Array(4 * REACTIVE_GRASS_MESH_ROWS),
      uvs: new Float32Array([left, 0, right, 0, left, 0.5, right, 0.5, left, 1, right, 1]),
      indices: MESH_INDICES,
    });
    return new Mesh({ geometry, texture: this.sprite.texture, label: 'reactive-grass-mesh', roundPixels: true });
  }
}
