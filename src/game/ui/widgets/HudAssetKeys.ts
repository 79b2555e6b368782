import type { PictureName } from '../../engine/pictures/PictureNames.ts';
import type { BoosterId } from '../../systems/Boosters.ts';
import { BOOSTERS } from '../../systems/Boosters.ts';

export const HUD_ASSET_KEYS = {
  coinIcon: 'coin_currency',
  taskCardBg: 'gameplay_quest_bg',
  taskIcons: ['tool_1_icon', 'tool_1_icon', 'tool_1_icon'],
  toolButtonBg: 'gameplay_booster_bg',
  backpackIcon: 'gameplay_backpack_icon',
  quantityBg: 'notification_badge',
} as const satisfies Record<string, PictureName | readonly PictureName[]>;

export function boosterIconKey(boosterId: BoosterId): PictureName {
  return BOOSTERS[boosterId].icon;
}
