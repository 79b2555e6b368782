import type { PointData } from 'pixi.js';
import type { Reward } from '../systems/Reward.ts';
import { listRewardParts } from '../ui/feedback/RewardIcons.ts';
import type { GameContext } from './GameContext.ts';
import type { HomeReward } from './HomeRewardFlow.ts';

/** Distance between the start positions of several rewards. */
const SPREAD = 10;
/** Maximum number of icons for each kind of booster. */
export const MAX_BOOSTER_ICONS = 5;

export interface ClaimReport {
  type: string;
  name: string;
  /** Source of the coins, if the reward has any. */
  originType: string;
}

/** Reports a reward to analytics. It must be in the save already. */
export function reportRewardClaim(game: GameContext, reward: Reward, { type, name, originType }: ClaimReport): void {
  const { saveData, services } = game;
  const coins = reward.type === 'coins' ? reward.amount : null;
  services.reports.trackRewardClaim(type, name, coins);
  services.reports.trackCoinDelta(saveData.totalCurrency - (coins ?? 0), saveData.totalCurrency, {
    originType,
    origin: name,
  });
}

/** Lets a reward fly that the player has tapped for. He can go on tapping meanwhile. */
export function flyClaimedReward({ rewards }: GameContext, icons: readonly HomeReward[]): void {
  rewards.enqueueHomeRewardActions({
    takesTaps: true,
    start: () => {
      for (const icon of icons) rewards.fly(icon);
    },
    isOver: () => !rewards.isFlying,
  });
}

/** Returns the icons for these rewards. They fly together, by default from the title of the level. */
export function planRewardFlyouts(rewards: readonly Reward[], source?: PointData, delayMs = 0): HomeReward[] {
  const parts = rewards.flatMap(listRewardParts);
  return parts.map(({ icon, target, count }, index) => {
    const shift = (index - (parts.length - 1) / 2) * SPREAD;
    const sourceGlobal = source && { x: source.x + shift, y: source.y };
    const limit = target === 'start' ? MAX_BOOSTER_ICONS : count;
    return { icon, target, count: Math.min(count, limit), sourceGlobal, delayMs };
  });
}
