import { Container } from 'pixi.js';
import { ENEMY_DEFINITIONS } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import type { EnemyKind } from '../../levels/LevelDefinition.ts';
import type { CullBounds } from '../../world/DepthSorter.ts';
import type { HazardState } from './HazardBehaviours.ts';
import { HazardBody } from './HazardBody.ts';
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
  haptic: 'light' | 'normal' | 'strong';
  dropsBag: boolean;
  floatingText: string;
  interruptHarvest: boolean;
}

const HAZARD_RADIUS: Readonly<Record<HazardKind, number>> = {
  cactus: 24,
  chomp: 22,
  furrball: 21,
  spiderling: 10,
  guardian: 36,
};

const CONTACT_TEXTS: Readonly<Record<HazardKind, string>> = {
  cactus: 'Thorns!',
  chomp: 'Chomp!',
  furrball: 'Bumped!',
  spiderling: 'Nibble!',
  guardian: 'Guardian!',
};
const CHARGE_TEXT = 'Rolled!';
const CHARGE_EXTRA_KNOCKBACK = 8;

const STATUS_ICON_SIZES: Partial<Record<HazardKind, number>> = { spiderling: 24, guardian: 44 };

/** One enemy on the field: a mind that decides, legs that carry it, and a body that shows it. */
export class Hazard extends Container {
  readonly radius: number;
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
    this.radius = HAZARD_RADIUS[kind];
    this.navigation = new HazardNavigation(this.position, this.radius, headingAngle);
    this.mind = new HazardMind(kind, this.navigation, speedMultiplier);
    this.body = new HazardBody(kind, this.radius);
    const isSmall = kind === 'spiderling';
    this.statusIcon = new HazardStatusIcon({
      size: STATUS_ICON_SIZES[kind] ?? 36,
      outlineWidth: isSmall ? 5 : 7,
      y: Math.min(-this.radius - (isSmall ? 5 : 8), this.body.headY),
    });
    this.addChild(this.body, this.statusIcon);
  }

  setWorldBounds(width: number, height: number): void {
    this.navigation.setWorldBounds(width, height);
  }

  /** What it steers around. To be told anew on each frame, since the list may change in place. */
  setNavigationBlockers(blockers: readonly Readonly<Rect>[]): void {
    this.navigation.setBlockers(blockers);
  }

  setAnimationPaused(isPaused: boolean): void {
    this.body.setAnimationPaused(isPaused);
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

  isActiveThreat(): boolean {
    return this.mind.isActiveThreat();
  }

  /** Whether a touch counts now; if so, it has bitten. */
  consumeContactHit(): boolean {
    if (!this.mind.consumeContactHit()) return false;
    this.body.playBite(this.mind.motion);
    return true;
  }

  /** To be asked right after the touch. */
  getContactProfile(): HazardContactProfile {
    const { kind } = this;
    const { damage, knockback, awakeningBump, contactCooldownSeconds, haptic } = ENEMY_DEFINITIONS[kind];
    const isCharging = this.mind.state === 'charging';
    return {
      damage,
      knockback: knockback + (isCharging ? CHARGE_EXTRA_KNOCKBACK : 0),
      awakeningBump,
      contactCooldownSeconds,
      haptic,
      dropsBag: isCharging || kind === 'guardian',
      floatingText: isCharging ? CHARGE_TEXT : CONTACT_TEXTS[kind],
      interruptHarvest: true,
    };
  }

  getState(): HazardState {
    return this.mind.state;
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
    this.statusIcon.update(dt, this.mind.mark);
  }
}
