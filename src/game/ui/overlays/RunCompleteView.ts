/*
 * Turns the "run-complete" layout into one object with everything the results intro needs, so that
 * node names and timings are paired in a single place. Numbers that count up are wrapped in
 * `CountedNumber`, and parts that enter or pulse in `IntroPiece`, each with its entry from
 * `RESULTS_TIMELINE`. The overlay binds its screen once and hands the same view to a new
 * `ResultsIntro` for each result, so the wrappers outlive a single intro.
 */
import type { LayoutScreen } from '../layout/Layouts.ts';
import { CountedNumber } from './CountedNumber.ts';
import { IntroPiece } from './IntroPiece.ts';
import { ResultStars } from './ResultStars.ts';
import { RESULTS_TIMELINE } from './ResultsTimeline.ts';
import { RewardBursts } from './RewardBursts.ts';

/**
 * Derived from the function below, so a piece or number added there becomes part of the type
 * without a second declaration.
 */
export type RunCompleteView = ReturnType<typeof bindRunCompleteView>;

/** Collects the parts of the layout that `ResultsIntro` animates and fills. */
export function bindRunCompleteView(screen: LayoutScreen<'run-complete'>) {
  // `entrances` and `pulses` go to the pieces, `counts` to the numbers. Both awakening numbers
  // take the same `counts` entry, which gives the amount and the percentage the same timing.
  const { entrances, pulses, counts } = RESULTS_TIMELINE;
  // Shared by the backpack, awakening and treasure hunt amounts, so that the three reward rows are
  // laid out alike.
  const reward = { maxWidth: 158, right: 646 };
  // The height is copied into `panelHeight` below, so binding has to happen before anything
  // resizes the panel.
  const panel = screen.get('panel');
  const bursts = new RewardBursts();
  // Added after the layout's own nodes, so that the sparks are drawn in front of them. Each call
  // adds another container, so a screen should be bound only once.
  screen.addChild(bursts);
  return {
    screen,
    panel,
    /** Height of the panel with the treasure hunt row, but without the lost energy row. */
    panelHeight: panel.height,
    title: screen.get('run-complete'),
    objectiveGlow: screen.get('objective-glow'),
    continueButton: screen.get('green-button'),
    stars: new ResultStars(screen.get('stars')),
    bursts,
    numbers: {
      time: new CountedNumber(screen.get('time'), { count: counts.time, maxWidth: 136 }),
      objective: new CountedNumber(screen.get('count'), { count: counts.objective, maxWidth: 144, right: 644 }),
      backpack: new CountedNumber(screen.get('backpack/amount'), { count: counts.backpack, ...reward }),
      awakening: new CountedNumber(screen.get('awakening/amount'), { count: counts.awakening, ...reward }),
      awakeningPercent: new CountedNumber(screen.get('number'), { count: counts.awakening, maxWidth: 92 }),
      treasureHunt: new CountedNumber(screen.get('treasure-hunt/amount'), { count: counts.treasureHunt, ...reward }),
    },
    pieces: {
      rays: new IntroPiece(screen.get('rays')),
      title: new IntroPiece(screen.get('title'), { entrance: entrances.title }),
      stars: new IntroPiece(screen.get('stars'), { entrance: entrances.stars }),
      time: new IntroPiece(screen.get('time-widget'), { entrance: entrances.time }),
      objective: new IntroPiece(screen.get('objective'), { entrance: entrances.objective }),
      objectiveIcon: new IntroPiece(screen.get('objective-icon'), { pulse: pulses.objectiveIcon }),
      objectiveCheck: new IntroPiece(screen.get('objective-check'), { entrance: entrances.objectiveCheck }),
      lostEnergy: new IntroPiece(screen.get('lost-energy'), { entrance: entrances.lostEnergy }),
      lostEnergyIcon: new IntroPiece(screen.get('lost-energy-icon'), { pulse: pulses.lostEnergyIcon }),
      backpack: new IntroPiece(screen.get('backpack'), { entrance: entrances.backpack }),
      backpackIcon: new IntroPiece(screen.get('backpack-mini-icon'), { pulse: pulses.backpackIcon }),
      backpackCoin: new IntroPiece(screen.get('backpack/coin-icon'), { pulse: pulses.backpackCoin }),
      awakening: new IntroPiece(screen.get('awakening'), { entrance: entrances.awakening }),
      awakeningIcon: new IntroPiece(screen.get('awakening-icon'), { pulse: pulses.awakeningIcon }),
      awakeningCoin: new IntroPiece(screen.get('awakening/coin-icon'), { pulse: pulses.awakeningCoin }),
      treasureHunt: new IntroPiece(screen.get('treasure-hunt'), { entrance: entrances.treasureHunt }),
      gnomeIcon: new IntroPiece(screen.get('gnome-icon'), { pulse: pulses.gnomeIcon }),
      continue: new IntroPiece(screen.get('continue'), { entrance: entrances.continue }),
    },
  };
}
