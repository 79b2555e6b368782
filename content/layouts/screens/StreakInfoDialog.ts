import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { deco, group, image, label, layout, text } from '../Layout.ts';
import { WELL } from '../pictures/KitPictures.ts';
import { REWARD_BUBBLE } from '../pictures/SpeechPictures.ts';
import { STREAK_CHESTS } from '../pictures/TreasurePictures.ts';
import { closeBelow, ON_CREAM, panel, sheetIn, title } from '../Widgets.ts';

const PANEL = [16, 790, 1048, 830] as const;

/** A chest and, in the bubble over it, the two boosters that code draws there. */
function reward(step: number): LayoutNode {
  const chest = STREAK_CHESTS[step];
  return group(
    `reward-${step}`,
    [(step - 1) * 306, 0, 280, 420],
    ...(chest ? [image(`chest-${step}`, [40, 184, 200, 177], chest)] : []),
    label([40, 370, 200, 46], `Streak ${step}`, { size: 42, ...ON_CREAM }),
    image('dialog-tooltip', [0, 0, 280, 176], REWARD_BUBBLE),
    group('reward-2', [42, 28, 86, 88]),
    group('reward-1', [152, 28, 86, 88]),
  );
}

export const streakInfoDialog = layout(
  { name: 'streak-info', kind: 'dialog' },
  panel(PANEL, 'dialog-back'),
  sheetIn(PANEL, 862),
  title(PANEL, 'Streak', { width: 640 }),
  text(
    'streak-description',
    [103, 906, 874, 132],
    'Complete levels on the first try and\nreceive bonuses on the next level!',
    { size: 50, ...ON_CREAM },
  ),
  deco([84, 1062, 912, 486], WELL),
  group('rewards', [94, 1090, 892, 420], reward(1), reward(2), reward(3)),
  closeBelow('close-icon', 1620),
);
