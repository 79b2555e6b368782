import type { Point } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import { clamp, randomBetween } from '../../core/Numbers.ts';
import { ENEMY_DEFINITIONS } from '../../levels/EnemyCatalog.ts';
import type { HazardAttack, HazardMotion, HazardState } from '../../levels/HazardBehaviour.ts';
import type { EnemyKind } from '../../levels/LevelDefinition.ts';
import type { HazardNavigation } from './HazardNavigation.ts';

/** "!" while the enemy hunts or warns, "?" while it searches, is lured or dazed. */
export type HazardMark = '' | '!' | '?';

const WARNING_SECONDS = 1;
/** Time for which an enemy keeps chasing a worker who got away. */
const PURSUIT_MEMORY_SECONDS = 2.4;
/** Radius around the worker's last known position within which the enemy searches. */
const SEARCH_RADIUS = 42;
/** Minimum cooldown after an attack that was broken off. */
const BROKEN_ATTACK_SECONDS = 0.45;
const SWARM_PACE = 1.55;
const SWARM_LURE_PACE = 2.4;
/** Distance at which a point of the worker's trail counts as reached. */
const TRAIL_REACH = 2;
const TRAIL_TURN_RATE = 18;
const TRAIL_TURN_MAX = 0.34;
/** Below this sideways part of the heading, the enemy keeps facing the way it did. */
const LEAST_SIDEWAYS = 0.03;

/** Decides what one enemy does: whom it chases, when it strikes and when it gives up. Draws nothing. */
export class HazardMind {
  state: HazardState = 'idle';
  mark: HazardMark = '';
  motion: HazardMotion = 'idle';
  /** 1 faces right, -1 left. */
  facing = -1;
  /** Stretch of the body, and its rotation in radians. */
  readonly pose = { width: 1, height: 1, turn: 0 };

  private readonly definition;
  private readonly behaviour;
  private readonly lureTurn: number;
  private ageSeconds = 0;
  private emergeSeconds = 0;
  private attackPhase: 'windUp' | 'rush' | null = null;
  private phaseSeconds = 0;
  private stunSeconds = 0;
  private restSeconds = 0;
  private attackCooldownSeconds: number;
  private contactCooldownSeconds = 0;
  private pursuitMemorySeconds = 0;
  private straySeconds = 0;
  private readonly swarmPhase = randomBetween(0, 2 * Math.PI);
  private readonly swarmRadius = randomBetween(18, 36);
  private readonly swarmPoint: Point = { x: 0, y: 0 };

  constructor(
    kind: EnemyKind,
    private readonly navigation: HazardNavigation,
    private readonly speedMultiplier = 1,
  ) {
    this.definition = ENEMY_DEFINITIONS[kind];
    this.behaviour = this.definition.behaviour;
    const { lureTurn, lureTurnByAttraction, isRooted } = this.behaviour;
    this.lureTurn = lureTurn + lureTurnByAttraction * this.definition.scarecrowAttraction;
    // A random first cooldown keeps enemies that stand together from striking together.
    this.attackCooldownSeconds = Math.random() * this.definition.attackCooldownSeconds;
    if (isRooted) this.emerge(WARNING_SECONDS);
  }

  emerge(seconds: number): void {
    this.emergeSeconds = seconds;
  }

  isActiveThreat(): boolean {
    return this.emergeSeconds === 0 && this.stunSeconds === 0;
  }

  /** Returns whether a touch counts now. After a bite the enemy pauses, so that the worker can get away. */
  consumeContactHit(): boolean {
    if (!this.isActiveThreat() || this.contactCooldownSeconds > 0) return false;
    const { contactCooldownSeconds, postAttackPauseSeconds } = this.definition;
    this.contactCooldownSeconds = contactCooldownSeconds;
    if (postAttackPauseSeconds > 0) {
      this.breakOffAttack(postAttackPauseSeconds);
      this.restSeconds = postAttackPauseSeconds;
      this.motion = 'idle';
    }
    return true;
  }

  /** Updates an enemy that can see the worker; `lure` draws it away from him. */
  update(
    dt: number,
    player: Readonly<Point>,
    awakeningPoints: number,
    lure: Readonly<Point> | null,
    isFrozen: boolean,
    forceNotice: boolean,
  ): void {
    this.countDown(dt);
    if (isFrozen || this.waitIfHeldUp(dt)) return;
    const { behaviour, definition } = this;
    const isLured = lure !== null && !behaviour.isRelentless;
    const target = isLured ? lure : player;
    const boldness = this.boldnessAt(awakeningPoints);
    if (behaviour.attack && this.attackPhase) {
      this.continueAttack(dt, behaviour.attack, target, isLured, boldness);
      return;
    }

    const distance = distanceBetween(this.navigation.position, target);
    const isNoticed = forceNotice || isLured || behaviour.isRelentless || distance < definition.noticeRange;
    if (isNoticed) this.pursuitMemorySeconds = PURSUIT_MEMORY_SECONDS;
    if (this.pursuitMemorySeconds === 0) {
      this.wander(dt);
      return;
    }
    const canStrike = distance < definition.attackRange && this.attackCooldownSeconds === 0;
    if (behaviour.attack && canStrike && !this.navigation.isNavigationPathBlocked(target)) {
      this.startAttack(behaviour.attack, target, isLured);
      return;
    }
    this.pursue(dt, target, isLured, boldness);
  }

  /** Updates the enemy while the worker hides: it searches near `lastSeenPoint`, if there is one. */
  updateLostSight(dt: number, lastSeenPoint: Readonly<Point> | null, isFrozen: boolean): void {
    this.countDown(dt);
    if (isFrozen || this.waitIfHeldUp(dt)) return;
    if (this.attackPhase === 'rush') this.breakOffAttack(BROKEN_ATTACK_SECONDS);
    this.attackPhase = null;
    this.stray(dt);
    const distance = lastSeenPoint ? distanceBetween(this.navigation.position, lastSeenPoint) : 0;
    if (lastSeenPoint && distance > SEARCH_RADIUS) {
      this.navigation.blendVelocityToward(
        lastSeenPoint,
        perFrame(clamp((distance - SEARCH_RADIUS) / 150, 0.08, 0.28), dt),
      );
    }
    const size = 1 + this.swing(9) * 0.04;
    this.show('distracted', '?', 'walking', size, size);
    this.walk(dt, this.behaviour.searchPace);
  }

  /** Updates a chase along the worker's trail, at the speed given by the caller. */
  updateTrailChase(dt: number, point: Readonly<Point>, speed: number, isFrozen: boolean): void {
    this.countDown(dt);
    if (isFrozen || this.waitIfHeldUp(dt)) return;
    this.showHunting('alerted', '!');
    if (distanceBetween(this.navigation.position, point) <= TRAIL_REACH) return;
    this.navigation.blendVelocityToward(point, clamp(TRAIL_TURN_RATE * dt, 0, TRAIL_TURN_MAX));
    this.run(speed * dt);
  }

  /** These timers also run while the enemy is frozen. */
  private countDown(dt: number): void {
    this.ageSeconds += dt;
    this.attackCooldownSeconds = Math.max(0, this.attackCooldownSeconds - dt);
    this.contactCooldownSeconds = Math.max(0, this.contactCooldownSeconds - dt);
    this.restSeconds = Math.max(0, this.restSeconds - dt);
    this.pursuitMemorySeconds = Math.max(0, this.pursuitMemorySeconds - dt);
  }

  /** Returns whether the enemy must stay: emerging, rooted, dazed, or pausing after a bite. */
  private waitIfHeldUp(dt: number): boolean {
    const { isRooted } = this.behaviour;
    if (this.emergeSeconds > 0) {
      this.emergeSeconds = Math.max(0, this.emergeSeconds - dt);
      if (isRooted) this.show('warning', '!', 'idle');
      else this.show('idle', '', 'idle');
    } else if (isRooted) {
      this.show('active', '', 'idle');
    } else if (this.stunSeconds > 0) {
      this.stunSeconds = Math.max(0, this.stunSeconds - dt);
      this.show('stunned', '?', 'idle', 1.05, 0.92, 0.16 * Math.sin(13 * this.ageSeconds));
    } else if (this.restSeconds > 0) {
      this.show('idle', '', 'idle');
    } else {
      return false;
    }
    return true;
  }

  private startAttack(attack: Readonly<HazardAttack>, target: Readonly<Point>, isLured: boolean): void {
    this.attackPhase = 'windUp';
    this.phaseSeconds = attack.windUpSeconds;
    if (!attack.aimsLate) this.navigation.blendVelocityToward(target, 1);
    this.lookAlong(target.x - this.navigation.position.x);
    this.crouch(attack, isLured);
  }

  private continueAttack(
    dt: number,
    attack: Readonly<HazardAttack>,
    target: Readonly<Point>,
    isLured: boolean,
    boldness: number,
  ): void {
    this.phaseSeconds = Math.max(0, this.phaseSeconds - dt);
    const isOver = this.phaseSeconds === 0;
    if (this.attackPhase === 'windUp') {
      this.crouch(attack, isLured);
      if (!isOver) return;
      if (attack.aimsLate) this.navigation.blendVelocityToward(target, 1);
      this.attackPhase = 'rush';
      this.phaseSeconds = attack.rushSeconds;
      return;
    }
    this.show(attack.rushState, '!', attack.rushMotion, attack.rushWidth, attack.rushHeight);
    this.walk(dt, attack.rushPace * boldness);
    if (!isOver) return;
    this.attackPhase = null;
    this.attackCooldownSeconds = this.definition.attackCooldownSeconds;
    if (attack.endsDazed) this.stunSeconds = this.definition.stunDurationSeconds;
  }

  private breakOffAttack(cooldownSeconds: number): void {
    this.attackPhase = null;
    this.attackCooldownSeconds = Math.max(this.attackCooldownSeconds, cooldownSeconds);
  }

  private crouch({ crouch, windUpMotion }: Readonly<HazardAttack>, isLured: boolean): void {
    const swing = 0.5 + 0.5 * Math.sin(crouch.tremble * this.ageSeconds);
    const width = crouch.width + crouch.widthSwing * swing;
    const height = crouch.height + crouch.heightSwing * swing;
    this.show(isLured ? 'distracted' : 'attacking', isLured ? '?' : '!', windUpMotion, width, height);
  }

  private pursue(dt: number, target: Readonly<Point>, isLured: boolean, boldness: number): void {
    const { behaviour } = this;
    if (!behaviour.isRelentless) this.stray(dt);
    const goal = behaviour.isSwarming ? this.swarmAround(target, isLured) : target;
    this.navigation.blendVelocityToward(goal, perFrame(isLured ? this.lureTurn : behaviour.turn, dt));
    this.showHunting(isLured ? 'distracted' : 'alerted', isLured ? '?' : '!');
    this.walk(dt, (isLured ? behaviour.lurePace : behaviour.pace) * boldness);
  }

  private wander(dt: number): void {
    this.stray(dt);
    this.show('idle', '', 'walking');
    this.walk(dt, this.behaviour.wanderPace);
  }

  private stray(dt: number): void {
    this.straySeconds -= dt;
    if (this.straySeconds > 0) return;
    this.navigation.turnBy(randomBetween(-0.9, 0.9));
    this.straySeconds = randomBetween(0.65, 1.45);
  }

  private swarmAround(target: Readonly<Point>, isLured: boolean): Readonly<Point> {
    const angle = this.swarmPhase + this.ageSeconds * (isLured ? SWARM_LURE_PACE : SWARM_PACE);
    this.swarmPoint.x = target.x + Math.cos(angle) * this.swarmRadius;
    this.swarmPoint.y = target.y + Math.sin(0.87 * angle) * this.swarmRadius * 0.72;
    return this.swarmPoint;
  }

  private boldnessAt(awakeningPoints: number): number {
    const { boldness } = this.behaviour;
    if (boldness) for (const { points, pace } of boldness) if (awakeningPoints >= points) return pace;
    return 1;
  }

  private walk(dt: number, pace: number): void {
    this.run(this.definition.speed * this.speedMultiplier * pace * dt);
  }

  private run(distance: number): void {
    this.navigation.move(distance);
    this.lookAlong(this.navigation.heading.x);
  }

  private lookAlong(x: number): void {
    if (Math.abs(x) >= LEAST_SIDEWAYS) this.facing = Math.sign(x);
  }

  private showHunting(state: HazardState, mark: HazardMark): void {
    const size = this.behaviour.isSwarming ? 1 + this.swing(11) * 0.08 : 1;
    this.show(state, mark, 'walking', size, size);
  }

  private show(state: HazardState, mark: HazardMark, motion: HazardMotion, width = 1, height = 1, turn = 0): void {
    this.state = state;
    this.mark = mark;
    this.motion = motion;
    this.pose.width = width;
    this.pose.height = height;
    this.pose.turn = turn;
  }

  private swing(rate: number): number {
    return Math.sin(rate * this.ageSeconds + this.swarmPhase);
  }
}

/** Converts a share per 1/60 s into the share for this frame, so that turning does not depend on the frame rate. */
function perFrame(share: number, dt: number): number {
  return 1 - (1 - share) ** (60 * dt);
}
