import type { PictureName } from '../../engine/PictureNames.ts';
import { BOOSTERS } from '../../systems/Boosters.ts';
import { formatDurationLabel, parseInfiniteBoosterType } from '../../systems/InfiniteBoosters.ts';
import type { Reward } from '../../systems/Reward.ts';

/** Icons of a shower of coins, whatever they are worth. */
export const COIN_SHOWER_COUNT = 10;

/** One thing of a reward, as players see it. */
export interface RewardPart {
  icon: PictureName;
  /** How much of it there is. */
  label: string;
  /** Free for a while, in place of a number of them. */
  isEndless?: boolean;
  /** Where it goes when it is given, and as how many icons. */
  target: 'currency' | 'energy' | 'start';
  count: number;
}

/** A bundle has a part for each of its boosters, all else is one thing. */
export function listRewardParts(reward: Reward): RewardPart[] {
  switch (reward.type) {
    case 'coins':
      return [{ icon: 'coin_currency', label: String(reward.amount), target: 'currency', count: COIN_SHOWER_COUNT }];
    case 'inGameBoosterBundle':
      return reward.boosters.flatMap((grant) => listRewardParts({ type: 'inGameBooster', ...grant }));
    case 'infiniteBooster':
      return [describeInfiniteBooster(reward.boosterType)];
    default: {
      const { boosterId, amount } = reward;
      return [{ icon: BOOSTERS[boosterId].icon, label: `x${amount}`, target: 'start', count: amount }];
    }
  }
}

function describeInfiniteBooster(type: string): RewardPart {
  const parsed = parseInfiniteBoosterType(type);
  if (!parsed) throw new Error(`Invalid infinite booster type: ${type}`);
  const { kind, durationLabel } = parsed;
  const isEnergy = kind === 'energy';
  return {
    icon: isEnergy ? 'home_currency_energy_icon' : BOOSTERS[kind].icon,
    label: formatDurationLabel(durationLabel),
    isEndless: true,
    target: isEnergy ? 'energy' : 'start',
    count: 1,
  };
}
