import type { Point } from '../core/Geometry.ts';
import type { ItemType } from '../levels/CropCatalog.ts';
import type { InGameBoosterId } from '../systems/Boosters.ts';
import type { SavedRunTutorialId } from '../systems/SavedRunTutorials.ts';
import type { HudTutorialVisibilityMask } from '../ui/hud/GameplayHudState.ts';
import type { TutorialPresentation } from '../ui/tutorial/TutorialOverlay.ts';
import type { RunEventPayload, RunEventType } from './RunEventBus.ts';
import type { MoveGestureDirection } from './TutorialJoystickGesture.ts';

/** The tutorial of the first level is never saved: it appears in every run of that level. */
export type RunTutorialId = 'level-1-run' | SavedRunTutorialId;

/** What tutorials can read of the run. Each value is computed when it is read, so unused values cost nothing. */
export interface TutorialSnapshot {
  readonly isRunFinished: boolean;
  readonly secondsRemaining: number;
  /** Whether the player steers, by joystick or keys. */
  readonly joystickActive: boolean;
  /** A live point that moves with the worker. */
  readonly playerWorldPos: Readonly<Point>;
  readonly playerScreenPos: Readonly<Point>;
  /** Screen position of the nearest potato; null without one on the field. */
  readonly potatoCropScreenPos: Point | null;
  /** Lists every goal as "held/required". */
  readonly goalSummary: string;
  readonly goalsMet: boolean;
  /** Whether the worker stands at an exit. */
  readonly inExtraction: boolean;
  /** Whether an enemy that can move is on the field. */
  readonly enemySpawned: boolean;
  /** Whether the player can clearly see an enemy that can move. */
  readonly enemyInVisibleZone: boolean;
  readonly backpackFull: boolean;
  readonly backpackOverlayOpen: boolean;
  readonly selectedBackpackItemId: string | null;
  /** The first item that no goal needs. */
  readonly backpackDroppingCandidateItemId: string | null;
}

export interface TutorialEffects {
  /** Null shows the whole HUD. */
  setHudTutorialVisibility(mask: Readonly<HudTutorialVisibilityMask> | null): void;
  playJoystickMoveGesture(direction: MoveGestureDirection): void;
  clearJoystickMoveGesture(): void;
  /** Limits the compass to these crops; null shows every goal. */
  setGoalCompassCropTypes(cropTypes: readonly ItemType[] | null): void;
  revealLevel1FtueCarrots(): void;
  /** Has no effect if the player already owns this booster. */
  grantBooster(id: InGameBoosterId, count: number): void;
  setBoosterHighlighted(isHighlighted: boolean): void;
  /** Unlocks a booster that was locked until its tutorial. */
  setTutorialBoosterUseEnabled(id: InGameBoosterId): void;
  setBackpackDroppingTutorialItem(itemId: string | null): void;
  scrollBackpackDroppingTutorialItemIntoView(itemId: string): void;
  closeBackpack(): void;
}

/** What a tutorial shows at one moment. `holdsRun` pauses the run meanwhile. */
export interface TutorialStep extends TutorialPresentation {
  holdsRun?: boolean;
}

/** Where the results screen continues, if a tutorial decides that. */
export interface RunCompleteOverride {
  continueAction: { kind: 'startLevelById'; levelId: string };
}

export interface TutorialContext {
  readonly snapshot: TutorialSnapshot;
  readonly effects: TutorialEffects;
  /** Shows the step until the next call; null shows nothing. */
  show(step: Readonly<TutorialStep> | null): void;
  completeTutorial(id: RunTutorialId): void;
  setRunCompleteOverride(override: RunCompleteOverride): void;
}

/**
 * Guides the player through one topic during a run. Created only for runs that it belongs to. Its step, and with it the
 * pause of the run, ends when the tutorial stops or the run is over.
 */
export abstract class RunTutorial {
  /** Whether the tutorial may run while the backpack is open; all others wait. */
  readonly isAboutBackpack: boolean = false;
  /** If several tutorials could start, the one with the highest priority does. */
  readonly priority: number = 0;
  abstract readonly id: RunTutorialId;

  /** Called repeatedly until it returns true, which starts the tutorial. */
  shouldStart(_context: TutorialContext): boolean {
    return true;
  }

  onStart(_context: TutorialContext): void {}
  onEvent(_type: RunEventType, _payload: RunEventPayload, _context: TutorialContext): void {}
  onUpdate(_dt: number, _context: TutorialContext): void {}
  onStop(_context: TutorialContext): void {}
}
