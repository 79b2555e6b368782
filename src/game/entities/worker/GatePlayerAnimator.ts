/*
 * Animates the worker's jumps out of and into a gate. Each start method stores a jump whose clock
 * begins below zero by the hatch delay, and the matching update, called every frame, waits, moves
 * the worker along an arc and finally clears the jump. Both jumps write the same worker's
 * position, scale, alpha and visual pose, and share the path and glow helpers.
 */
import type { Container } from 'pixi.js';
import { easeInOutCubic } from '../../core/Easing.ts';
import type { Point } from '../../core/Geometry.ts';
import { clamp, lerp } from '../../core/Numbers.ts';
import { audioManager } from '../../engine/sound/AudioManager.ts';
import type { GateRect } from '../../levels/LevelDefinition.ts';
import type { EntranceView } from '../../world/decor/EntranceView.ts';
import type { PlayerWorker } from './PlayerWorker.ts';

const HOP_SECONDS = 0.58;
const HOP_HEIGHT = 34;
const HOP_START_SCALE = 0.62;
/** Distance from the gate's upper edge up to the place where the worker lands. */
const LANDING_DISTANCE = 54;

const DIVE_SECONDS = 0.68;
const DIVE_HEIGHT = 38;
const DIVE_SHRINK = 0.42;
const CLOSING_FALLBACK_SECONDS = 0.28;
const AFTER_DIVE_SECONDS = 0.12;

export interface GateJumpRequest {
  gateZone: Readonly<GateRect>;
  entrance?: EntranceView | null;
  /** The animation raises the alpha of the glow but never lowers it. */
  gateGlow?: Container | null;
}

interface GateJump {
  entrance: EntranceView | null;
  glow: Container | null;
  from: Point;
  to: Point;
  /** Negative while the worker still waits for the hatch to open. */
  seconds: number;
}

/** Lets the worker hop out of the burrow when a run begins, and dive back into it with the harvest. */
export class GatePlayerAnimator {
  private hop: GateJump | null = null;
  /**
   * Keeps the worker's scale at the start, because the shrinking is computed from it each frame,
   * and whether the dive has left the ground yet.
   */
  private dive: (GateJump & { fromScale: Point; isUnderWay: boolean }) | null = null;

  constructor(private readonly worker: PlayerWorker) {}

  get isEntranceHopActive(): boolean {
    return this.hop !== null;
  }

  get isExtractionDiveActive(): boolean {
    return this.dive !== null;
  }

  startEntranceHop({
    gateZone,
    entrance = null,
    gateGlow: glow = null,
    landing,
  }: GateJumpRequest & { landing?: Readonly<Point> }): void {
    const x = gateZone.x + gateZone.width / 2;
    const from = { x, y: gateZone.y + gateZone.height - 4 };
    // The hop begins a little past half of the opening: 0.4 s gives 0.22 s. Without an entrance
    // the 0 is raised to 0.12 s.
    const delay = clamp((entrance?.playOpeningThenIdle() ?? 0) * 0.55, 0.12, 0.28);
    const to = landing ? { x: landing.x, y: landing.y } : { x, y: gateZone.y - LANDING_DISTANCE };
    this.hop = { entrance, glow, from, to, seconds: -delay };

    const { worker } = this;
    worker.position.copyFrom(from);
    worker.scale.set(HOP_START_SCALE);
    // Transparent but visible: the worker stays unseen during the delay and fades in once the
    // clock passes zero.
    worker.alpha = 0;
    worker.rotation = 0;
    worker.visible = true;
    worker.resetGroundedVisuals();
    worker.setGroundShadowVisible(false);
    worker.playSpawnHop();
  }

  /** Returns whether the hop is still running. */
  updateEntranceHop(dt: number): boolean {
    const { hop, worker } = this;
    if (!hop) return false;
    hop.seconds += dt;
    if (hop.seconds < 0) {
      brighten(hop.glow, 0.42);
      return true;
    }
    // A long frame cannot overshoot, since t stops at 1 and the last pose is the landing.
    const t = Math.min(1, hop.seconds / HOP_SECONDS);
    const air = Math.sin(t * Math.PI);
    this.moveAlong(hop, t, air * HOP_HEIGHT);
    brighten(hop.glow, 0.42 + 0.2 * air);
    worker.setGroundShadowVisible(true);
    worker.setVisualRotation(-0.05 * air);
    // Fully opaque after the first quarter of the hop.
    worker.alpha = Math.min(1, 4 * t);
    // Stretches during the first 18% of the hop and squashes during the last 28%; both terms are
    // back near zero at the landing.
    const stretch = 0.08 * Math.sin(Math.min(1, t / 0.18) * Math.PI);
    const squash = 0.06 * Math.sin(Math.max(0, (t - 0.72) / 0.28) * Math.PI);
    worker.scale.set(lerp(HOP_START_SCALE, 1, easeInOutCubic(t)) + stretch - squash);
    if (t < 1) return true;

    // Removes the tiny remainder that the sine terms leave at t = 1.
    worker.scale.set(1);
    worker.resetGroundedVisuals();
    hop.entrance?.playClosingThenIdle();
    this.hop = null;
    return false;
  }

  /** Returns the duration in seconds, until the hatch is closed again. */
  startExtractionDive({
    gateZone,
    entrance = null,
    gateGlow: glow = null,
    playDoorOpenSfx = true,
  }: GateJumpRequest & { playDoorOpenSfx?: boolean }): number {
    if (playDoorOpenSfx) audioManager.play('door-open');
    const { worker } = this;
    // Unlike the hop, a dive without an entrance starts with no delay.
    const delay = entrance ? clamp(entrance.playOpeningThenIdle(), 0.18, 0.5) : 0;
    const closing = entrance?.getAnimationDuration('closing', CLOSING_FALLBACK_SECONDS) ?? 0;
    this.dive = {
      entrance,
      glow,
      from: { x: worker.x, y: worker.y },
      to: { x: gateZone.x + gateZone.width / 2, y: gateZone.y + gateZone.height - 2 },
      seconds: -delay,
      fromScale: { x: worker.scale.x || 1, y: worker.scale.y || 1 },
      isUnderWay: false,
    };
    // An opening of 0.3 s and a closing of 0.28 s give 0.3 + 0.68 + 0.28 + 0.12 = 1.38 s. This is
    // longer than updateExtractionDive returns true, as that ends when the closing begins.
    return delay + DIVE_SECONDS + closing + AFTER_DIVE_SECONDS;
  }

  /** Returns whether the dive is still running. */
  updateExtractionDive(dt: number): boolean {
    const { dive, worker } = this;
    if (!dive) return false;
    dive.seconds += dt;
    if (dive.seconds < 0) {
      brighten(dive.glow, 0.62);
      return true;
    }
    // The flag is set right after, so the sound plays once, on the first frame past the delay.
    if (!dive.isUnderWay) audioManager.play('enter-cave');
    dive.isUnderWay = true;

    const t = Math.min(1, dive.seconds / DIVE_SECONDS);
    const air = Math.sin(t * Math.PI);
    this.moveAlong(dive, t, air * DIVE_HEIGHT);
    brighten(dive.glow, 0.62 + 0.22 * air);
    worker.setGroundShadowVisible(true);
    worker.setVisualRotation(0.12 * air);
    // Opaque until 58% of the dive, then down to 0.22 at the end; hiding the worker below removes
    // the rest.
    worker.alpha = 1 - 0.78 * Math.max(0, (t - 0.58) / 0.42);
    const size = 1 - DIVE_SHRINK * easeInOutCubic(t);
    worker.scale.set(dive.fromScale.x * size, dive.fromScale.y * size);
    if (t < 1) return true;

    // The worker is left shrunk and faint; startEntranceHop sets scale, alpha and visibility
    // again.
    worker.visible = false;
    worker.resetGroundedVisuals();
    audioManager.play('door-close');
    dive.entrance?.playClosingThenIdle();
    this.dive = null;
    return false;
  }

  private moveAlong({ from, to }: GateJump, t: number, height: number): void {
    // Only the ground path is eased. The height comes from the caller's plain t, so the arc peaks
    // at t = 0.5.
    const way = easeInOutCubic(t);
    this.worker.position.set(lerp(from.x, to.x, way), lerp(from.y, to.y, way));
    this.worker.setVisualElevation(height);
  }
}

function brighten(glow: Container | null, alpha: number): void {
  if (glow) glow.alpha = Math.max(glow.alpha, alpha);
}
