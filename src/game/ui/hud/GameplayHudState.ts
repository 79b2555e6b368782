import type { Point } from '../../core/Geometry.ts';
import type { BackpackLiveState, PlacedBackpackItem } from '../../entities/backpack/Backpack.ts';
import type { AwakeningState } from '../../entities/mechanics/AwakeningMeter.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';
import type { InGameBoosterId } from '../../systems/Boosters.ts';
import type { SpawnableId } from '../../systems/timedEvents/TimedEventsConfig.ts';

/** What the run tells its HUD, once a frame. Records and lists in it may be the run's own, reused every time. */
export interface GameplayHudState {
  backpack: BackpackLiveState;
  awakening: AwakeningState;
  /** What the carried harvest is worth. */
  carriedValue: number;
  /** Begun seconds count whole. */
  secondsRemaining: number;
  timerFrozen: boolean;
  selectedItem: PlacedBackpackItem | null;
  /** The run's own clock. It stands while the run stands, and all motion on the HUD with it. */
  pulseSeconds: number;
  boosts: Record<InGameBoosterId, BoosterHudState>;
  health: HealthHudState;
  /** Where the worker is on the screen; the health bar keeps below him. */
  playerScreenPosition: Point;
  goalProgress: readonly GoalProgressRow[];
  /** Those of which this run has found something. */
  timedEvents: readonly TimedEventHudEntry[];
}

export interface BoosterHudState {
  count: number;
  active: boolean;
  /** Seconds left of a running booster, and its whole length. */
  remaining: number;
  total: number;
  /** A tutorial points at it. */
  highlighted?: boolean;
  locked: boolean;
  /** Without it, boosters show once they are unlocked, running or highlighted. */
  visible?: boolean;
  lockedLabel: string;
}

export interface HealthHudState {
  current: number;
  max: number;
  visible: boolean;
}

export interface GoalProgressRow {
  cropType: ItemType;
  held: number;
  required: number;
  met: boolean;
}

export interface TimedEventHudEntry {
  spawnableId: SpawnableId;
  /** In this run. */
  collectedCount: number;
  /** Once every reward was claimed, the minutes until there is something to collect again; null before. */
  minutesToNext: number | null;
}

/** News of a crop pool that the worker is collecting. */
export interface QuestPoolEvent {
  poolId: string;
  /** The goal that the pool's harvest counts for. */
  cropType: ItemType;
  totalCrops: number;
  /** May be absent when collecting starts. */
  collectedCount?: number;
}

/**
 * What tutorials keep off the screen. Quest cards and timed events always show. Nothing uses `hideTimer` and
 * `hideAwakening` yet.
 */
export interface HudTutorialVisibilityMask {
  hideTimer?: boolean;
  hideAwakening?: boolean;
  hideHearts?: boolean;
  hidePause?: boolean;
  hideBackpack?: boolean;
  hideTools?: boolean;
  hideExtract?: boolean;
}
