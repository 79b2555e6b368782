import type { Texture } from 'pixi.js';
import { Container, Sprite } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { stringHash31 } from '../../core/Hashing.ts';
import { clamp, lerp } from '../../core/Numbers.ts';
import type { BoosterId } from '../../systems/Boosters.ts';
import { fitSpriteScale } from '../layout/SpriteFit.ts';

/** Times in milliseconds, except for `tokenSize`. Tokens pop up one after the other, and fly off in the same order. */
export const CLAIM_TOKEN_TIMING = {
  tokenSize: 78,
  appearStagger: 170,
  intro: 420,
  flightStart: 1000,
  flightStagger: 180,
  flight: 720,
  /** Time from the last landing until the screen starts to brighten. */
  pause: 80,
  blockerFade: 430,
} as const;

const MAX_TOKENS = 6;
const SEED_STEP = 7919;

/** The icon of a booster that the player gets. */
export class BoosterClaimToken extends Container {
  private readonly icon: Sprite;

  constructor(texture: Texture, label: string) {
    super({ label, visible: false });
    this.icon = new Sprite({ texture, label: `${label}-icon`, anchor: 0.5, roundPixels: true });
    this.addChild(this.icon);
    this.applyLayout(CLAIM_TOKEN_TIMING.tokenSize);
  }

  applyLayout(size: number): void {
    fitSpriteScale(this.icon, size, size);
  }
}

export interface BoosterClaimTokenRecord {
  readonly token: BoosterClaimToken;
  /** Shift of the place where the token waits. */
  readonly jitterX: number;
  readonly jitterY: number;
  /** Height of the flight above both of its ends. */
  readonly arcLift: number;
  hasTriggeredImpact: boolean;
}

/** The tokens of a booster always get the same places and flights. */
export function createBoosterClaimTokens(
  boosterId: BoosterId,
  texture: Texture,
  quantity: number,
): BoosterClaimTokenRecord[] {
  const seed = stringHash31(boosterId) || 1;
  return Array.from({ length: clamp(Math.floor(quantity), 1, MAX_TOKENS) }, (_, index) => {
    const own = seed + index * SEED_STEP;
    return {
      token: new BoosterClaimToken(texture, `booster-claim-token-${boosterId}-${index}`),
      jitterX: hashedJitter(own, -14, 14),
      jitterY: hashedJitter(3 * own, -12, 12),
      arcLift: hashedJitter(5 * own, 110, 160),
      hasTriggeredImpact: false,
    };
  });
}

/** Returns the place of a token on a ring in the middle of an area of this size. */
export function claimTokenRingPoint(index: number, count: number, width: number, height: number): Point {
  const angle = -Math.PI / 2 + (2 * Math.PI * index) / Math.max(1, count);
  return { x: width * (0.5 + 0.26 * Math.cos(angle)), y: height * (0.48 + 0.15 * Math.sin(angle)) };
}

export function hashedJitter(seed: number, min: number, max: number): number {
  const noise = Math.sin(seed) * 10_000;
  return lerp(min, max, noise - Math.floor(noise));
}
