import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import { BOOSTERS } from '../../systems/Boosters.ts';
import { infiniteBoosterIconKey } from '../../systems/InfiniteBoosterOffers.ts';
import type { InfiniteBoosterKind } from '../../systems/InfiniteBoosters.ts';
import { formatDurationLabel, parseInfiniteBoosterType } from '../../systems/InfiniteBoosters.ts';
import type { Reward } from '../../systems/Reward.ts';

/** Number of icons that fly for a coin reward, whatever its amount. */
export const COIN_FLYOUT_COUNT = 10;

/** One item of a reward, as the player sees it. */
export interface RewardPart {
  icon: PictureName;
  /** Amount or duration, as a text. */
  label: string;
  /** Whether the player gets unlimited use for some time, instead of a number of pieces. */
  isInfinite?: boolean;
  /** Where the icons fly to when the reward is given. `count` is their number. */
  target: 'currency' | 'energy' | 'start';
  count: number;
}

/** Returns one part for each booster of a bundle, and a single part for all other rewards. */
export function listRewardParts(reward: Reward): RewardPart[] {
  switch (reward.type) {
    case 'coins':
      return [{ icon: 'coin_currency', label: String(reward.amount), target: 'currency', count: COIN_FLYOUT_COUNT }];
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
  if (!parsed) throw new Error(`Invalid infinite booster reward type: ${type}`);
  const { kind, durationLabel } = parsed;
  return {
    icon: infiniteBoosterIconKey(type),
    label: formatDurationLabel(durationLabel),
    isInfinite: true,
    target: infiniteBoosterFlyoutTarget(kind),
    count: 1,
  };
}

export function infiniteBoosterFlyoutTarget(kind: InfiniteBoosterKind): RewardPart['target'] {
  return kind === 'energy' ? 'energy' : 'start';
}
