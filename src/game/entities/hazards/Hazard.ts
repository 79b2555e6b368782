import { Container } from 'pixi.js';
import type { Point, Rect } from '../../core/Geometry.ts';
import type { EnemyDefinition } from '../../levels/EnemyCatalog.ts';
import { ENEMY_DEFINITIONS } from '../../levels/EnemyCatalog.ts';
import type { HazardState } from '../../levels/HazardBehaviour.ts';
import type { EnemyKind } from '../../levels/LevelDefinition.ts';
import type { CullBounds } from '../../world/DepthSorter.ts';
import { HazardBody } from './HazardBody.ts';
import type { HazardMark } from './HazardMind.ts';
import { HazardMind } from './HazardMind.ts';
import { HazardNavigation } from './HazardNavigation.ts';
import { HazardStatusIcon } from './HazardStatusIcon.ts';

export type HazardKind = EnemyKind;

export interface HazardContactProfile
  extends Pick<EnemyDefinition, 'damage' | 'knockback' | 'awakeningBump' | 'contactCooldownSeconds' | 'haptic'> {
  dropsBag: boolean;
  floatingText: string;
  interruptHarvest: boolean;
}

/** One enemy on the field: `HazardMind` decides, `HazardNavigation` moves it and `HazardBody` draws it. */
export class Hazard extends Container {
  readonly radius: number;
  readonly isRooted: boolean;
  /** Mark that appeared over the enemy's head in this frame, or empty. */
  newMark: HazardMark = '';
  private readonly navigation: HazardNavigation;
  private readonly mind: HazardMind;
  private readonly body: HazardBody;
  private readonly statusIcon: HazardStatusIcon;

  constructor(
    x: number,
    y: number,
    headingAngle: number,
    readonly kind: HazardKind = 'chomp',
    speedMultiplier = 1,
  ) {
    super({ label: `hazard-${kind}`, x, y });
    const { radius, behaviour, mark } = ENEMY_DEFINITIONS[kind];
    this.radius = radius;
    this.isRooted = behaviour.isRooted ?? false;
    this.navigation = new HazardNavigation(this.position, radius, headingAngle);
    this.mind = new HazardMind(kind, this.navigation, speedMultiplier);
    this.body = new HazardBody(kind);
    const { size, outlineWidth, gap } = mark;
    this.statusIcon = new HazardStatusIcon({ size, outlineWidth, y: Math.min(-radius - gap, this.body.headY) });
    this.addChild(this.body, this.statusIcon);
  }

  setWorldBounds(width: number, height: number): void {
    this.navigation.setWorldBounds(width, height);
  }

  /** Sets the obstacles to steer around. Must be called every frame, since the list may change in place. */
  setNavigationBlockers(blockers: readonly Readonly<Rect>[]): void {
    this.navigation.setBlockers(blockers);
  }

  /** Plays the rise out of the ground, during which the enemy neither moves nor harms. */
  playSpawnAnimation(): void {
    const seconds = this.body.playSpawn();
    if (seconds > 0) this.mind.emerge(seconds);
  }

  /** Updates an enemy that can see the worker; `distractionTarget` draws it away from him. */
  update(
    dt: number,
    playerPosition: Readonly<Point>,
    awakeningPoints: number,
    distractionTarget: Readonly<Point> | null = null,
    isFrozen = false,
    forceNotice = false,
  ): void {
    this.mind.update(dt, playerPosition, awakeningPoints, distractionTarget, isFrozen, forceNotice);
    this.showMind(dt, isFrozen);
  }

  /** Updates the enemy while the worker hides. */
  updateLostSight(dt: number, lastSeenPoint: Readonly<Point> | null = null, isFrozen = false): void {
    this.mind.updateLostSight(dt, lastSeenPoint, isFrozen);
    this.showMind(dt, isFrozen);
  }

  /** Updates a chase that leads the enemy from point to point, at the speed given by the caller. */
  updateTrailChase(dt: number, point: Readonly<Point>, speed: number, isFrozen = false): void {
    this.mind.updateTrailChase(dt, point, speed, isFrozen);
    this.showMind(dt, isFrozen);
  }

  resolveBlockerCollision(rect: Readonly<Rect>): boolean {
    return this.navigation.resolveBlockerCollision(rect);
  }

  /** Returns whether a touch counts now, and if so plays the bite. */
  consumeContactHit(): boolean {
    if (!this.mind.consumeContactHit()) return false;
    this.body.triggerContactAttackAnimation(this.mind.motion);
    return true;
  }

  /** Must be read right after the touch, because a charging enemy hits harder. */
  getContactProfile(): HazardContactProfile {
    const definition = ENEMY_DEFINITIONS[this.kind];
    const { damage, knockback, awakeningBump, contactCooldownSeconds, haptic, behaviour } = definition;
    const blow = this.mind.state === 'charging' ? behaviour.attack?.blow : undefined;
    return {
      damage,
      knockback: knockback + (blow?.extraKnockback ?? 0),
      awakeningBump,
      contactCooldownSeconds,
      haptic,
      dropsBag: blow !== undefined || definition.dropsBag === true,
      floatingText: blow?.text ?? definition.contactText,
      interruptHarvest: true,
    };
  }

  getState(): HazardState {
    return this.mind.state;
  }

  isActiveThreat(): boolean {
    return this.mind.isActiveThreat();
  }

  getDepthY(): number {
    return this.y + this.body.groundY;
  }

  getCullBounds(): CullBounds {
    const { radius } = this;
    return { left: -2.2 * radius, right: 2.2 * radius, top: -4.6 * radius, bottom: 2 * radius };
  }

  private showMind(dt: number, isFrozen: boolean): void {
    this.body.setFrozen(isFrozen);
    if (!isFrozen) this.body.update(dt, this.mind);
    this.newMark = this.statusIcon.update(dt, this.mind.mark) ? this.mind.mark : '';
  }
}
