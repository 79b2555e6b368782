import type { Point } from '../../core/Geometry.ts';
import type { BackpackLiveState, PlacedBackpackItem } from '../../entities/backpack/Backpack.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';
import type { InGameBoosterId } from '../../systems/Boosters.ts';
import type { AwakeningState, GoalProgressRow } from '../../systems/RunResult.ts';
import type { SpawnableId } from '../../systems/timedEvents/TimedEventsConfig.ts';

/** The state of the run for the HUD, updated once per frame. The run may reuse all records and lists in it. */
export interface GameplayHudState {
  backpack: BackpackLiveState;
  awakening: AwakeningState;
  /** Value of the carried harvest in coins. */
  carriedValue: number;
  carriedWeight: number;
  /** Relative speed of the worker with the weight that he carries. */
  movementSpeedMultiplier: number;
  cropsHarvested: number;
  /** Rounded up to whole seconds. */
  secondsRemaining: number;
  timerFrozen: boolean;
  /** Shown in place of the remaining time. */
  timerLabelOverride?: string;
  /** Whether the field has begun to stir. */
  awakeningEmphasis: boolean;
  /** Whether the worker stands in an exit. */
  extractionActive: boolean;
  /** Progress of the digging, from 0 to 1. */
  extractionProgress: number;
  extractionHoldSeconds: number;
  /** In tutorial levels, the crop that the worker can harvest now, unless an item is selected. */
  context: HudContextCrop | null;
  selectedItem: PlacedBackpackItem | null;
  /** Time of the run's clock. It pauses with the run, and so do all animations of the HUD. */
  pulseSeconds: number;
  boosts: Record<InGameBoosterId, BoosterHudState>;
  health: HealthHudState;
  /** Position of the worker on the screen. The health bar stays below him. */
  playerScreenPosition: Point;
  goalProgress: readonly GoalProgressRow[];
  /** Absent while there is no event to show. */
  timedEvents?: TimedEventHudState;
}

export interface HudContextCrop {
  name: string;
  value: number;
  traits: readonly string[];
}

export interface BoosterHudState {
  count: number;
  active: boolean;
  /** Seconds left while the booster is active. `total` is its full duration. */
  remaining: number;
  total: number;
  /** Whether a tutorial points at the booster. */
  highlighted?: boolean;
  locked: boolean;
  /** By default, boosters are visible if they are unlocked, active or highlighted. */
  visible?: boolean;
  lockedLabel: string;
}

export interface HealthHudState {
  current: number;
  max: number;
  visible: boolean;
}

export interface TimedEventHudState {
  /** Events of which this run has found something, or whose rewards are all claimed. */
  events: readonly TimedEventHudEntry[];
}

export interface TimedEventHudEntry {
  spawnableId: SpawnableId;
  displayName: string;
  color: number;
  /** Counts only what was found in this run. */
  collectedCount: number;
  /** Null once all rewards are claimed. */
  nextMilestoneCount: number | null;
  timeRemainingMs: number;
  /** Minutes until the next event, once all rewards are claimed; null before. */
  minutesToNext: number | null;
}

/** Progress of a crop pool that the worker is collecting. */
export interface QuestPoolEvent {
  poolId: string;
  /** Crop type of the goal that the harvest counts for. */
  cropType: ItemType;
  totalCrops: number;
  /** May be absent when collecting starts. */
  collectedCount?: number;
}

/** Parts of the HUD that a tutorial hides. Quest cards and timed events always show. */
export interface HudTutorialVisibilityMask {
  hideTimer?: boolean;
  hideAwakening?: boolean;
  hideHearts?: boolean;
  hidePause?: boolean;
  hideBackpack?: boolean;
  hideTools?: boolean;
  hideExtract?: boolean;
}
