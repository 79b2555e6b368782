import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import type { Box } from '../../drawings/UiKit.ts';
import type { Pieces } from '../Layout.ts';
import { button, deco, group, image, label, layout, scaled, text } from '../Layout.ts';
import { ROW, TABS } from '../pictures/KitPictures.ts';
import {
  BLUE_FLAG,
  BROWN_FLAG,
  HEADER_BOARD,
  MEADOW_GROUND,
  OWN_RANK_BAND,
  RANK_BADGES,
  RANK_ROW,
  RED_FLAG,
} from '../pictures/PagePictures.ts';
import { AVATAR_PLATE, PORTRAIT } from '../pictures/PortraitPictures.ts';
import { PODIUM_FIELD } from '../pictures/ScenePictures.ts';

const PALE = '#FFF5E8';
const GOLD = '#FFDB61';

interface Place {
  name: string;
  x: number;
  rank: 1 | 2 | 3;
  /** Where the worker stands. */
  worker: Box;
  player: string;
  level: string;
}

/** A winner: his badge and words hang on the flag below his feet. The first stands higher. */
function podiumPlace({ name, x, rank, worker, player, level }: Place): LayoutNode {
  const top = rank === 1 ? 249 : 273;
  const badge = RANK_BADGES[rank - 1];
  return group(
    name,
    [x, 300, 332, 506],
    group('character-spine', worker),
    ...(badge ? [deco([6, top, 72, 72], badge)] : []),
    text('rank', [21, top + 6, 42, 58], String(rank), { size: 44 }),
    scaled(
      1.1,
      group(
        'deco-words',
        [166, top + 66, 332, 90],
        text('player-name', [-156.5, 0, 313, 42], player, { size: 32, colour: PALE }),
        text('level', [-89, 40, 178, 42], level, { size: 32, colour: GOLD }),
      ),
    ),
  );
}

/** Code copies both looks from here for whichever tab is chosen. */
const periodTab = (name: string, x: number, look: 'active-tab' | 'inactive-tab', words: string): LayoutNode =>
  button(
    name,
    [x, 234, 470, 74],
    image(look, [0, 0, 470, 74], look === 'active-tab' ? TABS.green : TABS.grey),
    label([85, 4, 300, 55], words, { size: 46 }),
  );

const levelBox = (box: Box, ...level: Pieces): LayoutNode =>
  group('rank-level-box', box, image('level-bg', [0, 0, 200, 90], ROW), ...level);

export const leaderboard = layout(
  { name: 'leaderboard', kind: 'screen' },
  deco([0, 838, 1080, 1562], MEADOW_GROUND),
  deco([0, 200, 1080, 640], PODIUM_FIELD),
  deco([0, 0, 1080, 244], HEADER_BOARD),
  label([240, 106, 600, 92], 'Leaderboard', { size: 84 }),
  periodTab('tab-weeky', 60, 'active-tab', 'Weekly'),
  periodTab('tab-total', 550, 'inactive-tab', 'Total'),
  deco([24, 584, 332, 196], BLUE_FLAG),
  deco([724, 584, 332, 196], BROWN_FLAG),
  group('red-flag', [374, 560, 332, 250], deco([0, 0, 332, 250], RED_FLAG)),
  podiumPlace({ name: 'secondplace', x: 24, rank: 2, worker: [69, 50, 194, 234], player: 'Wren Tully', level: '+9' }),
  podiumPlace({ name: 'firstplace', x: 374, rank: 1, worker: [67, 6, 198, 258], player: 'Hazel Brook', level: '+12' }),
  podiumPlace({ name: 'thirdplace', x: 724, rank: 3, worker: [60.5, 49, 211, 235], player: 'Rowan Pike', level: '+7' }),
  label([90, 816, 160, 41], 'Ranking', { size: 36, colour: PALE }),
  label([396, 816, 240, 41], 'Player Info', { size: 36, colour: PALE }),
  label([784, 816, 200, 41], 'Level', { size: 36, colour: PALE }),
  group(
    'scroll_content',
    [40, 887, 1000, 971],
    group(
      'scroll_viewport',
      [0, -18, 1000, 971],
      group(
        'player-rank-widget',
        [20, 29, 960, 214],
        image('rank-widget', [0, 0, 960, 214], RANK_ROW),
        text('player-rank', [46, 68, 90, 68], '4', { size: 50, colour: GOLD, from: 'left' }),
        group(
          'avatar-widget',
          [150, 22, 160, 160],
          image('avatar-bg', [0, 0, 160, 160], AVATAR_PLATE),
          image('avatar-icon-1', [12, 12, 136, 136], PORTRAIT),
        ),
        text('player-name', [336, 69, 370, 66], 'Clover Finch', { size: 48, colour: PALE, from: 'left' }),
        levelBox(
          [724, 57, 200, 90],
          text('level', [29, 16, 156, 56], 'Level 12', { size: 40, colour: PALE, from: 'left' }),
        ),
      ),
    ),
  ),
  // The band without children is the ground of the player's own place, the group of the same name its content.
  image('your-rank', [0, 1876, 1080, 315], OWN_RANK_BAND),
  group(
    'your-rank',
    [20, 1935, 1040, 208],
    text('player-rank', [60, 66, 94, 55], '27', { size: 42, colour: GOLD }),
    group('avatar-widget', [170, 14, 160, 160], image('avatar-icon-1', [0, 0, 160, 160], PORTRAIT)),
    scaled(
      1.3,
      group(
        'deco-words',
        [356, 67, 386, 54],
        text('player-name', [0, 0, 297, 41], 'Clover Finch', { size: 31, colour: PALE, from: 'left' }),
      ),
    ),
    levelBox(
      [784, 49, 200, 90],
      scaled(
        1.1,
        group(
          'deco-words',
          [100, 44, 178, 41],
          text('level', [-89, -20.5, 178, 41], 'Level 12', { size: 31, colour: PALE }),
        ),
      ),
    ),
  ),
);
