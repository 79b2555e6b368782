import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { deco, group, image, label, layout, text } from '../Layout.ts';
import { BACKPACK_BOOSTER, TIME_BOOSTER } from '../pictures/IconPictures.ts';
import { WELL } from '../pictures/KitPictures.ts';
import { REWARD_BUBBLE } from '../pictures/SpeechPictures.ts';
import { STREAK_CHESTS } from '../pictures/TreasurePictures.ts';
import type { UiPicture } from '../UiPicture.ts';
import { closeBelow, ON_CREAM, panel, sheetIn, title } from '../Widgets.ts';

const PANEL = [16, 790, 1048, 830] as const;

const boosters = (x: number, booster: UiPicture, count: number): LayoutNode[] => [
  deco([x, 28, 74, 78], booster),
  label([x + 40, 68, 46, 48], `x${count}`, { size: 42, colour: '#D6EC3E' }),
];

/** A chest with a bubble that shows the two boosters in it. */
function reward(step: number): LayoutNode {
  const chest = STREAK_CHESTS[step];
  return group(
    `reward-${step}`,
    [94 + (step - 1) * 306, 1090, 280, 420],
    ...(chest ? [image(`chest=chest-${step}`, [40, 184, 200, 177], chest)] : []),
    label([40, 370, 200, 46], `Streak ${step}`, { size: 42, ...ON_CREAM }),
    group(
      'bubble',
      [0, 0, 280, 176],
      image('=dialog-tooltip', [0, 0, 280, 176], REWARD_BUBBLE),
      ...boosters(42, TIME_BOOSTER, step),
      ...boosters(152, BACKPACK_BOOSTER, step),
    ),
  );
}

export const streakInfoDialog = layout(
  { kind: 'dialog' },
  panel(PANEL),
  sheetIn(PANEL, 862),
  title(PANEL, 'Streak', { width: 640 }),
  text(
    '=streak-description',
    [103, 906, 874, 132],
    'Complete levels on the first try and\nreceive bonuses on the next level!',
    { size: 50, ...ON_CREAM },
  ),
  image('=rewards', [84, 1062, 912, 486], WELL),
  [1, 2, 3].map(reward),
  closeBelow('close-icon', 1620),
);
