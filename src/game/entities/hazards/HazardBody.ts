import type { Spine } from '@esotericsoftware/spine-pixi-v8';
import { Container, Graphics } from 'pixi.js';
import type { Size } from '../../core/Geometry.ts';
import { ENEMY_DEFINITIONS } from '../../levels/EnemyCatalog.ts';
import type { HazardMotion } from '../../levels/HazardBehaviour.ts';
import type { HazardLook } from '../../levels/HazardLook.ts';
import type { EnemyKind } from '../../levels/LevelDefinition.ts';
import { createEnemySpine } from '../../world/spine/SpineFactories.ts';
import type { EnemyAnimations } from './EnemySpineNames.ts';
import { pickEnemySkin, readEnemyAnimations } from './EnemySpineNames.ts';
import { createFallbackBody } from './FallbackBody.ts';
import type { HazardMind } from './HazardMind.ts';

/** Side of the square frame of `createFallbackBody`. */
const FRAME_SIZE = 200;
/** Distance from the middle of a figure down to the ground, as a share of its height. */
const GROUND = 0.48;
const MIX_SECONDS = 0.08;

/** Draws one enemy: its animated figure, which follows `HazardMind`, and its shadow. */
export class HazardBody extends Container {
  /** Y of the feet and of the top of the head, relative to the enemy's centre. */
  readonly groundY: number;
  readonly headY: number;
  private readonly look: Readonly<HazardLook>;
  /** Has its origin at the feet, so that a flattened figure stays on the ground. */
  private readonly figure = new Container();
  private readonly spine: Spine | null;
  private readonly animations: EnemyAnimations | null = null;
  private motion: HazardMotion = 'idle';
  private hopSeconds = Math.random() * 0.5;
  private readonly ice: Graphics;

  constructor(kind: EnemyKind) {
    super({ label: `hazard-${kind}-body` });
    const { radius, look } = ENEMY_DEFINITIONS[kind];
    const { skins, hide, box, offsetY = 0, shadowAlpha = 0.24 } = look;
    this.look = look;
    this.spine = skins.length > 0 ? createEnemySpine() : null;
    let { height } = box;
    if (this.spine) {
      const names = this.spine.skeleton.data.animations.map(({ name }) => name);
      this.animations = readEnemyAnimations(names, look);
      this.configureEnemySpine(this.spine, kind);
      height = fitSpineToMaxSize(this.spine, box);
    }
    this.groundY = GROUND * height + offsetY;
    this.headY = offsetY - GROUND * height;
    const shadow = new Graphics().ellipse(0, this.groundY - 0.12 * radius, 0.9 * radius, 0.32 * radius);
    shadow.fill({ color: 0x000000, alpha: shadowAlpha });
    this.ice = new Graphics({ visible: false }).circle(0, offsetY, Math.max(radius + 6, 0.6 * height));
    this.ice.fill({ color: 0x7ec8e3, alpha: 0.38 }).stroke({ width: 3, color: 0xaae4f5, alpha: 0.72 });
    const drawing = this.spine ?? createFallbackBody(hide);
    if (!this.spine) drawing.scale.set(height / FRAME_SIZE);
    drawing.y -= GROUND * height;
    this.figure.addChild(drawing);
    this.figure.y = this.groundY;
    this.addChild(shadow, this.figure, this.ice);
  }

  update(dt: number, { motion, facing, pose }: Readonly<HazardMind>): void {
    this.setMotion(motion);
    this.figure.scale.set(-facing * pose.width, pose.height);
    this.figure.rotation = pose.turn;
    this.figure.y = this.groundY - this.hopHeight(dt);
  }

  /** Plays the spawn animation and returns its duration in seconds, or 0 if there is none. */
  playSpawn(): number {
    return this.playOnce('spawn', 'idle');
  }

  triggerContactAttackAnimation(next: HazardMotion): void {
    if (this.look.hasBite) this.playOnce('attack', next);
  }

  setFrozen(isFrozen: boolean): void {
    this.ice.visible = isFrozen;
    if (this.spine) this.spine.state.timeScale = isFrozen ? 0 : 1;
  }

  private setMotion(motion: HazardMotion): void {
    if (motion === this.motion) return;
    this.motion = motion;
    const name = this.animations?.[motion];
    if (name) this.spine?.state.setAnimation(0, name, motion !== 'attack');
  }

  private playOnce(action: 'spawn' | 'attack', next: HazardMotion): number {
    const name = this.animations?.[action];
    if (!this.spine || !name) return 0;
    const { animation } = this.spine.state.setAnimation(0, name, false);
    const nextName = this.animations?.[next];
    if (nextName) this.spine.state.addAnimation(0, nextName, true);
    this.motion = next;
    return animation?.duration ?? 0;
  }

  private hopHeight(dt: number): number {
    const { hop } = this.look;
    if (!hop || this.motion !== 'walking') return 0;
    this.hopSeconds += dt;
    return Math.max(0, Math.sin(this.hopSeconds * hop.rate)) * hop.height;
  }

  private configureEnemySpine({ skeleton, state }: Spine, kind: EnemyKind): void {
    const skin = pickEnemySkin(
      skeleton.data.skins.map(({ name }) => name),
      kind,
      this.look,
    );
    if (skin) skeleton.setSkin(skin);
    skeleton.setupPoseSlots();
    state.data.defaultMix = MIX_SECONDS;
    if (this.animations?.idle) state.setAnimation(0, this.animations.idle, true);
  }
}

/** Scales the skeleton to fit into a box around the origin, and returns the height that it then has. */
function fitSpineToMaxSize(spine: Spine, box: Readonly<Size>): number {
  spine.update(0);
  const { skeleton } = spine;
  const measured = skeleton.getBoundsRect();
  const { x, y, width, height } = measured.width > 0 && measured.height > 0 ? measured : skeleton.data;
  const scale = Math.min(box.width / Math.max(1, width), box.height / Math.max(1, height));
  spine.scale.set(scale);
  spine.position.set(-(x + width / 2) * scale, -(y + height / 2) * scale);
  return height * scale;
}
