import { Container, Sprite } from 'pixi.js';
import type { PictureName } from '../../engine/PictureNames.ts';
import { getPicture } from '../../engine/Pictures.ts';
import type { Reward } from '../../systems/Reward.ts';
import type { RewardPart } from '../feedback/RewardIcons.ts';
import { listRewardParts } from '../feedback/RewardIcons.ts';
import { fitSpriteScale } from '../layout/SpriteFit.ts';
import { fitTextToWidth } from '../layout/TextFit.ts';
import { createGameText } from '../widgets/GameText.ts';

/** Creates a row of the reward's icons, each with its amount at the lower edge. The row is centred on its origin. */
export function createDailyRewardVisual(reward: Reward, size: number): Container {
  const view = new Container({ label: 'dynamic-reward-visual-root', eventMode: 'none' });
  const parts = listRewardParts(reward);
  for (const [index, part] of parts.entries()) {
    const place = view.addChild(createPart(part, size));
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
  fitTextToWidth(amount, size * 1.15);
  part.addChild(createDailyRewardIcon(icon, size), amount);
  if (isInfinite) part.addChild(createDailyRewardIcon('home_currency_infinity_icon', size * 0.6));
  return part;
}

export function createDailyRewardIcon(key: PictureName, size: number): Sprite {
  const icon = new Sprite({ texture: getPicture(key), label: `dynamic-reward-icon-${key}`, anchor: 0.5 });
  fitSpriteScale(icon, size, size);
  return icon;
}
