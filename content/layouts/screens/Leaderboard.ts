/*
 * Describes the ranking page and the row that its list is made of. The page is stacked from back
 * to front: meadow, field and header board overlap a little so that no gap shows, then come the
 * flags, and then the places whose texts lie on them. `list` and `own-row` are empty groups, and
 * `own-row` has exactly the 960 by 214 of `leaderboardRow`. The fade follows the list so that it
 * covers the list's upper edge. `your-rank` stands beside `page` and not inside it, so moving one
 * leaves the other where it is.
 */
import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import type { Box } from '../../drawings/UiKit.ts';
import { button, deco, group, image, label, layout, text } from '../Layout.ts';
import { PILL, ROW, TABS } from '../pictures/KitPictures.ts';
import {
  BLUE_FLAG,
  BROWN_FLAG,
  HEADER_BOARD,
  LIST_FADE,
  MEADOW_GROUND,
  MEDALS,
  OWN_RANK_BAND,
  RANK_ROW,
  RED_FLAG,
} from '../pictures/PagePictures.ts';
import { AVATAR_PLATE } from '../pictures/PortraitFrames.ts';
import { PORTRAIT } from '../pictures/PortraitPictures.ts';
import { PODIUM_FIELD } from '../pictures/ScenePictures.ts';
import { notice } from '../Widgets.ts';

/**
 * Used for names, captions and the levels in the list, while `GOLD` marks the levels on the podium
 * and the rank in a row.
 */
const PALE = '#FFF5E8';
const GOLD = '#FFDB61';

/**
 * What differs between the three places. `x` is the left edge of a box 332 wide and has to equal
 * the `x` of the matching flag, as 374 does for the first place. `worker` is measured from the
 * corner of that box, at 300 down the page: the second place's worker ends at 300 + 50 + 234 =
 * 584, where its flag begins.
 */
interface Place {
  name: string;
  x: number;
  /**
   * Selects the medal, is printed as the number on it, and decides the height of the texts.
   */
  rank: keyof typeof MEDALS;
  /** Box of the worker's skeleton. */
  worker: Box;
  player: string;
  /**
   * Printed unchanged, so the sign is part of the string, as in '+12'.
   */
  level: string;
}

/** A winner, with the rank and texts on the flag below. The first place is higher than the others. */
function podiumPlace({ name, x, rank, worker, player, level }: Place): LayoutNode {
  // Rank, name and level all hang from this one value. The difference of 24 is that between the
  // flags, which start at 560 for the first place and at 584 for the others. With the group at
  // 300, the winner's medal lands at 549 and the other two at 573.
  const top = rank === 1 ? 249 : 273;
  return group(
    name,
    [x, 300, 332, 506],
    group('character-spine', worker),
    deco([6, top, 72, 72], MEDALS[rank]),
    text('rank', [12, top + 6, 60, 58], String(rank), { size: 44 }),
    text('player-name', [-6, top + 66, 344, 46], player, { size: 35, colour: PALE }),
    text('level', [68, top + 110, 196, 46], level, { size: 35, colour: GOLD }),
  );
}

/** Code shows `active` on the selected tab. */
const periodTab = (name: string, x: number, words: string): LayoutNode =>
  button(
    name,
    [x, 234, 470, 74],
    image('=inactive-tab', [0, 0, 470, 74], TABS.grey),
    image('active=active-tab', [0, 0, 470, 74], TABS.green),
    label([85, 4, 300, 55], words, { size: 46 }),
  );

/** A row of the list, also used for the player's own rank. */
export const leaderboardRow = layout(
  { kind: 'part', size: [960, 214] },
  image('row=rank-widget', [0, 0, 960, 214], RANK_ROW),
  text('player-rank', [46, 68, 90, 68], '4', { size: 50, colour: GOLD, from: 'left' }),
  group(
    '=avatar-widget',
    [150, 22, 160, 160],
    image('=avatar-bg', [0, 0, 160, 160], AVATAR_PLATE),
    image('avatar-icon=avatar-icon-1', [12, 12, 136, 136], PORTRAIT),
  ),
  text('player-name', [336, 69, 370, 66], 'Clover Finch', { size: 48, colour: PALE, from: 'left' }),
  group(
    '=rank-level-box',
    [724, 57, 200, 90],
    image('=level-bg', [0, 0, 200, 90], ROW),
    text('level', [22, 16, 156, 56], 'Level 12', { size: 40, colour: PALE }),
  ),
);

/** Code moves parts of this page to clear notches and system bars, so its backgrounds reach beyond the screen. */
export const leaderboard = layout(
  { kind: 'page' },
  group(
    'page',
    [0, 0, 1080, 2400],
    deco([0, 838, 1080, 1562], MEADOW_GROUND),
    deco([0, 200, 1080, 640], PODIUM_FIELD),
    deco([0, -200, 1080, 444], HEADER_BOARD),
    label([240, 106, 600, 92], 'Leaderboard', { size: 84 }),
    periodTab('tab-weekly=tab-weeky', 60, 'Weekly'),
    periodTab('tab-total', 550, 'Total'),
    deco([24, 584, 332, 196], BLUE_FLAG),
    deco([724, 584, 332, 196], BROWN_FLAG),
    image('=red-flag', [374, 560, 332, 250], RED_FLAG),
    podiumPlace({
      name: 'second-place=secondplace',
      x: 24,
      rank: 2,
      worker: [69, 50, 194, 234],
      player: 'Wren Tully',
      level: '+9',
    }),
    podiumPlace({
      name: 'first-place=firstplace',
      x: 374,
      rank: 1,
      worker: [67, 6, 198, 258],
      player: 'Hazel Brook',
      level: '+12',
    }),
    podiumPlace({
      name: 'third-place=thirdplace',
      x: 724,
      rank: 3,
      worker: [60.5, 49, 211, 235],
      player: 'Rowan Pike',
      level: '+7',
    }),
    group(
      'period',
      [388, 724, 304, 60],
      deco([0, 0, 304, 60], PILL),
      text('period-ends', [34, 6, 236, 44], 'Resets 3d 4h', { size: 34, colour: PALE }),
    ),
    label([90, 816, 160, 41], 'Ranking', { size: 36, colour: PALE }),
    label([396, 816, 240, 41], 'Player Info', { size: 36, colour: PALE }),
    label([784, 816, 200, 41], 'Level', { size: 36, colour: PALE }),
    group('list=scroll_viewport', [40, 874, 1000, 900]),
    image('list-fade', [40, 872, 1000, 80], LIST_FADE),
    notice([150, 1090]),
  ),
  group(
    'your-rank',
    [0, 1764, 1080, 315],
    deco([0, 0, 1080, 315], OWN_RANK_BAND),
    group('own-row', [60, 38, 960, 214]),
    text('no-rank', [140, 125, 800, 55], 'No personal rank yet', { size: 44, colour: PALE }),
  ),
);
