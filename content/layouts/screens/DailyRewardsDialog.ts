import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { deco, group, hidden, image, label, layout, text } from '../Layout.ts';
import { CARD_GLOW, CURRENT_CARD, DONE_CARD, GOLDEN_RIM, GRAND_CARD, PLAIN_CARD } from '../pictures/DayCardPictures.ts';
import { TICK } from '../pictures/IconPictures.ts';
import { GRAND_BOX, MYSTERY_BOX } from '../pictures/TreasurePictures.ts';
import { closeBelow, notice, ON_CREAM, panel, timeLeft, title } from '../Widgets.ts';

const PANEL = [16, 560, 1048, 1236] as const;
const [, TOP, , HEIGHT] = PANEL;

/** The card of one day, drawn as upcoming. Code shows `current` or `done` over it, and the tick on claimed days. */
function dayCard(day: number): LayoutNode {
  const [column, row] = [(day - 1) % 3, Math.floor((day - 1) / 3)];
  return group(
    `day-${day}=day-rewards`,
    [90.5 + column * 325, 682 + row * 340, 249, 310],
    image('=day-bg-default', [0, 0, 249, 310], PLAIN_CARD),
    hidden(image('done=day-bg-done', [0, 0, 249, 310], DONE_CARD)),
    hidden(
      group(
        'current',
        [0, 0, 249, 310],
        image('=day-current-highlight', [-9, -9, 267, 328], CARD_GLOW),
        image('=day-bg-current', [0, 0, 249, 310], CURRENT_CARD),
      ),
    ),
    image('reward-box=basic-reward-box', [51, 114, 147, 154], MYSTERY_BOX),
    text('day-label=day-number', [50, 15, 149, 50], `Day ${day}`, { size: 46 }),
    hidden(image('checkmark=checkmark-icon', [94, 228, 62, 56], TICK)),
    hidden(timeLeft('wait', 24.5, 268)),
  );
}

const GRAND_DAY = group(
  'day-7',
  [95, 1355, 899, 371],
  // As wide as the cards above. The card itself is not centred in the box of its group.
  deco([-4.5, -2, 899, 380], GOLDEN_RIM),
  image('=day-bg-day-7', [16, 15, 858, 346], GRAND_CARD),
  // Text for the time before day 7. The cards below cover it later.
  text('=reward-info', [372, 150, 480, 110], 'Collect all 6 days to\nopen the Grand Prize!', { size: 46 }),
  hidden(image('done=day-bg-done', [16, 15, 858, 346], DONE_CARD)),
  hidden(
    group(
      'current',
      [16, 15, 858, 346],
      deco([0, 0, 858, 346], CURRENT_CARD),
      label([356, 135, 480, 110], 'Tap to open\nthe Grand Prize!', { size: 46, ...ON_CREAM }),
    ),
  ),
  image('reward-box=basic-reward-box-fancy', [96, 78, 243, 256], GRAND_BOX),
  text('day-label=day-7', [349.5, 26, 200, 64], 'Day 7', { size: 56 }),
  hidden(image('checkmark=checkmark-icon', [414, 288, 62, 56], TICK)),
  hidden(timeLeft('wait', 349.5, 318)),
);

export const dailyRewardsDialog = layout(
  { kind: 'dialog' },
  panel(PANEL),
  title(PANEL, 'Daily Rewards', { width: 760 }),
  group('days', [0, 0, 1080, 2400], [1, 2, 3, 4, 5, 6].map(dayCard), GRAND_DAY),
  notice([150, 850]),
  closeBelow('close-button', TOP + HEIGHT),
);
