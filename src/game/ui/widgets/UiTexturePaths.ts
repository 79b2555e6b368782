/**
 * The paths by which a picture of the UI can be asked for besides its key. They name pictures on the sheets, not files,
 * so the build leaves this module as it is when it gives files their final addresses.
 */

/** Pictures that only the game's code shows. */
const GAME_ATLAS_PATHS = {
  currency_panel_bg: '/assets/ui/coins-bg.png',
  coin_currency: '/assets/ui/coin-currency.png',
  energy_ticket: '/assets/ui/energy-ticket.png',
  pause_button_bg: '/assets/ui/Layer 20.png',
  icon_pause: '/assets/ui/pause-icon.png',
  icon_heart_full: '/assets/ui/heart.png',
  icon_heart_empty: '/assets/ui/heart-empty.png',
  awakening_bar_bg: '/assets/ui/progress-bar-bg.9.png',
  awakening_bar_fill: '/assets/ui/progress-bar-fill.9.png',
  entrance_progress_bg: '/assets/ui/entrance-progress-bg.png',
  tool_button_bg: '/assets/ui/Layer 1.png',
  tool_1_icon: '/assets/ui/skill-compass-icon.png',
  tool_2_icon: '/assets/ui/skill-scarecrow-icon.png',
  tool_3_icon: '/assets/ui/skill-time-freeze-icon.png',
  tool_4_icon: '/assets/ui/skill-speed-up-icon.png',
  timer_icon: '/assets/ui/HUD/ui-currency-timer-icon.png',
  tool_rope_icon: '/assets/ui/skill-rope-icon.png',
  tool_second_extract_icon: '/assets/ui/skill-second-extract-icon.png',
  bag_closed: '/assets/ui/bag-closed.png',
  quantity_bg: '/assets/ui/quanity-bg.png',
  checkmark: '/assets/ui/checkmark.png',
  extract_arrow: '/assets/ui/extract-arrow.png',
  game_logo: '/assets/ui/game-logo.png',
  main_menu_start_button: '/assets/ui/start-button.png',
  main_menu_settings_icon: '/assets/ui/settings-icon.png',
  item_payload_blue: '/assets/ui/item-payload-blue.png',
  item_payload_yellow: '/assets/ui/item-payload-yellow.png',
  fingerpoint: '/assets/ui/fingerpoint.png',
  lock: '/assets/ui/lock.png',
  lock_icon: '/assets/ui/lock-icon.png',
  backpack_button_red: '/assets/ui/button-red.9.png',
  pause_button_green: '/assets/ui/button-green.9.png',
  pause_button_blue: '/assets/ui/button-blue.9.png',
  home_top_panel_line: '/assets/ui/HUD/ui-top-panel-line.9.png',
  home_player_level_badge: '/assets/ui/HUD/ui-player-level-badge.9.png',
  home_currency_panel_bg: '/assets/ui/HUD/ui-white-squircle-30-png.9.png',
} as const;

/** Pictures that exports may name as files of their own. */
const SEPARATE_PATHS = {
  task_card_bg: '/assets/ui/quest-goal-bg.png',
  main_menu_bg: '/assets/ui/bg.png',
  main_menu_dude: '/assets/ui/dude.png',
  play_dialog_bg: '/assets/ui/play-dialog-bg.png',
  ui_star_1: '/assets/ui/ui-star-1.png',
  ui_star_2: '/assets/ui/ui-star-2.png',
  ui_star_3: '/assets/ui/ui-star-3.png',
  tab_lock_icon: '/assets/ui/tab-lock-icon.png',
  backpack_dialog_bg: '/assets/ui/backpack-dialog-bg.png',
  backpack_inner_panel: '/assets/ui/backpack-inner-panel.png',
  backpack_item_bg: '/assets/ui/backpack-item-bg.png',
  backpack_item_bg_selected: '/assets/ui/backpack-item-bg-selected.png',
  backpack_settings_icon: '/assets/ui/settings-icon.png',
  ui_close_button: '/assets/ui/ui-close-button.png',
  pause_dialog_bg: '/assets/ui/pause-dialog-bg.png',
  bottom_tab_active: '/assets/ui/tab-active.png',
  bottom_tab_inactive: '/assets/ui/tab-inactive.png',
  bottom_tab_shop_icon: '/assets/ui/HUD/ui-icon-shop.png',
  bottom_tab_packs_icon: '/assets/ui/HUD/ui-icon-wisdom.png',
  bottom_tab_home_icon: '/assets/ui/HUD/ui-house-icon.png',
  bottom_tab_team_icon: '/assets/ui/HUD/ui-flag.png',
  bottom_tab_rank_icon: '/assets/ui/HUD/ui-daily-ranking-icon.png',
  home_avatar_frame: '/assets/ui/HUD/ui-basic-frame.png',
  home_avatar_portrait: '/assets/ui/HUD/avatar-portrait.png',
  home_currency_add_icon: '/assets/ui/currencies/ui-currency-add-icon.png',
  ad_button_icon: '/assets/ui/ad-btn-icon.png',
  home_profile_edit_icon: '/assets/ui/HUD/ui-edit-icon.png',
  home_offer_daily_rewards_icon: '/assets/ui/HUD/hud-daily-rewards-icon.png',
  home_offer_no_ads_icon: '/assets/ui/HUD/hud-no-ads-icon.png',
  notification_badge: '/assets/ui/notification-icon.png',
  bonus_backpack_booster: '/assets/ui/bonus-backpack-booster.png',
  bonus_time_booster: '/assets/ui/bonus-time-booster.png',
  gameplay_frame_top_corner: '/assets/ui/gameplay/gameplay-frame-top-corner.png',
  gameplay_frame_bottom_corner: '/assets/ui/gameplay/gameplay-frame-bottom-corner.png',
  gameplay_quest_glow: '/assets/ui/gameplay/quest-glow.png',
} as const;

/** Pictures that layouts show too. */
const GENERATED_UI_PATHS = {
  pause_dialog_continue_button: '/generated-ui/assets/ui/pause-dialog/asset-8d8eb1d6.png',
  pause_dialog_quit_button: '/generated-ui/assets/ui/pause-dialog/asset-706ee12c.png',
  home_currency_energy_icon: '/generated-ui/assets/ui/start-level-streak-0/asset-f6cef809.png',
  home_currency_infinity_icon: '/generated-ui/assets/ui/shoppage/asset-9f3c169e.png',
  dialog_backpack_icon: '/generated-ui/assets/ui/quit/asset-5292d3b0.png',
  gameplay_awakening_bg: '/generated-ui/assets/ui/gameplay-screen/asset-96e7a4fb.png',
  gameplay_awakening_icon: '/generated-ui/assets/ui/gameplay-screen/asset-a10bc435.png',
  gameplay_backpack_bg: '/generated-ui/assets/ui/gameplay-screen/asset-c9a2c4e1.png',
  gameplay_backpack_icon: '/generated-ui/assets/ui/gameplay-screen/asset-e7fa59c3.png',
  gameplay_backpack_price_bg: '/generated-ui/assets/ui/gameplay-screen/asset-fb88ce96.png',
  gameplay_backpack_quantity_bg: '/generated-ui/assets/ui/gameplay-screen/asset-d006ccc9.png',
  gameplay_booster_bg: '/generated-ui/assets/ui/gameplay-screen/asset-de5ad7a6.png',
  gameplay_booster_badge_bg: '/generated-ui/assets/ui/gameplay-screen/asset-c17fc0c7.png',
  gameplay_booster_progress_bg: '/generated-ui/assets/ui/gameplay-screen/asset-2d84ae70.png',
  gameplay_booster_progress_fill: '/generated-ui/assets/ui/gameplay-screen/asset-5f357556.png',
  gameplay_hp_bg: '/generated-ui/assets/ui/gameplay-screen/asset-77918b04.png',
  gameplay_hp_fill: '/generated-ui/assets/ui/gameplay-screen/asset-ca0a0bf6.png',
  gameplay_pause_button: '/generated-ui/assets/ui/gameplay-screen/asset-12cb4e4a.png',
  gameplay_quest_bg: '/generated-ui/assets/ui/gameplay-screen/asset-e512eb7e.png',
  gameplay_time_bg: '/generated-ui/assets/ui/gameplay-screen/asset-64c82e1d.png',
  gameplay_time_icon: '/generated-ui/assets/ui/gameplay-screen/asset-2fa4dc16.png',
  gameplay_treasure_gnome_icon: '/generated-ui/assets/ui/gameplay-screen/asset-35b63155.png',
  gameplay_treasure_hunt_bg: '/generated-ui/assets/ui/gameplay-screen/asset-42bc51ea.png',
  gameplay_coin_icon: '/generated-ui/assets/ui/gameplay-screen/asset-6d44ae30.png',
} as const;

/** All keys with their paths. */
export const uiTexturePaths = { ...GAME_ATLAS_PATHS, ...SEPARATE_PATHS, ...GENERATED_UI_PATHS };

export type UiTextureKey = keyof typeof uiTexturePaths;

/** Keys whose pictures do not belong to the game atlas. */
export const UI_SEPARATE_TEXTURE_KEYS: ReadonlySet<string> = new Set(
  Object.keys({ ...SEPARATE_PATHS, ...GENERATED_UI_PATHS }),
);

export function findUiTexturePath(key: string): string | null {
  return Object.hasOwn(uiTexturePaths, key) ? uiTexturePaths[key as UiTextureKey] : null;
}
