import { BUTTONS } from '../../art/Palette.ts';
import { deco, group, image, label, layout, text } from '../Layout.ts';
import {
  BACKPACK_BOOSTER,
  COMPASS,
  FROZEN_CLOCK,
  NO_TELEVISION,
  SCARECROW,
  TELEVISION,
  TIME_BOOSTER,
  WINGED_BOOT,
} from '../pictures/IconPictures.ts';
import { BADGE, PILL, slotTile, WELL } from '../pictures/KitPictures.ts';
import { COIN_HEAP } from '../pictures/TreasurePictures.ts';
import type { UiPicture } from '../UiPicture.ts';
import { closeBelow, faceWords, ON_CREAM, panel, sheetIn, skinnedButton, title, wordButton } from '../Widgets.ts';

const ADS_PANEL = [16, 706, 1048, 1030] as const;

export const adsDialog = layout(
  { kind: 'dialog' },
  panel(ADS_PANEL),
  sheetIn(ADS_PANEL, 778),
  title(ADS_PANEL, 'ADs in game', { name: 'title-text' }),
  text(
    'ads-infobox',
    [84, 822, 912, 190],
    "We know Ads aren't for everyone,\nso we offer options to play without\ninterruptions.",
    { size: 50, ...ON_CREAM },
  ),
  deco([88, 1040, 444, 618], WELL),
  deco([548, 1040, 444, 618], WELL),
  image('ads-icon', [190, 1066, 240, 240], TELEVISION),
  text('ads-description', [95, 1326, 430, 110], 'Ads are okay\nfor you.', { size: 46, ...ON_CREAM }),
  wordButton('green-button', [100, 1462, 420, 190], 'green', 'Play With Ads', 50),
  image('no-ads-icon', [650, 1066, 240, 240], NO_TELEVISION),
  text('ads-description-2', [555, 1326, 430, 110], 'You want less\ninterruption.', { size: 46, ...ON_CREAM }),
  wordButton('red-button', [560, 1462, 420, 190], 'red', 'Check the offer', 50),
);

const OFFER_PANEL = [0, 104, 1048, 1124] as const;
const BUY = [296, 962, 456, 205] as const;

/** Bonus boosters. Those with `hours` show their duration, the others their count. */
const BONUSES: readonly (readonly [name: string, x: number, y: number, booster: UiPicture, hours?: string])[] = [
  ['backpack-bonus', 150, 88, BACKPACK_BOOSTER, '1h'],
  ['time-bonus', 366, 88, TIME_BOOSTER, '1h'],
  ['compass-bonus', 582, 88, COMPASS],
  ['scarecrow-bonus', 150, 266, SCARECROW],
  ['freeze-bonus', 366, 266, FROZEN_CLOCK],
  ['speed-bonus', 582, 266, WINGED_BOOT],
];

const bonuses = BONUSES.map(([name, x, y, booster, hours]) =>
  group(
    name,
    [x, y, 156, 155],
    image('=ads-itembg', [0, 0, 156, 155], slotTile(156, 155)),
    image('=booster-icon', [24, 16, 108, 108], booster),
    ...(hours
      ? [
          image('=time-amount', [18, 106, 120, 58], PILL),
          text('duration=time amount', [38, 108, 80, 52], hours, { size: 48, colour: '#FFE27A' }),
        ]
      : [
          image('=booster-amount', [98, -20, 74, 74], BADGE),
          text('count=amount', [98, -21, 74, 74], '1', { size: 46, ink: BUTTONS.red.ink }),
        ]),
  ),
);

export const noAdsOfferDialog = layout(
  { kind: 'dialog' },
  group(
    'inner-content',
    [16, 562, 1048, 1228],
    panel(OFFER_PANEL),
    sheetIn(OFFER_PANEL, 170),
    title(OFFER_PANEL, 'No Ads', { width: 640 }),
    image('no-ads-icon', [130, 208, 270, 270], NO_TELEVISION),
    label([424, 288, 100, 100], '+', { size: 100 }),
    image('coin-pack=coin-pack-1', [560, 198, 340, 230], COIN_HEAP),
    text('amount', [580, 414, 300, 82], 'x2500', { size: 72, colour: '#D6EC3E' }),
    group(
      'bonus-rewards',
      [80, 508, 888, 438],
      deco([0, 0, 888, 438], WELL),
      deco([224, 14, 440, 62], PILL),
      label([194, 17, 500, 55], 'Bonus Rewards', { size: 46 }),
      ...bonuses,
    ),
    skinnedButton('green-button', BUY, 'green', faceWords('price', BUY, '$3.99', { colour: 'green', size: 86 })),
  ),
  closeBelow('close-button', 1790),
);
