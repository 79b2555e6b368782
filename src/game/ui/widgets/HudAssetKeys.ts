import type { UiTextureKey } from './UiTextures.ts';

/** UI texture keys of the run HUD's pieces, and of every booster's icon wherever one is drawn. */
export const HUD_ASSET_KEYS = {
  coinIcon: 'gameplay_coin_icon',
  taskCardBg: 'gameplay_quest_bg',
  toolButtonBg: 'gameplay_booster_bg',
  backpackIcon: 'gameplay_backpack_icon',
  quantityBg: 'gameplay_booster_badge_bg',
  taskIcons: ['tool_1_icon', 'tool_1_icon', 'tool_1_icon'],
  boosterIcons: {
    compass: 'tool_1_icon',
    scarecrow: 'tool_2_icon',
    freeze: 'tool_3_icon',
    speed: 'tool_4_icon',
    rope: 'tool_rope_icon',
    mobileExtraction: 'tool_second_extract_icon',
    backpack: 'bonus_backpack_booster',
    time: 'bonus_time_booster',
  },
} as const satisfies Record<string, UiTextureKey | readonly UiTextureKey[] | Record<string, UiTextureKey>>;

export function boosterIconKey(boosterId: keyof typeof HUD_ASSET_KEYS.boosterIcons): UiTextureKey {
  return HUD_ASSET_KEYS.boosterIcons[boosterId];
}
