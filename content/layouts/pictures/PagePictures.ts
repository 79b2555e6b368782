import { BUTTONS } from '../../art/Palette.ts';
import { box, clay, clayPath, ellipse, group, linear, path } from '../../art/Svg.ts';
import { lark } from '../../drawings/Icons.ts';
import { badge, dropShadow, WOOD_FRAME } from '../../drawings/UiKit.ts';
import type { UiPicture } from '../UiPicture.ts';
import { uiPicture } from '../UiPicture.ts';
import { icon } from './IconPictures.ts';

/** Pictures of the two full-screen pages, the shop and the leaderboard. */

const plain = (name: string, colours: readonly string[]): UiPicture =>
  uiPicture(name, [32, 64], (w, h) => box(0, 0, w, h, 0, linear(colours, 'down')), [8, 2, 8, 2]);

export const SHOP_GROUND = plain('shoppage/ground', ['#6B3F8E', '#34246B']);
/** Colour in which `PODIUM_FIELD` ends and the plain background begins. */
export const MEADOW = '#5A8A4C';
export const MEADOW_GROUND = plain('leaderboard/ground', [MEADOW, '#2F5C4A']);

const MEADOW_FADE = [
  [MEADOW, 0.15, 1],
  [MEADOW, 1, 0],
] as const;
/** Covers the upper edge of the list, so that its rows fade out below the column titles. */
export const LIST_FADE = uiPicture(
  'leaderboard/list-fade',
  [32, 80],
  (w, h) => box(0, 0, w, h, 0, linear(MEADOW_FADE, 'down')),
  [8, 2, 8, 2],
);

/** A board across the bottom of a page, with a lit upper edge. */
export const FOOT_BOARD = uiPicture(
  'shoppage/foot-board',
  [64, 120],
  (w, h) =>
    box(0, 0, w, h, 0, linear([WOOD_FRAME[0], WOOD_FRAME[2]], 'down')) +
    box(0, 7, w, h, 0, '#5A2F25') +
    box(0, 8, w, h, 0, '#8C5036'),
  [16, 60, 16, 30],
);

/** A board across the top of a page, with a lit lower edge. */
export const HEADER_BOARD = uiPicture(
  'shared/header-board',
  [64, 120],
  (w, h) =>
    box(0, h - 14, w, 10, 0, '#20100F', 'opacity=".35"') +
    box(0, 0, w, h - 8, 0, linear([WOOD_FRAME[0], WOOD_FRAME[2]], 'down')) +
    box(0, 0, w, h - 14, 0, '#5A2F25') +
    box(0, 0, w, h - 15, 0, '#8C5036'),
  [16, 30, 16, 60],
);

export const LARK = icon('shoppage/lark', [150, 146], lark);

const AWNING_STRIPES = 12;

export const AWNING = uiPicture('shoppage/awning', [1080, 83], (w, h) => {
  const stripe = w / AWNING_STRIPES;
  const straight = h - stripe / 2 - 5;
  const cloth = Array.from({ length: AWNING_STRIPES }, (_, index) => {
    const x = index * stripe;
    const colours = index % 2 ? ['#FFFDF2', '#F3E2DC', '#DCC0C0'] : ['#FF8A66', '#F2483F', '#C92A4C'];
    return path(
      `M${x} -4 H${x + stripe} V${straight} A${stripe / 2} ${stripe / 2} 0 0 1 ${x} ${straight}Z`,
      linear(colours, 'down'),
    );
  });
  return group(clay(2.6, { halo: 0.5 }), ...cloth);
});

const CARD_FRAME = 6;

function offerCard(w: number, h: number): string {
  const [x, y, width, height] = [1.5, 0.5, w - 3, h - 6];
  const f = CARD_FRAME;
  return (
    dropShadow([x, y, width, height], 22, 4, 0.5) +
    group(clay(2.6, { halo: 0, rim: 0.5 }), box(x, y, width, height, 22, WOOD_FRAME[1])) +
    box(x + f - 1.2, y + f - 1.2, width - 2 * f + 2.4, height - 2 * f + 2.4, 17.6, '#7A3F2C') +
    box(x + f, y + f, width - 2 * f, height - 2 * f, 16.5, '#FFEFD2')
  );
}

/** An offer card with a coloured header for the name of the offer. */
const namedCard = (colour: 'plum' | 'gold'): UiPicture =>
  uiPicture(
    `shoppage/${colour}-card`,
    [220, 300],
    (w, h) => {
      const { face, lip } = BUTTONS[colour];
      const [left, right, top, bottom] = [1.5 + CARD_FRAME, w - 1.5 - CARD_FRAME, 0.5 + CARD_FRAME, 43];
      const head = `M${left} ${bottom} V${top + 16.5} q0 -16.5 16.5 -16.5 H${right - 16.5} q16.5 0 16.5 16.5 V${bottom}Z`;
      return (
        offerCard(w, h) +
        path(head, linear(face, 'down')) +
        box(left + 7, top + 3, right - left - 14, 13, 6.5, '#fff', 'opacity=".32"') +
        box(left, bottom, right - left, 3, 0, lip) +
        box(left, bottom + 3, right - left, 2.5, 0, '#9A5A3A', 'opacity=".28"')
      );
    },
    [70, 160, 70, 80],
  );

export const NAMED_CARD = namedCard('plum');
/** The card for offers with a badge. */
export const SPECIAL_CARD = namedCard('gold');
export const PLAIN_CARD = uiPicture('shoppage/plain-card', [220, 180], offerCard, [70, 70, 70, 80]);

/** A flag that hangs from a wooden block, on which a winner stands. */
const flag = (name: string, height: number, cloth: readonly string[]): UiPicture =>
  uiPicture(`leaderboard/${name}`, [332, height], (w, h) => {
    const block = 17;
    const [left, right, notch] = [7, w - 7, h - 15];
    return (
      clayPath(
        `M${left} ${block - 4} H${right} V${h - 3} L${w / 2} ${notch} L${left} ${h - 3}Z`,
        linear(cloth, 'down'),
        4,
        { halo: 0.4 },
      ) +
      path(
        `M${left + 5} ${block} V${h - 13} M${right - 5} ${block} V${h - 13}`,
        'none',
        'stroke="#FFE9A6" stroke-width="2" opacity=".55"',
      ) +
      group(clay(2.6, { halo: 0.5 }), box(1.5, 0.5, w - 3, block, 6, linear(WOOD_FRAME, 'down'))) +
      [0.1, 0.9].map((x) => ellipse(w * x, block / 2, 2, 2, '#7A452F', 'opacity=".7"')).join('')
    );
  });

export const RED_FLAG = flag('red-flag', 250, ['#F9554A', '#DB2F4B', '#B3224A']);
export const BLUE_FLAG = flag('blue-flag', 196, ['#4FA4F5', '#2A78DC', '#2257B4']);
export const BROWN_FLAG = flag('brown-flag', 196, ['#C98450', '#A4603F', '#7E4634']);

const medal = (rank: number, metal: readonly string[]): UiPicture =>
  uiPicture(`leaderboard/rank-${rank}`, [72, 72], (w, h) => badge(w / 2, h / 2 - 0.6, w / 2 - 1, metal));

/** Medals in gold, silver and bronze, by rank. */
export const MEDALS = {
  1: medal(1, BUTTONS.gold.face),
  2: medal(2, ['#F2F5FF', '#B9C0D8', '#858DB0']),
  3: medal(3, ['#F0AE7A', '#C87341', '#8F4526']),
} as const;

/** The row is pale because code tints the player's own one. */
export const RANK_ROW = uiPicture(
  'leaderboard/row',
  [200, 214],
  (w, h) =>
    dropShadow([1, 0.5, w - 2, h - 5], 20, 2.5) +
    box(1, 0.5, w - 2, h - 5, 20, '#D9A873') +
    box(1, 0.5, w - 2, h - 8, 20, '#FFF3DC') +
    box(4, 3.5, w - 8, h - 14, 17, '#FBE3BF'),
  [64, 80, 64, 80],
);

export const OWN_RANK_BAND = uiPicture(
  'leaderboard/own-band',
  [64, 200],
  (w, h) =>
    box(0, 0, w, h, 0, linear([WOOD_FRAME[0], WOOD_FRAME[1]], 'down')) +
    box(0, 9, w, h, 0, '#5A2F25') +
    box(0, 10, w, h, 0, '#8C5036'),
  [16, 60, 16, 60],
);
