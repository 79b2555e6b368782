import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import type { Pieces } from '../Layout.ts';
import { deco, group, hidden, image, label, layout, text } from '../Layout.ts';
import { NO_TELEVISION, TELEVISION } from '../pictures/IconPictures.ts';
import { BADGE, PILL, slotTile, WELL } from '../pictures/KitPictures.ts';
import { COIN_PILE } from '../pictures/TreasurePictures.ts';
import { closeBelow, faceWords, ON_CREAM, panel, sheetIn, skinnedButton, title, wordButton } from '../Widgets.ts';

const ADS_PANEL = [16, 706, 1048, 1030] as const;

export const adsDialog = layout(
  { name: 'ads-dialog', kind: 'dialog' },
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
const BUY = [296, 964, 456, 205] as const;

/** The first two rewards last an hour, the other four come once each. Code draws their icons on the squares. */
const SQUARES: readonly (readonly [x: number, y: number])[] = [
  [150, 92],
  [366, 92],
  [582, 92],
  [150, 276],
  [366, 276],
  [582, 276],
];

const squares = SQUARES.map(([x, y]) => image('ads-itembg', [x, y, 156, 155], slotTile(156, 155)));

const counts = SQUARES.slice(2).map(([x, y]) =>
  group(
    'booster-amount',
    [x + 108, y - 12, 60, 60],
    deco([0, 0, 60, 60], BADGE),
    text('amount', [12, 4, 36, 46], '1', { size: 40 }),
  ),
);

const durations = SQUARES.slice(0, 2).map(([x, y]) =>
  group(
    'time-amount',
    [x + 23, y + 112, 110, 50],
    deco([0, 0, 110, 50], PILL),
    text('time amount', [15, 2, 80, 46], '1h', { size: 40 }),
  ),
);

/** The badges stand above the icons that code adds only because so many pieces come before them. */
const hiddenIcons: LayoutNode[] = [176, 392].map((x) => hidden(image('booster-icon', [x, 110, 104, 104], BADGE)));

const bonusRewards = (...pieces: Pieces): LayoutNode =>
  group('bonus-rewards', [80, 514, 888, 440], deco([0, 0, 888, 452], WELL), ...pieces);

export const noAdsOfferDialog = layout(
  { name: 'no-ads-offer-dialog', kind: 'dialog' },
  group(
    'inner-content',
    [16, 562, 1048, 1228],
    panel(OFFER_PANEL),
    sheetIn(OFFER_PANEL, 170),
    title(OFFER_PANEL, 'No Ads', { width: 640 }),
    image('no-ads-icon', [130, 208, 270, 270], NO_TELEVISION),
    label([424, 288, 100, 100], '+', { size: 100 }),
    image('coin-pack-1', [560, 198, 340, 230], COIN_PILE),
    text('amount', [580, 414, 300, 82], 'x2500', { size: 72, colour: '#D6EC3E' }),
    bonusRewards(...squares, ...hiddenIcons, deco([224, 14, 440, 62], PILL), ...counts, ...durations),
    text('bonus-rewards', [274, 531, 500, 55], 'Bonus Rewards', { size: 46 }),
    skinnedButton('green-button', BUY, 'green', faceWords('price', BUY, '$3.99', { colour: 'green', size: 86 })),
  ),
  closeBelow('close-button', 1790),
);
