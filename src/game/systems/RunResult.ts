import type { ItemType } from '../levels/CropCatalog.ts';
import type { StarThresholds } from '../levels/StarThresholds.ts';
import type { TimedEventRunCollection } from './timedEvents/TimedEventProgress.ts';

export interface GoalProgressRow {
  cropType: ItemType;
  held: number;
  required: number;
  met: boolean;
}

export interface AwakeningState {
  points: number;
  progress: number;
  message: string;
}

export type RunEndReason = 'extracted' | 'timer' | 'health' | 'guardian' | 'quit';

/** The outcome of a run, which the game pays out, shows and reports. */
export interface RunResult {
  escaped: boolean;
  reason: RunEndReason;
  /** Value of the backpack when the run ended, before a death scattered its contents. */
  carriedValue: number;
  /** Part of `carriedValue` that the player keeps. */
  storedValue: number;
  cropsHarvested: number;
  /** Whole seconds that the run's timer has counted. */
  completionTimeSeconds: number;
  secondsRemaining: number;
  starThresholds: StarThresholds;
  level: number;
  levelId: string;
  rareCropFound: boolean;
  freeUpgradeName?: string;
  /** Level with which a tutorial continues right after this run. */
  tutorialContinueLevelId?: string;
  goalMet: boolean;
  goalProgress: GoalProgressRow[];
  awakening: AwakeningState;
  /** Coins for escaping from an awakened field. */
  awakeningRewardValue: number;
  timedEventCollections: TimedEventRunCollection[];
}
