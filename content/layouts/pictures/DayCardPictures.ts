import { BUTTONS } from '../../art/Palette.ts';
import { blur, box, clay, group, linear } from '../../art/Svg.ts';
import type { UiPicture } from '../UiPicture.ts';
import { uiPicture } from '../UiPicture.ts';

/** Cards of the daily rewards: cream for upcoming days, bright for the current one, green for claimed ones. */

/** Height of the darker header with the day, in design pixels. */
const HEAD = 74 / 2.77;

const card = (w: number, h: number, body: readonly string[], head: string, edge: string): string =>
  box(0, 2, w, h - 2, 15, edge) +
  group(clay(1.8, { halo: 0, shadeOpacity: 0.3, lightOpacity: 0.6 }), box(0, 0, w, h - 2.6, 15, linear(body, 'down'))) +
  `<path d="M0 ${HEAD} V15 Q0 0 15 0 H${w - 15} Q${w} 0 ${w} 15 V${HEAD}Z" fill="${head}"/>`;

const stretching = (name: string, body: readonly string[], head: string, edge: string): UiPicture =>
  uiPicture(`daily-rewards/${name}`, [180, 220], (w, h) => card(w, h, body, head, edge), [50, 90, 50, 60]);

export const PLAIN_CARD = uiPicture('daily-rewards/card', [249, 310], (w, h) =>
  card(w, h, ['#FFF3DC', '#FBE0B8'], '#D9A873', '#A86E44'),
);
export const CURRENT_CARD = stretching('current-card', ['#FFFBEA', '#FFE9A6'], '#F9B233', '#C9702A');
export const DONE_CARD = stretching('done-card', ['#E4F8BC', '#BDE48A'], '#62B844', '#2E7A36');
export const GRAND_CARD = stretching('grand-card', ['#A06BF0', '#6A3CC4'], '#57309F', '#3A1F78');

/** Glow around the current card. */
export const CARD_GLOW = uiPicture(
  'daily-rewards/glow',
  [267, 328],
  (w, h) =>
    box(2, 2, w - 4, h - 4, 17, '#FFC83A', `filter="${blur(1)}"`) + box(1.6, 1.6, w - 3.2, h - 3.2, 16.6, '#FFE27A'),
);

export const GOLDEN_RIM = uiPicture(
  'daily-rewards/golden-rim',
  [160, 160],
  (w, h) => group(clay(2.4, { halo: 0, rim: 0.5 }), box(0, 0, w, h, 20, linear(BUTTONS.gold.face, 'down'))),
  [62, 62, 62, 62],
);
