import { deco, group, image, layout, text } from '../Layout.ts';
import { CLOCK, COIN, GEAR_BUTTON, HEART, PLUS_BUTTON } from '../pictures/IconPictures.ts';
import { BALANCE_PILL, PILL } from '../pictures/KitPictures.ts';
import { AVATAR_BACK, AVATAR_RING } from '../pictures/PortraitFrames.ts';
import { PORTRAIT } from '../pictures/PortraitPictures.ts';
import { GAME_TITLE } from '../pictures/TitlePictures.ts';

/** Coins, energy and the time until the next heart. All screens that show a balance use this part. */
export const balance = layout(
  { kind: 'part', size: [611, 152] },
  image('energy-bg', [308, 0, 284, 100], BALANCE_PILL),
  image('coin-bg', [0, 0, 284, 100], BALANCE_PILL),
  text('coins', [130, 27, 89, 55], '125', { size: 48 }),
  image('currency-coin-icon', [6, 4, 92, 92], COIN),
  text('energy', [415, 27, 100, 55], '5/5', { size: 48 }),
  image('currency-energy-icon', [328, 11, 74, 78], HEART),
  image('currency-add-icon', [547, 18, 64, 64], PLUS_BUTTON),
  group(
    'timer',
    [306, 104, 136, 48],
    deco([0, 0, 136, 48], PILL),
    deco([6, 5, 30, 38], CLOCK),
    text('time-counter', [39, 4, 90, 36], '19:59', { size: 34, colour: '#FFE27A' }),
  ),
);

/** The upper part of the home screen. */
export const mainMenu = layout(
  { kind: 'page' },
  deco([36, 262, 1007, 342], GAME_TITLE),
  group(
    'player-avatar',
    [20, 99, 198, 198],
    image('=avatar-image', [19, 19, 160, 160], AVATAR_BACK),
    image('avatar-frame', [0, 0, 198, 198], AVATAR_RING),
    image('avatar-icon=avatar-icon 1', [19, 19, 160, 160], PORTRAIT),
  ),
  image('settings-icon', [920, 140, 120, 116], GEAR_BUTTON),
  group('balance=currencies', [242, 140, 611, 152]),
);
