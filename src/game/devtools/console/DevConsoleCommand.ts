import type { RunLossReason } from '../../screens/run/RunEnding.ts';
import type { SaveData } from '../../systems/SaveData.ts';
import type { FeatureDialogKind, FeatureDialogMode } from '../features/FeatureDialogManager.ts';

/** Operations of the profiler. Each returns the lines to print. */
export interface ProfilerControls {
  start(): string[];
  stop(): string[];
  toggle(): string[];
  /** Runs the performance audit. Rejects if its first screen cannot be shown. */
  auto(): Promise<string[]>;
  phase(label: string): string[];
}

/** What the console can do in the game. Operations that return a boolean tell whether they succeeded. */
export interface DevConsoleContext {
  /** Setting it stores the save and updates the home screen. */
  save: SaveData;
  readonly highestCatalogueLevelNumber: number;
  readonly profiler: ProfilerControls;
  resetSaveData(): Promise<void>;
  setCurrentLevel(levelNumber: number): boolean;
  grantDebugBoosters(count: number): void;
  grantInfiniteBooster(type: string): void;
  setDailyRewardDay(day: number): boolean;
  passDailyRewardDay(): boolean;
  loadDebugLevel(levelId: string): Promise<boolean>;
  simulateRunLoss(reason: RunLossReason): boolean;
  simulateRunWin(): boolean;
  playDebugCoinFlyout(count: number): boolean;
  showAdsDialog(): void;
  showFeatureDialog(kind: FeatureDialogKind, mode: FeatureDialogMode): void;
}

/** A button that runs the command with these arguments. */
export interface CommandButton {
  label: string;
  args?: string;
  closeAfterRun?: boolean;
  /** Whether the command loses progress. */
  danger?: boolean;
}

/** A button for a command of this name. */
export interface CommandButtonSpec extends CommandButton {
  commandName: string;
}

type Answer = string | readonly string[];

export interface DevConsoleCommand {
  name: string;
  /** The arguments, as the help shows them. */
  args?: string;
  help: string;
  buttons: readonly CommandButton[];
  /** Returns the lines to print. The message of a thrown error is printed too. */
  execute(words: readonly string[], context: DevConsoleContext): Answer | Promise<Answer>;
}
