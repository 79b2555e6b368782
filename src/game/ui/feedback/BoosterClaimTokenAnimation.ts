import type { PointData } from 'pixi.js';
import { Container } from 'pixi.js';
import { easeInCubic, easeInOutCubic, easeOutBack, easeOutCubic, swell } from '../../core/Easing.ts';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { quadraticBezierPoint } from '../../core/Geometry.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { BoosterId } from '../../systems/Boosters.ts';
import { BOOSTERS } from '../../systems/Boosters.ts';
import type { Motion } from '../motion/MotionClock.ts';
import { MotionClock } from '../motion/MotionClock.ts';
import { BACKDROP_ALPHA, createBackdrop } from '../widgets/BackdropFade.ts';
import type { BoosterClaimTokenRecord } from './BoosterClaimToken.ts';
import { CLAIM_TOKEN_TIMING, claimTokenRingPoint, createBoosterClaimTokens } from './BoosterClaimToken.ts';

/** Waiting places of the first three tokens, as shares of the screen. Others form a ring in the middle. */
const WAITING_PLACES: readonly Readonly<Point>[] = [
  { x: 0.28, y: 0.52 },
  { x: 0.5, y: 0.34 },
  { x: 0.72, y: 0.56 },
];
/** Where tokens fly whose target is not on the screen. */
const DEFAULT_TARGET = { x: DESIGN_WIDTH / 2, y: 0.8 * DESIGN_HEIGHT };

/** Share of the flight after which a token triggers the impact of its target, and after which it fades out. */
const IMPACT_AT = 0.9;
const FADES_AT = 0.76;
/** Opacity of the dim backdrop over a dialog, whose slots must stay visible. */
const DIM_OVER_DIALOG = 0.5;

export interface BoosterClaimTokenAnimationOptions {
  boosterId: BoosterId;
  quantity: number;
  /** Whether the screen is still dim from what was shown before, so that the backdrop needs no fade-in. */
  isDimAlready?: boolean;
  /** Whether a dialog is open below. It stays dim at the end, because another gift or a lesson follows. */
  isOverDialog?: boolean;
  /** Called every frame, because the target may move. */
  getTargetGlobalPoint: () => PointData | null;
  onTokenArrived?: () => void;
  /** Called once, at the end. The owner then destroys the animation. */
  onFinished: () => void;
}

/** Shows new boosters on the dimmed screen and lets them fly to where they are used. */
export class BoosterClaimTokenAnimation extends Container implements Motion {
  private readonly blocker = createBackdrop({ label: 'booster-claim-token-blocker' });
  private readonly tokens: readonly BoosterClaimTokenRecord[];
  private readonly target: Point = { x: 0, y: 0 };
  private readonly start: Point = { x: 0, y: 0 };
  private readonly control: Point = { x: 0, y: 0 };
  private elapsedMs = 0;

  constructor(private readonly options: BoosterClaimTokenAnimationOptions) {
    const { boosterId, quantity } = options;
    super({ label: `booster-claim-token-animation-${boosterId}` });
    this.tokens = createBoosterClaimTokens(boosterId, getPicture(BOOSTERS[boosterId].icon), quantity);
    this.addChild(this.blocker, ...this.tokens.map(({ token }) => token));
    MotionClock.join(this, this);
  }

  override destroy(): void {
    super.destroy({ children: true });
  }

  update(dt: number): boolean {
    if (this.destroyed) return true;
    const { flightStart, flightStagger, flight, pause, blockerFade } = CLAIM_TOKEN_TIMING;
    this.elapsedMs += 1000 * dt;
    const target = this.options.getTargetGlobalPoint();
    if (target) this.toLocal(target, undefined, this.target);
    else Object.assign(this.target, DEFAULT_TARGET);
    for (const [index, record] of this.tokens.entries()) this.renderToken(record, index);
    const lastLanding = flightStart + flightStagger * (this.tokens.length - 1) + flight;
    const brightness = easeInCubic((this.elapsedMs - lastLanding - pause) / blockerFade);
    const { isDimAlready, isOverDialog } = this.options;
    const dusk = isDimAlready ? 1 : easeOutCubic(this.elapsedMs / blockerFade);
    this.blocker.alpha = isOverDialog ? DIM_OVER_DIALOG * dusk : BACKDROP_ALPHA * Math.min(dusk, 1 - brightness);
    if (brightness < 1) return false;
    this.options.onFinished();
    return true;
  }

  private renderToken(record: BoosterClaimTokenRecord, index: number): void {
    const { appearStagger, intro, flightStart, flightStagger, flight } = CLAIM_TOKEN_TIMING;
    const { token, jitterX } = record;
    const age = this.elapsedMs - appearStagger * index;
    token.visible = age >= 0;
    if (!token.visible) return;
    const start = this.findStartPoint(record, index);
    const takeoff = flightStart + flightStagger * index;
    // A waiting token bobs, and flies off from where it has bobbed to.
    start.y += 5 * Math.sin((Math.min(this.elapsedMs, takeoff) + 10 * jitterX) / 230);
    if (this.elapsedMs >= takeoff) {
      this.fly(record, start, Math.min(1, (this.elapsedMs - takeoff) / flight));
      return;
    }
    const height = easeOutBack(age / intro);
    token.position.set(start.x, start.y + 54 * (1 - height));
    token.scale.set(Math.max(0, 0.32 + 0.68 * height));
    token.alpha = easeOutCubic(age / 140);
    token.rotation = -0.14 * (1 - height) + 0.0004 * jitterX;
  }

  private fly(record: BoosterClaimTokenRecord, start: Readonly<Point>, t: number): void {
    const { token, jitterX, arcLift } = record;
    const { control, target } = this;
    control.x = (start.x + target.x) / 2 + 0.28 * jitterX;
    control.y = Math.min(start.y, target.y) - arcLift;
    quadraticBezierPoint(start, control, target, easeInOutCubic(t), token.position);
    token.scale.set(1 - 0.96 * t ** 3);
    token.alpha = 1 - easeInCubic((t - FADES_AT) / (1 - FADES_AT));
    token.rotation = 0.16 * swell(t);
    if (t < IMPACT_AT || record.hasTriggeredImpact) return;
    record.hasTriggeredImpact = true;
    this.options.onTokenArrived?.();
  }

  /** The returned point is reused by the next call. */
  private findStartPoint({ jitterX, jitterY }: BoosterClaimTokenRecord, index: number): Point {
    const place = WAITING_PLACES[index] ?? claimTokenRingPoint(index, this.tokens.length, 1, 1);
    this.start.x = place.x * DESIGN_WIDTH + jitterX;
    this.start.y = place.y * DESIGN_HEIGHT + jitterY;
    return this.start;
  }
}
