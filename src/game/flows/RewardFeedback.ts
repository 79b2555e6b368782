import type { PointData } from 'pixi.js';
import type { Reward } from '../systems/Reward.ts';
import { listRewardParts } from '../ui/feedback/RewardIcons.ts';
import type { GameContext } from './GameContext.ts';
import type { HomeReward } from './HomeRewardFlow.ts';

/** Between the places where the icons of a bundle start. */
const SPREAD = 10;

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
    start: (home) => {
      for (const icon of icons) rewards.fly(icon, home);
    },
    isOver: () => !rewards.isFlying,
  });
}

/** What flies when a reward is given: the icons of a bundle fly together. */
export function planRewardFlyouts(reward: Reward, { x, y }: PointData, delayMs = 0): HomeReward[] {
  const parts = listRewardParts(reward);
  return parts.map(({ icon, target, count }, index) => {
    const sourceGlobal = { x: x + (index - (parts.length - 1) / 2) * SPREAD, y };
    return { icon, target, count, sourceGlobal, delayMs };
  });
}
