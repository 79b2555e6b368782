import type { RunLossReason } from '../../screens/run/RunEnding.ts';
import type { SaveData } from '../../systems/SaveData.ts';
import type { FeatureDialogKind, FeatureDialogMode } from '../features/FeatureDialogManager.ts';

/** Each gives the lines to be told. */
export interface ProfilerControls {
  start(): string[];
  stop(): string[];
  toggle(): string[];
  /** Plays the audit. */
  auto(): string[];
  phase(label: string): string[];
}

/** What the game lends to the console. Whatever answers with a boolean tells whether it could be done. */
export interface DevConsoleContext {
  /** Setting it stores it, and shows it at once. */
  save: SaveData;
  /** Of all levels that have a number. */
  readonly highestLevelNumber: number;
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

/** A tap on it runs the command with these words. */
export interface CommandButton {
  label: string;
  args?: string;
  closeAfterRun?: boolean;
  /** Something is lost by it. */
  danger?: boolean;
}

type Answer = string | readonly string[];

export interface DevConsoleCommand {
  name: string;
  /** What may follow the name, as the help tells it. */
  args?: string;
  help: string;
  buttons: readonly CommandButton[];
  /** Gives the lines to be told. What it throws is told as well. */
  execute(words: readonly string[], context: DevConsoleContext): Answer | Promise<Answer>;
}
