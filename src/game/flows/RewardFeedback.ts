import type { PointData } from 'pixi.js';
import type { Reward } from '../systems/Reward.ts';
import { listRewardParts } from '../ui/feedback/RewardIcons.ts';
import type { GameContext } from './GameContext.ts';
import type { HomeReward } from './HomeRewardFlow.ts';

/** Icons of one kind that fly for a reward. */
type RewardFlyout = Pick<HomeReward, 'icon' | 'count' | 'target' | 'iconSize'>;

/** Distance between the start positions of icons of different kinds. */
const REWARD_SPREAD = 10;
const PURCHASE_SPREAD = 12;

const BOOSTER_FLYOUT_ICON_SIZE = 48;
/** Maximum number of icons for each kind of booster in a purchase. */
export const MAX_BUNDLE_BOOSTER_FLYOUTS = 4;
const BUNDLE_ENERGY_FLYOUT_COUNT = 3;

export interface ClaimReport {
  type: string;
  name: string;
  /** Source of the coins, if the reward has any. */
  originType: string;
}

/** Reports a reward to analytics. It must be in the save already. */
export function reportRewardClaim(
  game: Pick<GameContext, 'saveData' | 'services'>,
  reward: Reward,
  { type, name, originType }: ClaimReport,
): void {
  const { saveData, services } = game;
  const coins = reward.type === 'coins' ? reward.amount : null;
  services.reports.trackRewardClaim(type, name, coins);
  const origin = { originType, origin: name };
  services.reports.trackCoinDelta(saveData.totalCurrency - (coins ?? 0), saveData.totalCurrency, origin);
}

/** Without a `source`, the icons fly from the title of the level. */
export function getTimedEventRewardFlyouts(reward: Reward, source?: PointData): HomeReward[] {
  return spreadFlyouts(listRewardParts(reward), REWARD_SPREAD, source);
}

/** Everything but coins flies to the start button, which the dialog covers. */
export function getDailyRewardTokenFlyouts(reward: Reward, source: PointData, delayMs: number): HomeReward[] {
  const flyouts = listRewardParts(reward).map((part): RewardFlyout => {
    return { ...part, target: part.target === 'currency' ? 'currency' : 'start' };
  });
  return spreadFlyouts(flyouts, REWARD_SPREAD, source).map((flyout) => {
    return { ...flyout, delayMs, landsQuietly: flyout.target === 'start' };
  });
}

/** Shows a few icons for each kind of item, however large the purchase is. */
export function getPurchaseFlyouts(rewards: readonly Reward[], source?: PointData): HomeReward[] {
  const flyouts = rewards.flatMap(listRewardParts).map((part): RewardFlyout => {
    if (part.target === 'energy') return { ...part, count: BUNDLE_ENERGY_FLYOUT_COUNT };
    if (part.target === 'currency') return part;
    return { ...part, count: Math.min(part.count, MAX_BUNDLE_BOOSTER_FLYOUTS), iconSize: BOOSTER_FLYOUT_ICON_SIZE };
  });
  return spreadFlyouts(flyouts, PURCHASE_SPREAD, source);
}

/** Places icons that fly to the same target side by side around the source. */
function spreadFlyouts(flyouts: readonly RewardFlyout[], spread: number, source?: PointData): HomeReward[] {
  return flyouts.map((flyout) => {
    const group = flyouts.filter(({ target }) => target === flyout.target);
    const shift = (group.indexOf(flyout) - (group.length - 1) / 2) * spread;
    return { ...flyout, sourceGlobal: source && { x: source.x + shift, y: source.y } };
  });
}
