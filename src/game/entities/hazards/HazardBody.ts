import { Container, Graphics } from 'pixi.js';
import { ENEMY_DEFINITIONS } from '../../levels/EnemyCatalog.ts';
import type { EnemyKind } from '../../levels/LevelDefinition.ts';
import type { NamedSpine } from '../../world/spine/NamedSpine.ts';
import type { AnimationOf } from '../../world/spine/SpineAssets.ts';
import { createEnemySpine } from '../../world/spine/SpineFactories.ts';
import { createFallbackBody } from './FallbackBody.ts';
import type { HazardMotion } from './HazardBehaviour.ts';
import type { HazardLook } from './HazardLook.ts';
import type { HazardMind } from './HazardMind.ts';

/** Side of the art's square frame, and the distance from its centre down to the ground as a share of that side. */
const FRAME_SIZE = 200;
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
  private readonly spine: NamedSpine<'enemy'> | null;
  private motion: HazardMotion = 'idle';
  private hopSeconds = Math.random() * 0.5;
  private readonly ice: Graphics;

  constructor(kind: EnemyKind) {
    super({ label: `hazard-${kind}-body` });
    const { radius, look } = ENEMY_DEFINITIONS[kind];
    const { skins, hide, size, offsetY = 0, shadowAlpha = 0.24 } = look;
    this.look = look;
    this.groundY = GROUND * size + offsetY;
    this.headY = offsetY - GROUND * size;
    const shadow = new Graphics().ellipse(0, this.groundY - 0.12 * radius, 0.9 * radius, 0.32 * radius);
    shadow.fill({ color: 0x000000, alpha: shadowAlpha });
    this.ice = new Graphics({ visible: false }).circle(0, offsetY, Math.max(radius + 6, 0.6 * size));
    this.ice.fill({ color: 0x7ec8e3, alpha: 0.38 }).stroke({ width: 3, color: 0xaae4f5, alpha: 0.72 });
    this.spine = skins.length > 0 ? createEnemySpine() : null;
    if (this.spine) this.dress(this.spine);
    const drawing = this.spine ?? createFallbackBody(hide);
    drawing.scale.set(size / FRAME_SIZE);
    drawing.y = -GROUND * size;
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
    this.playOnce('attack', next);
  }

  setFrozen(isFrozen: boolean): void {
    this.ice.visible = isFrozen;
    if (this.spine) this.spine.state.timeScale = isFrozen ? 0 : 1;
  }

  private setMotion(motion: HazardMotion): void {
    if (motion === this.motion) return;
    this.motion = motion;
    this.spine?.state.setAnimation(0, this.animationFor(motion), motion !== 'attack');
  }

  private playOnce(action: 'spawn' | 'attack', next: HazardMotion): number {
    const name = this.look.animations[action];
    if (!this.spine || !name) return 0;
    const { animation } = this.spine.state.setAnimation(0, name, false);
    this.spine.state.addAnimation(0, this.animationFor(next), true);
    this.motion = next;
    return animation?.duration ?? 0;
  }

  private animationFor(motion: HazardMotion): AnimationOf<'enemy'> {
    return this.look.animations[motion] ?? 'idle';
  }

  private hopHeight(dt: number): number {
    const { hop } = this.look;
    if (!hop || this.motion !== 'walking') return 0;
    this.hopSeconds += dt;
    return Math.max(0, Math.sin(this.hopSeconds * hop.rate)) * hop.height;
  }

  private dress(spine: NamedSpine<'enemy'>): void {
    const { skins } = this.look;
    const skin = skins[Math.floor(Math.random() * skins.length)];
    if (skin) spine.skeleton.setSkin(skin);
    spine.skeleton.setupPoseSlots();
    spine.state.data.defaultMix = MIX_SECONDS;
    spine.state.setAnimation(0, this.animationFor('idle'), true);
    spine.update(0);
  }
}
