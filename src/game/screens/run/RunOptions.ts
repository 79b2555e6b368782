import type { MovementInput } from '../../engine/input/MovementInput.ts';
import type { BackpackItem } from '../../entities/backpack/BackpackItem.ts';
import type { LevelDefinition } from '../../levels/LevelDefinition.ts';
import type { InGameBoosterId } from '../../systems/Boosters.ts';
import type { RunResult } from '../../systems/RunResult.ts';
import type { SavedRunTutorialId } from '../../systems/SavedRunTutorials.ts';
import type { TimedEventService } from '../../systems/timedEvents/TimedEventService.ts';
import type { RunModifiers } from '../../systems/Upgrades.ts';
import type { EntranceView } from '../../world/decor/EntranceView.ts';

/** Made by the home screen, so that the run opens where the home screen's transition ended. */
export interface MenuRunHandoff {
  /** Distance below the worker's landing place at which the camera looks first. */
  cameraOffsetY: number;
  cameraZoom: number;
  keepEntranceAligned: boolean;
  durationSeconds: number;
  /** An entrance that the run takes over; null if it creates its own. */
  carriedEntrance: EntranceView | null;
}

/** How a run opens. */
export interface RunIntroOptions extends Partial<MenuRunHandoff> {
  cameraOffsetY: number;
  durationSeconds: number;
  initialWeatherState?: string;
  weatherTransitionSeconds?: number;
}

/** Boosters chosen before the run. */
export interface OuterBoosterOptions {
  /** Hits make the worker drop bags less often. */
  ropeActive: boolean;
  mobileExtractionActive: boolean;
  backpackActive: boolean;
  timeActive: boolean;
}

export const NO_OUTER_BOOSTERS: Readonly<OuterBoosterOptions> = {
  ropeActive: false,
  mobileExtractionActive: false,
  backpackActive: false,
  timeActive: false,
};

/** The run's only access to the boosters in the save. */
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

export interface RunScreenOptions {
  input: MovementInput;
  /** Must be the run's own copy, because its lists grow while the field awakens. */
  level: LevelDefinition;
  modifiers: RunModifiers;
  /** Items that the worker carries from the start, as far as they fit into the backpack. */
  initialItems?: readonly BackpackItem[];
  /** Whether meeting the goals unlocks a new level for the player. */
  unlocksNextLevel?: boolean;
  /** Called as soon as the worker has escaped, so that the escape counts even if the celebration is interrupted. */
  onEscape?(result: RunResult): void;
  /** Called when the end of the run has been shown; a run that continues after a Play On can end again. */
  onRunComplete(result: RunResult): void;
  /** Called when the run cannot go on, because a vital system keeps failing. */
  onBreakdown?(): void;
  outerBoosters?: Partial<OuterBoosterOptions>;
  onPauseRequest?: () => void;
  boosterController?: RunBoosterController;
  timedEventService?: TimedEventService | null;
  /** Tutorials that can start in this level and that the player has not completed yet. */
  pendingTutorials?: readonly SavedRunTutorialId[];
  onTutorialComplete?: (id: SavedRunTutorialId) => void;
  introOptions?: RunIntroOptions | null;
}
