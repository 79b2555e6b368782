import { tableOf } from '../../core/Tables.ts';
import type { BoosterId } from '../../systems/Boosters.ts';
import { BOOSTER_IDS, BOOSTERS } from '../../systems/Boosters.ts';
import type { UiTextureKey } from './UiTextures.ts';

/** UI texture keys of the run HUD's pieces, and of every booster's icon wherever one is drawn. */
export const HUD_ASSET_KEYS = {
  coinIcon: 'gameplay_coin_icon',
  taskCardBg: 'gameplay_quest_bg',
  toolButtonBg: 'gameplay_booster_bg',
  backpackIcon: 'gameplay_backpack_icon',
  quantityBg: 'gameplay_booster_badge_bg',
  taskIcons: ['tool_1_icon', 'tool_1_icon', 'tool_1_icon'],
  boosterIcons: tableOf(BOOSTER_IDS, (id) => BOOSTERS[id].icon),
} as const satisfies Record<string, UiTextureKey | readonly UiTextureKey[] | Record<string, UiTextureKey>>;

export function boosterIconKey(boosterId: BoosterId): UiTextureKey {
  return HUD_ASSET_KEYS.boosterIcons[boosterId];
}
