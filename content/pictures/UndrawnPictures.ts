import type { PictureRow, PictureTable } from './Picture.ts';

/** The game asks for these at its start and never shows them; each is a small empty picture. */

const empty = (paths: readonly string[]): PictureRow[] => paths.map((path) => [path, 8, 8, () => '']);

export const UNDRAWN_PICTURES: PictureTable = {
  atlas: empty([
    '/assets/ui/energy-ticket.png',
    '/assets/ui/Layer 20.png',
    '/assets/ui/pause-icon.png',
    '/assets/ui/heart.png',
    '/assets/ui/heart-empty.png',
    '/assets/ui/progress-bar-bg.9.png',
    '/assets/ui/progress-bar-fill.9.png',
    '/assets/ui/entrance-progress-bg.png',
    '/assets/ui/Layer 1.png',
    '/assets/ui/HUD/ui-currency-timer-icon.png',
    '/assets/ui/bag-closed.png',
    '/assets/ui/game-logo.png',
    '/assets/ui/settings-icon.png',
    '/assets/ui/item-payload-blue.png',
    '/assets/ui/item-payload-yellow.png',
    '/assets/ui/lock-icon.png',
    '/assets/ui/button-red.9.png',
    '/assets/ui/button-blue.9.png',
    '/assets/ui/HUD/ui-top-panel-line.9.png',
    '/assets/ui/HUD/ui-player-level-badge.9.png',
    '/assets/ui/HUD/ui-white-squircle-30-png.9.png',
  ]),
  files: empty([
    '/assets/ui/quest-goal-bg.png',
    '/assets/ui/bg.png',
    '/assets/ui/dude.png',
    '/assets/ui/play-dialog-bg.png',
    '/assets/ui/ui-star-1.png',
    '/assets/ui/ui-star-2.png',
    '/assets/ui/ui-star-3.png',
    '/assets/ui/backpack-dialog-bg.png',
    '/assets/ui/backpack-inner-panel.png',
    '/assets/ui/backpack-item-bg.png',
    '/assets/ui/backpack-item-bg-selected.png',
    '/assets/ui/settings-icon.png',
    '/assets/ui/pause-dialog-bg.png',
    '/assets/ui/HUD/ui-icon-wisdom.png',
    '/assets/ui/HUD/ui-flag.png',
    '/assets/ui/HUD/ui-basic-frame.png',
    '/assets/ui/HUD/avatar-portrait.png',
    '/assets/ui/currencies/ui-currency-add-icon.png',
    '/assets/ui/HUD/ui-edit-icon.png',
  ]),
};
