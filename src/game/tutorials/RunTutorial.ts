import type { Point } from '../core/Geometry.ts';
import type { ItemType } from '../levels/CropCatalog.ts';
import type { FtueWave } from '../levels/FtueCropPositions.ts';
import type { InGameBoosterId } from '../systems/Boosters.ts';
import type { SavedRunTutorialId } from '../systems/SavedRunTutorials.ts';
import type { HudTutorialVisibilityMask } from '../ui/hud/GameplayHudState.ts';
import type { TutorialPresentation } from '../ui/tutorial/TutorialOverlay.ts';
import type { TutorialTargetRegistry } from '../ui/tutorial/TutorialTargetRegistry.ts';
import type { TutorialTargetShape } from '../ui/tutorial/TutorialTargetShape.ts';
import type { RunEvent, RunEventBus } from './RunEventBus.ts';
import type { MoveGestureDirection } from './TutorialJoystickGesture.ts';

/** The first two are never saved: they appear in every run of their levels. */
export type RunTutorialId = 'level-1-run' | 'guided-path' | SavedRunTutorialId;

/**
 * What tutorials can read of the run; none reads all of it. Each value is computed when it is read, so unused values cost
 * nothing. Screen positions are in design units.
 */
export interface TutorialSnapshot {
  readonly levelId: string;
  readonly isRunFinished: boolean;
  /** Whether this is level 1 with its step-by-step tutorial. */
  readonly isLevel1Ftue: boolean;
  /** Whether this is a tutorial level that has no tutorial of its own, and so plays the guided path. */
  readonly legacyFtueActive: boolean;
  // Whether the tutorial of this level is still to be played
  readonly level2TutorialEnabled: boolean;
  readonly level3TutorialEnabled: boolean;
  readonly level4TutorialEnabled: boolean;
  readonly level5TutorialEnabled: boolean;
  readonly level6TutorialEnabled: boolean;
  readonly secondsRemaining: number;
  /** Whether the player steers, by joystick or keys. */
  readonly joystickActive: boolean;
  /** A live point that moves with the worker. */
  readonly playerWorldPos: Readonly<Point>;
  readonly playerScreenPos: Readonly<Point>;
  /** Screen position of the nearest carrot; like the next two, null without such a crop on the field. */
  readonly nearestCropScreenPos: Point | null;
  readonly potatoCropScreenPos: Point | null;
  readonly nearestUnmetGoalCropScreenPos: Point | null;
  /** Circle around all carrots on the field; null without any. */
  readonly cropClusterScreenBounds: Readonly<{ center: Point; radius: number }> | null;
  readonly gateScreenPos: Point;
  // The first quest card
  readonly goalCardCenter: Point;
  readonly goalCardHalfWidth: number;
  readonly goalCardHalfHeight: number;
  // The first goal; 0 without goals
  readonly goalHeld: number;
  readonly goalRequired: number;
  /** Lists every goal as "held/required". */
  readonly goalSummary: string;
  readonly goalsMet: boolean;
  readonly cropsHarvested: number;
  /** Whether the guided path's rare crop has been collected. */
  readonly ftueRareFound: boolean;
  /** Value of the carried harvest in coins. */
  readonly carriedValue: number;
  /** Whether the worker stands at an exit. */
  readonly inExtraction: boolean;
  /** Whether an enemy that can move is on the field. */
  readonly enemySpawned: boolean;
  /** Whether the player can clearly see an enemy that can move. */
  readonly enemyInVisibleZone: boolean;
  readonly backpackItemCount: number;
  readonly backpackFull: boolean;
  readonly backpackOverlayOpen: boolean;
  /** Whether tutorials can point at things in the backpack. */
  readonly backpackDialogReady: boolean;
  readonly selectedBackpackItemId: string | null;
  /** The first item that no goal needs. */
  readonly backpackDroppingCandidateItemId: string | null;
}

export interface TutorialEffects {
  /** Null shows the whole HUD. */
  setHudTutorialVisibility(mask: Readonly<HudTutorialVisibilityMask> | null): void;
  setJoystickPreviewVisible(isVisible: boolean): void;
  playJoystickMoveGesture(direction: Partial<MoveGestureDirection>): void;
  clearJoystickMoveGesture(): void;
  /** Limits the compass to these crops; null shows every goal. */
  setGoalCompassCropTypes(cropTypes: readonly ItemType[] | null): void;
  revealLevel1FtueCarrots(): void;
  /** Holds the run until it is released again. Steps with `holdsRun` do both by themselves. */
  setRunPaused(isPaused: boolean): void;
  /** Has no effect if the player already owns this booster. */
  grantBooster(id: InGameBoosterId, count: number): void;
  /** Only the scarecrow's button can be highlighted. */
  setBoosterHighlighted(id: InGameBoosterId, isHighlighted: boolean): void;
  /** Lets the player use a booster that waits for its tutorial, or that they have not unlocked. */
  setTutorialBoosterUseEnabled(id: InGameBoosterId, isEnabled: boolean): void;
  /** A new item also clears the selection in the backpack. */
  setBackpackDroppingTutorialItem(itemId: string | null): void;
  scrollBackpackDroppingTutorialItemIntoView(itemId: string): void;
  closeBackpack(): void;

  // For the guided path
  /** Shows a text in the banner below the goals until another one replaces it; an empty text hides the banner. */
  setTutorialBanner(text: string): void;
  addFtueCrops(wave: FtueWave): void;
  /** Keeps all crops highlighted whose ids start like this; null highlights only the one beside the worker. */
  setTargetedCrops(idPrefix: string | null): void;
  /** Wakes the field up to this number of points. */
  awakenTo(points: number): void;
  triggerScreenPulse(seconds: number, strength: number): void;
  /** `offset` is relative to the worker. */
  showFloatingText(text: string, offset: Readonly<Point>, color: number): void;
  /** Lets the arrow point to the gate even while that is in view. */
  setForceGateArrow(isForced: boolean): void;
  /** Lets the result report a rare crop, even if the worker no longer carries it. */
  setFtueRareFound(): void;
}

/** What a tutorial shows at one moment. `holdsRun` pauses the run meanwhile. */
export interface TutorialStep extends TutorialPresentation {
  holdsRun?: boolean;
}

/** Part of every step that holds the run until the player has tapped a button. */
export const TAP_BUTTON: TutorialStep = {
  blockInput: true,
  holdsRun: true,
  finger: 'above',
  messagePlacement: 'aboveTarget',
};

/** Where the results screen continues, if a tutorial decides that. */
export interface RunCompleteOverride {
  continueAction: { kind: 'startLevelById'; levelId: string };
}

export interface TutorialContext {
  readonly eventBus: RunEventBus;
  readonly targets: TutorialTargetRegistry;
  readonly snapshot: TutorialSnapshot;
  readonly effects: TutorialEffects;
  /** Shows the step until the next call; null shows nothing. */
  show(step: Readonly<TutorialStep> | null): void;
  completeTutorial(id: RunTutorialId): void;
  setRunCompleteOverride(override: RunCompleteOverride): void;
  /** Returns the current shape of a registered target; null while it cannot be seen. */
  resolveTarget(id: string): TutorialTargetShape | null;
}

/**
 * Guides the player through one topic during a run. Its step, and with it the pause of the run, ends when the tutorial
 * stops or the run is over.
 */
export abstract class RunTutorial {
  /** Whether the tutorial may run while the backpack is open; all others wait. */
  readonly isAboutBackpack: boolean = false;
  /** If several tutorials could start, the one with the highest priority does. */
  readonly priority: number = 0;
  abstract readonly id: RunTutorialId;

  /** Called repeatedly until it returns true, which starts the tutorial. */
  shouldStart(_context: TutorialContext): boolean {
    return false;
  }

  onStart(_context: TutorialContext): void {}
  onEvent(_event: RunEvent, _context: TutorialContext): void {}
  onUpdate(_dt: number, _context: TutorialContext): void {}
  onStop(_context: TutorialContext): void {}
}
