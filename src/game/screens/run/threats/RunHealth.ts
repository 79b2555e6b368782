import { Graphics } from 'pixi.js';
import type { HazardContactProfile } from '../../../entities/hazards/Hazard.ts';
import type { DroppedBags } from '../harvest/DroppedBags.ts';
import type { RunBasics } from '../RunBasics.ts';
import type { PlayOnProtectionVisualState } from '../rules/PlayOnProtection.ts';
import {
  isPlayOnProtectionActive,
  playOnProtectionVisualState,
  requirePlayOnProtectionSeconds,
  tickPlayOnProtection,
} from '../rules/PlayOnProtection.ts';
import { RUN_MAX_HEALTH } from '../rules/RunTuning.ts';

/** Length of the protection after a paid Play On, counted from the player's first step. */
export const PAID_PLAY_ON_PROTECTION_SECONDS = 1;
/** Longest time that the protection waits for that step, because the enemy still stands beside him. */
const FIRST_STEP_SECONDS = 2;

const PLAY_ON_HEALTH = 3;
const PLAY_ON_HIT_COOLDOWN_SECONDS = 1;
/** Time from the last hit to the next regained point of health, and from one point to the next. */
const HEALTH_REGEN_SECONDS = 15;
/** Hits within this time of each other count together, and every second one makes the worker drop a bag. */
const HAZARD_HIT_COMBO_SECONDS = 2.5;
const HITS_PER_DROPPED_BAG = 2;
const HITS_PER_DROPPED_BAG_WITH_ROPE = 5;

const SHIELD_HEIGHT = 24;
const SHIELD_COLOR = 0x7ee8ff;
const SHIELD_RING_COLOR = 0xffdf6e;

interface RunHealthNeeds extends Pick<RunBasics, 'facts' | 'state' | 'worker' | 'layers' | 'camera' | 'floats'> {
  bags: DroppedBags;
}

/** Manages the worker's health, the effects of hits, and the short protection after a paid Play On. */
export class RunHealth {
  playerHealth = RUN_MAX_HEALTH;
  /** Time until the next point of health is regained; 0 while none is due. */
  private regenSeconds = 0;
  private hitCooldownSeconds = 0;
  private comboSeconds = 0;
  private comboHits = 0;
  private readonly hitsPerDroppedBag: number;
  private protectionSeconds = 0;
  private protectionDuration = PAID_PLAY_ON_PROTECTION_SECONDS;
  /** Time for which the protection still waits for the first step. */
  private waitingSeconds = 0;
  private readonly shield = new Graphics({
    label: 'paid-play-on-protection-visual',
    eventMode: 'none',
    visible: false,
  });
  private readonly shieldState: PlayOnProtectionVisualState = { visible: false, alpha: 0, pulse: 0, remainingRatio: 0 };

  constructor(private readonly needs: RunHealthNeeds) {
    const { ropeActive } = needs.facts.outerBoosters;
    this.hitsPerDroppedBag = ropeActive ? HITS_PER_DROPPED_BAG_WITH_ROPE : HITS_PER_DROPPED_BAG;
    const { worldReadable } = needs.layers;
    worldReadable.addChildAt(this.shield, worldReadable.getChildIndex(needs.worker) + 1);
  }

  get canBeHit(): boolean {
    return this.hitCooldownSeconds <= 0 && !this.isPaidPlayOnProtectionActive();
  }

  startHitCooldown(seconds: number): void {
    this.hitCooldownSeconds = seconds;
  }

  /** Takes health, may make the worker drop a bag, and ends the run when no health is left. */
  applyEnemyHit({ damage, dropsBag }: Readonly<Pick<HazardContactProfile, 'damage' | 'dropsBag'>>): void {
    if (this.isPaidPlayOnProtectionActive()) return;
    const { state, worker, camera, bags } = this.needs;
    const isHurt = damage > 0;
    if (isHurt) {
      this.playerHealth = Math.max(0, this.playerHealth - damage);
      this.regenSeconds = HEALTH_REGEN_SECONDS;
      worker.flashDamage();
    }
    if (this.comboSeconds <= 0) this.comboHits = 0;
    if (isHurt || dropsBag) this.comboHits++;
    this.comboSeconds = HAZARD_HIT_COMBO_SECONDS;

    if (isHurt) camera.triggerScreenPulse(0.16, 2.6);
    else camera.triggerScreenPulse(0.08, 1.4);
    if (dropsBag || (isHurt && this.comboHits % this.hitsPerDroppedBag === 0)) bags.dropTopBagFromHit();
    if (this.playerHealth === 0) state.finishRun('health');
  }

  update(dt: number): void {
    this.updateHealthRegen(dt);
    this.updatePaidPlayOnProtection(dt);
  }

  /** Also counts down the times between hits. */
  private updateHealthRegen(dt: number): void {
    this.hitCooldownSeconds = Math.max(0, this.hitCooldownSeconds - dt);
    this.comboSeconds = Math.max(0, this.comboSeconds - dt);
    if (this.regenSeconds <= 0) return;
    this.regenSeconds -= dt;
    if (this.regenSeconds > 0) return;
    this.playerHealth++;
    this.regenSeconds = this.playerHealth < RUN_MAX_HEALTH ? HEALTH_REGEN_SECONDS : 0;
    const { worker, floats } = this.needs;
    floats.showFloatingText('+1 HP', worker.x, worker.y - 58, 0xff4e92);
  }

  resetForPlayOn(): void {
    this.playerHealth = PLAY_ON_HEALTH;
    this.regenSeconds = 0;
    this.hitCooldownSeconds = Math.max(this.hitCooldownSeconds, PLAY_ON_HIT_COOLDOWN_SECONDS);
    this.comboSeconds = 0;
    this.protect(0);
  }

  /** The protection waits for the player's first step, but only for a moment. */
  startPaidPlayOnProtection(seconds = PAID_PLAY_ON_PROTECTION_SECONDS): void {
    this.protect(requirePlayOnProtectionSeconds(seconds));
    if (seconds === 0) return;
    this.waitingSeconds = FIRST_STEP_SECONDS;
    const { worker, floats } = this.needs;
    floats.showFloatingText('Protected!', worker.x, worker.y - 90, 0x9fffff);
  }

  private isPaidPlayOnProtectionActive(): boolean {
    return isPlayOnProtectionActive(this.protectionSeconds);
  }

  private updatePaidPlayOnProtection(dt: number): void {
    const { x, y } = this.needs.state.movementVector;
    this.waitingSeconds = x === 0 && y === 0 ? Math.max(0, this.waitingSeconds - dt) : 0;
    if (this.waitingSeconds === 0) this.protectionSeconds = tickPlayOnProtection(this.protectionSeconds, dt);
    this.updatePaidPlayOnProtectionVisual();
  }

  private protect(seconds: number): void {
    this.protectionSeconds = seconds;
    this.protectionDuration = seconds;
    this.updatePaidPlayOnProtectionVisual();
  }

  private updatePaidPlayOnProtectionVisual(): void {
    const { shield, needs } = this;
    const { visible, alpha, pulse } = playOnProtectionVisualState(
      this.protectionSeconds,
      this.protectionDuration,
      needs.state.pulseSeconds,
      this.shieldState,
    );
    shield.visible = visible;
    if (!visible) return;
    const radius = 48 + 3 * pulse;
    shield.position.set(needs.worker.x, needs.worker.y - SHIELD_HEIGHT);
    shield.alpha = alpha;
    shield
      .clear()
      .circle(0, 0, radius + 12)
      .fill({ color: SHIELD_COLOR, alpha: 0.16 + 0.08 * pulse })
      .circle(0, 0, radius)
      .fill({ color: SHIELD_COLOR, alpha: 0.08 })
      .circle(0, 0, radius)
      .stroke({ color: SHIELD_RING_COLOR, width: 3 + 1.5 * pulse, alpha: 0.52 + 0.22 * pulse });
  }
}
