import { box, clay, group, linear, path } from '../../art/Svg.ts';
import type { Box } from '../../drawings/UiKit.ts';
import { uiPicture } from '../UiPicture.ts';

/** Frames of portraits, and parts of the list from which players choose a portrait. */

export const AVATAR_BACK = uiPicture('shared/avatar-back', [160, 160], (w, h) =>
  box(0, 0, w, h, 13, linear(['#5A4A78', '#35284F'], 'down')),
);

const RING = 7.6;

const roundedBox = ([x, y, w, h]: Box, r: number): string =>
  `M${x + r} ${y} h${w - 2 * r} q${r} 0 ${r} ${r} v${h - 2 * r} q0 ${r} ${-r} ${r} h${2 * r - w} q${-r} 0 ${-r} ${-r} v${2 * r - h} q0 ${-r} ${r} ${-r}Z`;

/** The frame is pale because code tints it in the player's colour. The portrait is visible through its middle. */
export const AVATAR_RING = uiPicture('shared/avatar-ring', [220, 220], (w, h) => {
  const outside = roundedBox([0.4, 0.4, w - 0.8, h - 1.4], 18.6);
  const opening = roundedBox([RING, RING, w - 2 * RING, h - 2 * RING], 15);
  return group(
    clay(2.4, { halo: 0, shade: '#8f8c9c', light: '#8a8a8a', rim: 0.6 }),
    path(outside + opening, linear(['#FFFFFF', '#F4F2F8', '#C9C5D6'], 'down'), 'fill-rule="evenodd"'),
  );
});

/** A tile for a portrait, pale because code tints it. */
export const PALE_TILE = uiPicture('account-edit/tile', [183, 183], (w, h) =>
  group(
    clay(2, { halo: 0, shade: '#9a98a8', light: '#8a8a8a', rim: 0.5 }),
    box(0.4, 0.4, w - 0.8, h - 0.8, 15, linear(['#FFFFFF', '#E9E5F0'], 'down')),
  ),
);

export const GREEN_OUTLINE = uiPicture(
  'account-edit/chosen',
  [183, 183],
  (w, h) =>
    `<rect x="2.4" y="2.4" width="${w - 4.8}" height="${h - 4.8}" rx="14" fill="none" stroke="#2E8A35" stroke-width="4.6"/><rect x="2.4" y="2.4" width="${w - 4.8}" height="${h - 4.8}" rx="14" fill="none" stroke="#8BE84C" stroke-width="3"/>`,
);

/** A filled frame with rounded corners, for portraits in a list. */
export const AVATAR_PLATE = uiPicture(
  'leaderboard/avatar-plate',
  [160, 160],
  (w, h) => box(0, 1, w, h - 1, 14, '#A86E44') + box(0, 0, w, h - 1.4, 14, linear(['#FFFBEF', '#F6D9AE'], 'down')),
);
