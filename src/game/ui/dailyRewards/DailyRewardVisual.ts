/*
 * Turns a reward into pictures for the daily rewards UI. One path reduces the reward to a text
 * key, so that looks can be compared without building anything. The other splits the reward into
 * parts and stacks an icon, its amount and, for unlimited boosters, an infinity sign for each.
 * Sizes and offsets scale with the `size` passed in.
 */
import type { Sprite } from 'pixi.js';
import { Container } from 'pixi.js';
import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { Reward } from '../../systems/Reward.ts';
import type { RewardPart } from '../feedback/RewardIcons.ts';
import { listRewardParts } from '../feedback/RewardIcons.ts';
import { createFittedSprite } from '../layout/SpriteFit.ts';
import { fitTextToWidth } from '../layout/TextFit.ts';
import { createGameText } from '../widgets/GameText.ts';

/** Number of icons for which a card has room. */
const MAX_BUNDLE_ICONS = 4;

/** Returns a text that differs for rewards that look different. */
export function dailyRewardVisualKey(reward: Reward): string {
  const keyOf = ({ boosterId, amount }: { boosterId: string; amount: number }) => `${boosterId}:${amount}`;
  switch (reward.type) {
    case 'infiniteBooster':
      return `${reward.type}:${reward.boosterType}`;
    case 'coins':
      return `${reward.type}:${reward.amount}`;
    case 'inGameBoosterBundle':
      // The order of the boosters counts: a:1 and b:2 give `inGameBoosterBundle:a:1,b:2`, while
      // the reverse order gives another key.
      return `${reward.type}:${reward.boosters.map(keyOf).join()}`;
    default:
      return `${reward.type}:${keyOf(reward)}`;
  }
}

/** Creates a row of the reward's icons, each with its amount at the lower edge. The row is centred on its origin. */
export function createDailyRewardVisual(reward: Reward, size: number): Container {
  const parts = listRewardParts(reward);
  if (parts.length > MAX_BUNDLE_ICONS) {
    throw new Error('Daily reward booster bundle has more icons than the dialog can render.');
  }
  const view = new Container({ label: 'dynamic-reward-visual-root', eventMode: 'none' });
  for (const [index, part] of parts.entries()) {
    const place = view.addChild(createPart(part, size));
    // Neighbours are 1.25 sizes apart, and the middle of the row is at 0. With size 100, three
    // parts lie at -125, 0 and 125, and two at -62.5 and 62.5.
    place.x = (index - (parts.length - 1) / 2) * size * 1.25;
  }
  return view;
}

function createPart({ icon, label, isInfinite }: RewardPart, size: number): Container {
  const part = new Container();
  const fontSize = size * 0.36;
  const amount = createGameText(label, {
    size: fontSize,
    outline: { color: 0x3b2216, width: fontSize * 0.2 },
    anchor: 0.5,
  });
  amount.y = size * 0.46;
  // The limit is below the distance of 1.25 sizes between icons, so neighbouring amounts do not
  // touch.
  fitTextToWidth(amount, size * 1.15);
  // The amount is added after the icon, so that it is drawn over the icon's lower edge.
  part.addChild(createDailyRewardIcon(icon, size), amount);
  if (isInfinite) part.addChild(createDailyRewardIcon('home_currency_infinity_icon', size * 0.6));
  return part;
}

export function createDailyRewardIcon(key: PictureName, size: number): Sprite {
  const icon = createFittedSprite(getPicture(key), size);
  icon.label = `dynamic-reward-icon-${key}`;
  return icon;
}
