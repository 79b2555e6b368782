import type { PointData } from 'pixi.js';
import { Container, Graphics, Sprite } from 'pixi.js';
import { easeInCubic, easeInOutCubic, easeOutBack, easeOutCubic } from '../../core/Easing.ts';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { clamp, lerp, randomBetween } from '../../core/Numbers.ts';
import { getPicture } from '../../engine/Pictures.ts';
import type { BoosterId } from '../../systems/Boosters.ts';
import { BOOSTERS } from '../../systems/Boosters.ts';
import { fitSpriteScale } from '../layout/SpriteFit.ts';
import type { ArcFlight } from '../motion/ArcFlight.ts';
import { poseOnArc } from '../motion/ArcFlight.ts';
import type { Motion } from '../motion/MotionClock.ts';
import { MotionClock } from '../motion/MotionClock.ts';

const MAX_TOKENS = 6;
const TOKEN_SIZE = 78;

/** Times in milliseconds. Tokens pop up one after the other, and fly off in the same order. */
const CLAIM_TOKEN_TIMING = {
  appearStagger: 170,
  appear: 420,
  flightStart: 1000,
  flightStagger: 180,
  flight: 720,
  /** Time from the last landing until the screen starts to brighten. */
  pause: 80,
  blockerFade: 430,
} as const;

/** Waiting positions of the first three tokens, as shares of the screen. Others form a ring in the middle. */
const WAITING_PLACES: readonly Readonly<Point>[] = [
  { x: 0.28, y: 0.52 },
  { x: 0.5, y: 0.34 },
  { x: 0.72, y: 0.56 },
];

interface BoosterClaimToken {
  view: Container;
  place: Point;
  /** `from` follows the bobbing token until it flies off. */
  flight: ArcFlight & { from: Point };
  hasLanded: boolean;
}

export interface BoosterClaimTokenAnimationOptions {
  boosterId: BoosterId;
  quantity: number;
  /** Whether a dialog has just dimmed the screen, so that the dim backdrop needs no fade-in. */
  isDimAlready?: boolean;
  /** Called every frame, because the target may move. */
  getTargetGlobalPoint: () => PointData;
  onTokenArrived?: () => void;
}

/** Shows new boosters on the dimmed screen and lets them fly to where they are used. Destroys itself at the end. */
export class BoosterClaimTokenAnimation extends Container implements Motion {
  private readonly blocker = new Graphics({ label: 'booster-claim-token-blocker', eventMode: 'static' });
  private readonly tokens: readonly BoosterClaimToken[];
  private readonly target: Point = { x: 0, y: 0 };
  private elapsedMs = 0;

  constructor(private readonly present: BoosterClaimTokenAnimationOptions) {
    super({ label: 'booster-claim-token-animation' });
    const count = clamp(Math.floor(present.quantity), 1, MAX_TOKENS);
    this.blocker.rect(0, 0, DESIGN_WIDTH, DESIGN_HEIGHT).fill({ color: 0x1b1238, alpha: 0.66 });
    this.addChild(this.blocker);
    this.tokens = Array.from({ length: count }, (_, index) => this.createToken(index, count));
    MotionClock.join(this, this);
  }

  override destroy(): void {
    super.destroy({ children: true });
  }

  update(dt: number): boolean {
    if (this.destroyed) return true;
    const { flightStart, flightStagger, flight, pause, blockerFade } = CLAIM_TOKEN_TIMING;
    this.elapsedMs += 1000 * dt;
    this.toLocal(this.present.getTargetGlobalPoint(), undefined, this.target);
    for (const [index, token] of this.tokens.entries()) this.pose(token, index);
    const lastLanding = flightStart + flightStagger * (this.tokens.length - 1) + flight;
    const brightness = easeInCubic((this.elapsedMs - lastLanding - pause) / blockerFade);
    const dusk = this.present.isDimAlready ? 1 : easeOutCubic(this.elapsedMs / blockerFade);
    this.blocker.alpha = Math.min(dusk, 1 - brightness);
    if (brightness < 1) return false;
    this.destroy();
    return true;
  }

  private createToken(index: number, count: number): BoosterClaimToken {
    const icon = new Sprite({ texture: getPicture(BOOSTERS[this.present.boosterId].icon), anchor: 0.5 });
    fitSpriteScale(icon, TOKEN_SIZE, TOKEN_SIZE);
    const view = new Container({ label: 'booster-claim-token', visible: false, children: [icon] });
    const { x, y } = WAITING_PLACES[index] ?? claimTokenRingPoint(index, count);
    const place = {
      x: x * DESIGN_WIDTH + randomBetween(-14, 14),
      y: y * DESIGN_HEIGHT + randomBetween(-12, 12),
    };
    const flight = {
      from: { ...place },
      to: this.target,
      height: randomBetween(55, 80),
      ease: easeInOutCubic,
      spin: 0.16,
      startScale: 1,
      endScale: 0.3,
      peakScale: 0,
    };
    this.addChild(view);
    return { view, place, flight, hasLanded: false };
  }

  private pose(token: BoosterClaimToken, index: number): void {
    const { appearStagger, appear, flightStart, flightStagger, flight } = CLAIM_TOKEN_TIMING;
    const { view, place, flight: way } = token;
    const age = this.elapsedMs - appearStagger * index;
    const flightAge = this.elapsedMs - flightStart - flightStagger * index;
    view.visible = age >= 0 && !token.hasLanded;
    if (!view.visible) return;
    if (flightAge >= 0) {
      const t = Math.min(1, flightAge / flight);
      poseOnArc(view, way, t);
      if (t === 1) this.land(token);
      return;
    }
    const height = easeOutBack(age / appear);
    // Each token bobs with a phase of its own.
    way.from.y = place.y + 54 * (1 - height) + 5 * Math.sin((age + place.x) / 230);
    view.position.copyFrom(way.from);
    view.scale.set(lerp(0.32, 1, height));
    view.alpha = easeOutCubic(age / 140);
  }

  private land(token: BoosterClaimToken): void {
    token.hasLanded = true;
    token.view.visible = false;
    this.present.onTokenArrived?.();
  }
}

function claimTokenRingPoint(index: number, count: number): Point {
  const angle = -Math.PI / 2 + (2 * Math.PI * index) / count;
  return { x: 0.5 + 0.26 * Math.cos(angle), y: 0.48 + 0.15 * Math.sin(angle) };
}
