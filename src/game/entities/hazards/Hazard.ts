import { Container } from 'pixi.js';
import type { Point, Rect } from '../../core/Geometry.ts';
import type { EnemyDefinition } from '../../levels/EnemyCatalog.ts';
import { ENEMY_DEFINITIONS } from '../../levels/EnemyCatalog.ts';
import type { EnemyKind } from '../../levels/LevelDefinition.ts';
import type { CullBounds } from '../../world/DepthSorter.ts';
import { HazardBody } from './HazardBody.ts';
import type { HazardMark } from './HazardMind.ts';
import { HazardMind } from './HazardMind.ts';
import { HazardNavigation } from './HazardNavigation.ts';
import { HazardStatusIcon } from './HazardStatusIcon.ts';

export type HazardKind = EnemyKind;

/** What one touch does to the worker. */
export interface HazardContactProfile {
  damage: number;
  knockback: number;
  awakeningBump: number;
  contactCooldownSeconds: number;
  haptic: EnemyDefinition['haptic'];
  dropsBag: boolean;
  floatingText: string;
  /** Nothing uses it yet: every touch interrupts the harvest. */
  interruptHarvest: boolean;
}

/** One enemy on the field: a mind that decides, legs that carry it, and a body that shows it. */
export class Hazard extends Container {
  readonly radius: number;
  /** Never leaves its place. */
  readonly isRooted: boolean;
  /** What has come up over its head in this frame. */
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

  /** What it steers around. To be told anew on each frame, since the list may change in place. */
  setNavigationBlockers(blockers: readonly Readonly<Rect>[]): void {
    this.navigation.setBlockers(blockers);
  }

  /** Comes out of the ground. Until it stands there it neither moves nor harms. */
  playSpawnAnimation(): void {
    const seconds = this.body.playSpawn();
    if (seconds > 0) this.mind.emerge(seconds);
  }

  /** One frame of an enemy that can see the worker; a distraction draws it off him. */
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

  /** One frame while the worker hides. */
  updateLostSight(dt: number, lastSeenPoint: Readonly<Point> | null = null, isFrozen = false): void {
    this.mind.updateLostSight(dt, lastSeenPoint, isFrozen);
    this.showMind(dt, isFrozen);
  }

  /** One frame of a chase that leads it from point to point, at a speed of the chase's own. */
  updateTrailChase(dt: number, point: Readonly<Point>, speed: number, isFrozen = false): void {
    this.mind.updateTrailChase(dt, point, speed, isFrozen);
    this.showMind(dt, isFrozen);
  }

  /** Whether it stood in the rectangle and had to step out. */
  resolveBlockerCollision(rect: Readonly<Rect>): boolean {
    return this.navigation.resolveBlockerCollision(rect);
  }

  /** Whether a touch counts now; if so, it has bitten. */
  consumeContactHit(): boolean {
    if (!this.mind.consumeContactHit()) return false;
    this.body.playBite(this.mind.motion);
    return true;
  }

  /** To be asked right after the touch. */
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

  /** Nothing in the game uses it yet. */
  isActiveThreat(): boolean {
    return this.mind.isActiveThreat();
  }

  /** Where its feet stand. */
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
