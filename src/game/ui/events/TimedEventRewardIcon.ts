/*
 * Builds a static icon for a reward by turning it into parts, drawing one picture for each part in
 * a centred row, and laying an amount badge over the last one. A bundle uses smaller pictures and
 * one summed label, while other rewards take the label of their first part. The badge builder is
 * exported and can be used without an icon.
 */
import { Container } from 'pixi.js';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { Reward } from '../../systems/Reward.ts';
import type { RewardPart } from '../feedback/RewardIcons.ts';
import { listRewardParts } from '../feedback/RewardIcons.ts';
import { createFittedSprite } from '../layout/SpriteFit.ts';
import { fitTextWithin } from '../layout/TextFit.ts';
import { createGameText } from '../widgets/GameText.ts';
import { HUD_ASSET_KEYS } from '../widgets/HudAssetKeys.ts';
import { createInfinityGlyph } from '../widgets/InfinityGlyph.ts';

const MAX_BOOSTERS = 4;
/** Size of a bundle's icons, and distance between them, as fractions of the size of a single icon. */
const BUNDLE = { size: 0.76, pitch: 0.28 };
const BADGE_TEXT_ROOM = 56;
const INFINITY_STROKE = { strokeWidth: 7, outlineColor: 0x3b2216, outlineWidth: 15 };

/**
 * Creates the icon of an event's reward with its amount, centred on its origin. The boosters of a bundle overlap to save
 * space, and share a badge with their total number.
 */
export function createTimedEventRewardIcon(reward: Reward, size: number): Container {
  const parts = listRewardParts(reward);
  // Checked before anything is created, so a failure leaves no half-built containers behind.
  if (parts.length > MAX_BOOSTERS) {
    throw new Error('Timed event reward bundle has more icons than the homebase panel can render.');
  }
  const view = new Container({ label: 'timed-event-reward-icon', eventMode: 'none' });
  const isBundle = reward.type === 'inGameBoosterBundle';
  const iconSize = isBundle ? size * BUNDLE.size : size;
  // Boosters with amounts 2 and 1 give "x3".
  const label = isBundle ? `x${reward.boosters.reduce((sum, { amount }) => sum + amount, 0)}` : parts[0]?.label;
  const badge = createTimedEventRewardAmountBadge(label ?? '', iconSize);
  for (const [index, part] of parts.entries()) {
    // Centres the row on the origin. Three parts at size 100 sit at -28, 0 and 28, each 76 wide,
    // so neighbours overlap.
    const x = (index - (parts.length - 1) / 2) * size * BUNDLE.pitch;
    view.addChild(createIcon(part, iconSize)).x = x;
    // Each pass moves the badge, so it ends at the upper right of the last icon.
    badge.position.set(x + iconSize * 0.42, -iconSize * 0.38);
  }
  // Added after the icons so that it is drawn on top of them.
  view.addChild(badge);
  return view;
}

export function createTimedEventRewardAmountBadge(label: string, size: number): Container {
  // Shrinks with the icon, but stays between 52 and 74. Size 88 gives 58, and size 56 would give
  // 37, so it is raised to 52.
  const side = Math.max(52, Math.round(74 * Math.min(1, size / 112)));
  const outline = { color: 0x6a1228, width: 5 };
  // Only the first space becomes a line break, so a label has at most one break added.
  const amount = createGameText(label.replace(' ', '\n'), {
    size: Math.max(24, Math.round(side / 2)),
    outline,
    anchor: 0.5,
    align: 'center',
  });
  amount.y = -1;
  fitTextWithin(amount, BADGE_TEXT_ROOM, BADGE_TEXT_ROOM);
  const badge = new Container({ label: 'timed-event-reward-amount-badge' });
  badge.addChild(createFittedSprite(getPicture(HUD_ASSET_KEYS.quantityBg), side), amount);
  return badge;
}

function createIcon({ icon, isInfinite }: RewardPart, size: number): Container {
  const view = new Container();
  view.addChild(createFittedSprite(getPicture(icon), size));
  if (isInfinite) view.addChild(createInfinityGlyph({ width: size * 0.6, ...INFINITY_STROKE }));
  return view;
}
