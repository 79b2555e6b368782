import type { PointData } from 'pixi.js';
import type { Reward } from '../systems/Reward.ts';
import { listRewardParts } from '../ui/feedback/RewardIcons.ts';
import type { GameContext } from './GameContext.ts';
import type { HomeReward } from './HomeRewardFlow.ts';

/** Between the places where the icons of a bundle start. */
const SPREAD = 10;
/** Of each kind of booster, however many were given. */
export const MAX_BOOSTER_ICONS = 5;

export interface ClaimReport {
  type: string;
  name: string;
  /** Where coins came from. */
  originType: string;
}

/** Tells of a reward that is in the save already. */
export function reportRewardClaim(game: GameContext, reward: Reward, { type, name, originType }: ClaimReport): void {
  const { save, services } = game;
  const coins = reward.type === 'coins' ? reward.amount : null;
  services.reports.trackRewardClaim(type, name, coins);
  services.reports.trackCoinDelta(save.totalCurrency - (coins ?? 0), save.totalCurrency, { originType, origin: name });
}

/** The player has tapped for it himself, and may go on while it flies. */
export function flyClaimedReward({ rewards }: GameContext, icons: readonly HomeReward[]): void {
  rewards.enqueue({
    takesTaps: true,
    start: () => {
      for (const icon of icons) rewards.fly(icon);
    },
    isOver: () => !rewards.isFlying,
  });
}

/** What flies when rewards are given: all at once, and out of the level's title where there is no other source. */
export function planRewardFlyouts(rewards: readonly Reward[], source?: PointData, delayMs = 0): HomeReward[] {
  const parts = rewards.flatMap(listRewardParts);
  return parts.map(({ icon, target, count }, index) => {
    const shift = (index - (parts.length - 1) / 2) * SPREAD;
    const sourceGlobal = source && { x: source.x + shift, y: source.y };
    const limit = target === 'start' ? MAX_BOOSTER_ICONS : count;
    return { icon, target, count: Math.min(count, limit), sourceGlobal, delayMs };
  });
}
