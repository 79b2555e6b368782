import type { LayoutNode } from '../../../src/game/ui/layout/LayoutExport.ts';
import { deco, group, hidden, image, layout, text } from '../Layout.ts';
import { CARD_GLOW, CURRENT_CARD, DONE_CARD, GOLDEN_RIM, GRAND_CARD, PLAIN_CARD } from '../pictures/DayCardPictures.ts';
import { tick } from '../pictures/IconPictures.ts';
import { CLOSE } from '../pictures/KitPictures.ts';
import { GRAND_BOX, MYSTERY_BOX } from '../pictures/TreasurePictures.ts';
import { panel, title } from '../Widgets.ts';

const PANEL = [16, 560, 1048, 1222] as const;

/** The export shows one card of each look; code collects the looks and gives all of them to every card. */
const LOOKS: Readonly<Record<number, LayoutNode[]>> = {
  1: [image('day-bg-default', [0, 0, 249, 310], PLAIN_CARD), image('day-bg-done', [0, 0, 249, 310], DONE_CARD)],
  2: [
    image('day-current-highlight', [0, 0, 249, 310], CARD_GLOW),
    image('day-bg-current', [9, 9, 231, 292], CURRENT_CARD),
  ],
};

function dayCard(day: number): LayoutNode {
  const [column, row] = [(day - 1) % 3, Math.floor((day - 1) / 3)];
  return group(
    'day-rewards',
    [column * 325, row * 340, 249, 310],
    LOOKS[day] ?? [image('day-bg-default', [0, 0, 249, 310], PLAIN_CARD)],
    image('basic-reward-box', [51, 114, 147, 154], MYSTERY_BOX),
    text('day-number', [50, 15, 149, 50], `Day ${day}`, { size: 46 }),
  );
}

export const dailyRewardsDialog = layout(
  { name: 'daily-rewards', kind: 'dialog' },
  panel(PANEL),
  title(PANEL, 'Daily Rewards', { width: 760 }),
  hidden(image('checkmark-icon', [509, 700, 62, 56], tick(62, 56))),
  group('day-1-6', [90.5, 682, 899, 650], ...[1, 2, 3, 4, 5, 6].map(dayCard)),
  group(
    'day-7',
    [90.5, 1352, 899, 371],
    deco([0, 0, 899, 371], GOLDEN_RIM),
    image('day-bg-day-7', [16, 15, 858, 346], GRAND_CARD),
    text('day-7', [349.5, 26, 200, 64], 'Day 7', { size: 56 }),
    text('reward-info', [372, 150, 480, 110], 'Collect all 6 days to\nopen the Grand Prize!', { size: 46 }),
  ),
  image('basic-reward-box-fancy', [186.5, 1430, 243, 256], GRAND_BOX),
  image('close-button', [468, 1824, 144, 144], CLOSE),
);
