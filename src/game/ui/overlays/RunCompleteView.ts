import type { CountedNumberOptions } from './CountedNumber.ts';
import { CountedNumber } from './CountedNumber.ts';
import type { IntroPieceOptions } from './IntroPiece.ts';
import { IntroPiece } from './IntroPiece.ts';
import { ResultStars } from './ResultStars.ts';
import { RESULTS_TIMELINE } from './ResultsTimeline.ts';
import { RewardBursts } from './RewardBursts.ts';
import type { ScreenNodes } from './ScreenNodes.ts';

/** Boxes that what is in them does not fill exactly, in the layout's units. */
export const RESULTS_LAYOUT = {
  rays: { width: 640, height: 640 },
  title: { width: 860, height: 176 },
  stars: { width: 661, height: 333 },
  starsFit: { width: 620, height: 270 },
  time: { width: 250.276, height: 152 },
  row: { width: 668, height: 90 },
  continue: { width: 510, height: 229 },
  /** With all rows. */
  panelHeight: 870,
  /** From one row to the next. */
  rowStep: 134,
} as const;

export type RunCompleteView = ReturnType<typeof bindRunCompleteView>;

/** Takes the layout apart into what the intro moves and writes. */
export function bindRunCompleteView(nodes: ScreenNodes) {
  const { entrances, pulses, counts } = RESULTS_TIMELINE;
  const { row, ...boxes } = RESULTS_LAYOUT;
  const piece = (name: string, options: IntroPieceOptions, ancestor?: string) =>
    new IntroPiece(nodes.get(name, ancestor), options);
  const number = (name: string, options: CountedNumberOptions, ancestor?: string) =>
    new CountedNumber(nodes.getText(name, ancestor), options);
  const reward = { maxWidth: 158, right: 646 };

  const bursts = new RewardBursts();
  nodes.screen.addChild(bursts);
  return {
    screen: nodes.screen,
    panel: nodes.get('panel'),
    title: nodes.getText('run-complete'),
    objectiveGlow: nodes.get('objective-glow'),
    continueButton: nodes.getButton('green-button'),
    stars: new ResultStars(nodes.get('stars'), boxes.stars, boxes.starsFit),
    bursts,
    numbers: {
      time: number('time', { count: counts.time, maxWidth: 136 }),
      objective: number('count', { count: counts.objective, maxWidth: 144, right: 644 }),
      backpack: number('amount', { count: counts.backpack, ...reward }, 'backpack'),
      awakening: number('amount', { count: counts.awakening, ...reward }, 'awakening'),
      awakeningPercent: number('number', { count: counts.awakening, maxWidth: 92 }, 'awakening'),
      treasureHunt: number('amount', { count: counts.treasureHunt, ...reward }, 'Treasure Hunt'),
    },
    pieces: {
      rays: piece('rays', { size: boxes.rays }),
      title: piece('title', { size: boxes.title, entrance: entrances.title }),
      stars: piece('stars', { size: boxes.stars, entrance: entrances.stars }),
      time: piece('time-widget', { size: boxes.time, entrance: entrances.time }),
      objective: piece('objective', { size: row, entrance: entrances.objective }),
      objectiveIcon: piece('objective-icon', { pulse: pulses.objectiveIcon }),
      objectiveCheck: piece('objective-check', { entrance: entrances.objectiveCheck }),
      backpack: piece('backpack', { size: row, entrance: entrances.backpack }),
      backpackIcon: piece('backpack-mini-icon', { pulse: pulses.backpackIcon }),
      backpackCoin: piece('coin-icon', { pulse: pulses.backpackCoin }, 'backpack'),
      awakening: piece('awakening', { size: row, entrance: entrances.awakening }),
      awakeningIcon: piece('awakening-icon', { pulse: pulses.awakeningIcon }),
      awakeningCoin: piece('coin-icon', { pulse: pulses.awakeningCoin }, 'awakening'),
      treasureHunt: piece('Treasure Hunt', { size: row, entrance: entrances.treasureHunt }),
      gnomeIcon: piece('hunt-quest-gnome-icon', { pulse: pulses.gnomeIcon }),
      continue: piece('continue', { size: boxes.continue, entrance: entrances.continue }),
    },
  };
}
