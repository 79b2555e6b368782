import type { MovementInput } from '../../engine/MovementInput.ts';
import type { LevelDefinition } from '../../levels/LevelDefinition.ts';
import type { InGameBoosterId } from '../../systems/Boosters.ts';
import type { SavedRunTutorialId } from '../../systems/SavedRunTutorials.ts';
import type { TimedEventService } from '../../systems/timedEvents/TimedEventService.ts';
import type { RunModifiers } from '../../systems/Upgrades.ts';
import type { EntranceView } from '../../world/decor/EntranceView.ts';
import type { RunResult } from './RunResult.ts';

/**
 * What the home screen hands over, so that the run opens where its own picture ended. Nothing sets `carriedEntrance`,
 * `initialWeatherState` and `weatherTransitionSeconds` yet.
 */
export interface RunIntroOptions {
  /** How far below the gate the camera looks at first. */
  cameraOffsetY: number;
  cameraZoom?: number;
  durationSeconds: number;
  keepEntranceAligned?: boolean;
  carriedEntrance?: EntranceView | null;
  initialWeatherState?: string;
  weatherTransitionSeconds?: number;
}

/** Boosters bought before the run. */
export interface OuterBoosterOptions {
  mobileExtractionActive: boolean;
  backpackActive: boolean;
  timeActive: boolean;
}

export const NO_OUTER_BOOSTERS: Readonly<OuterBoosterOptions> = {
  mobileExtractionActive: false,
  backpackActive: false,
  timeActive: false,
};

/** The run's only way to the boosters in the save. */
export interface RunBoosterController {
  getCount(id: InGameBoosterId): number;
  consume(id: InGameBoosterId): void;
  grant(id: InGameBoosterId, count: number): void;
  requestBuy(id: InGameBoosterId): void;
  isLocked(id: InGameBoosterId): boolean;
}

export const NO_BOOSTER_CONTROLLER: RunBoosterController = {
  getCount: () => 0,
  consume: () => {},
  grant: () => {},
  requestBuy: () => {},
  isLocked: () => false,
};

/** All that the game hands a new run. */
export interface RunScreenOptions {
  input: MovementInput;
  /** The run's own copy: its lists grow while the field awakens. */
  level: LevelDefinition;
  modifiers: RunModifiers;
  /** Meeting its goal brings the player a level that he has not had yet. */
  unlocksNextLevel?: boolean;
  /** The worker is out: from now on his escape counts, whatever comes of its celebration. */
  onEscape?(result: RunResult): void;
  /** Called once, when the end of the run has been shown. */
  onRunComplete(result: RunResult): void;
  /** The run cannot go on: something that it cannot do without fails again and again. */
  onBreakdown?(): void;
  outerBoosters?: Partial<OuterBoosterOptions>;
  onPauseRequest?: () => void;
  boosterController?: RunBoosterController;
  timedEventService?: TimedEventService | null;
  /** Tutorials that may still run, those of other levels left out. */
  pendingTutorials?: readonly SavedRunTutorialId[];
  onTutorialComplete?: (id: SavedRunTutorialId) => void;
  introOptions?: RunIntroOptions | null;
}
