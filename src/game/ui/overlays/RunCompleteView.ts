import type { ScreenNodes } from '../layout/ScreenNodes.ts';
import type { CountedNumberOptions } from './CountedNumber.ts';
import { CountedNumber } from './CountedNumber.ts';
import type { IntroPieceOptions } from './IntroPiece.ts';
import { IntroPiece } from './IntroPiece.ts';
import { ResultStars } from './ResultStars.ts';
import { RESULTS_TIMELINE } from './ResultsTimeline.ts';
import { RewardBursts } from './RewardBursts.ts';

export type RunCompleteView = ReturnType<typeof bindRunCompleteView>;

/** Takes the layout apart into what the intro moves and writes. */
export function bindRunCompleteView(nodes: ScreenNodes) {
  const { entrances, pulses, counts } = RESULTS_TIMELINE;
  const piece = (name: string, options?: IntroPieceOptions, ancestor?: string) =>
    new IntroPiece(nodes.get(name, ancestor), options);
  const number = (name: string, options: CountedNumberOptions, ancestor?: string) =>
    new CountedNumber(nodes.getText(name, ancestor), options);
  const reward = { maxWidth: 158, right: 646 };

  const panel = nodes.get('panel');
  const bursts = new RewardBursts();
  nodes.screen.addChild(bursts);
  return {
    screen: nodes.screen,
    panel,
    /** With all rows. */
    panelHeight: panel.height,
    title: nodes.getText('run-complete'),
    objectiveGlow: nodes.get('objective-glow'),
    continueButton: nodes.getButton('green-button'),
    stars: new ResultStars(nodes.get('stars')),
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
      rays: piece('rays'),
      title: piece('title', { entrance: entrances.title }),
      stars: piece('stars', { entrance: entrances.stars }),
      time: piece('time-widget', { entrance: entrances.time }),
      objective: piece('objective', { entrance: entrances.objective }),
      objectiveIcon: piece('objective-icon', { pulse: pulses.objectiveIcon }),
      objectiveCheck: piece('objective-check', { entrance: entrances.objectiveCheck }),
      backpack: piece('backpack', { entrance: entrances.backpack }),
      backpackIcon: piece('backpack-mini-icon', { pulse: pulses.backpackIcon }),
      backpackCoin: piece('coin-icon', { pulse: pulses.backpackCoin }, 'backpack'),
      awakening: piece('awakening', { entrance: entrances.awakening }),
      awakeningIcon: piece('awakening-icon', { pulse: pulses.awakeningIcon }),
      awakeningCoin: piece('coin-icon', { pulse: pulses.awakeningCoin }, 'awakening'),
      treasureHunt: piece('Treasure Hunt', { entrance: entrances.treasureHunt }),
      gnomeIcon: piece('hunt-quest-gnome-icon', { pulse: pulses.gnomeIcon }),
      continue: piece('continue', { entrance: entrances.continue }),
    },
  };
}
