import type { Point } from '../core/Geometry.ts';
import type { ItemType } from '../levels/CropCatalog.ts';
import type { InGameBoosterId } from '../systems/Boosters.ts';
import type { SavedRunTutorialId } from '../systems/SavedRunTutorials.ts';
import type { HudTutorialVisibilityMask } from '../ui/hud/GameplayHudState.ts';
import type { TutorialPresentation } from '../ui/tutorial/TutorialOverlay.ts';
import type { RunEventPayload, RunEventType } from './RunEventBus.ts';
import type { MoveGestureDirection } from './TutorialJoystickGesture.ts';

/** The guide of the first level is never saved: it is there on every run of that level. */
export type RunTutorialId = 'level-1-run' | SavedRunTutorialId;

/** What tutorials know of the run. Each fact is looked up when it is read, so a fact that nobody reads costs nothing. */
export interface TutorialSnapshot {
  readonly isRunFinished: boolean;
  readonly secondsRemaining: number;
  /** The player steers, by joystick or keys. */
  readonly joystickActive: boolean;
  /** Moves with the worker. */
  readonly playerWorldPos: Readonly<Point>;
  /** Of the nearest potato; null without one on the field. */
  readonly potatoCropScreenPos: Point | null;
  /** Every goal as "held/required". */
  readonly goalSummary: string;
  readonly goalsMet: boolean;
  /** The worker stands at an exit. */
  readonly inExtraction: boolean;
  /** An enemy that moves is on the field. */
  readonly enemySpawned: boolean;
  /** And the player can see it well. */
  readonly enemyInVisibleZone: boolean;
  readonly backpackFull: boolean;
  readonly backpackOverlayOpen: boolean;
  readonly selectedBackpackItemId: string | null;
  /** The first item that no goal needs. */
  readonly backpackDroppingCandidateItemId: string | null;
}

/** All that tutorials may do to the run. */
export interface TutorialEffects {
  /** Null shows the whole HUD. */
  setHudTutorialVisibility(mask: Readonly<HudTutorialVisibilityMask> | null): void;
  /** A hand moves the joystick that way until it is cleared. */
  playJoystickMoveGesture(direction: MoveGestureDirection): void;
  clearJoystickMoveGesture(): void;
  /** The compass then shows only these; null shows every goal. */
  setGoalCompassCropTypes(cropTypes: readonly ItemType[] | null): void;
  revealLevel1FtueCarrots(): void;
  /** Only to a player who has none. */
  grantBooster(id: InGameBoosterId, count: number): void;
  setScarecrowHighlighted(isHighlighted: boolean): void;
  /** A booster that a tutorial is about stays shut until then. */
  releaseBooster(id: InGameBoosterId): void;
  /** The item that the player is led to. */
  setBackpackDroppingTutorialItem(itemId: string | null): void;
  scrollBackpackDroppingTutorialItemIntoView(itemId: string): void;
  closeBackpack(): void;
}

/** What a tutorial shows at one moment, and whether the run stands still for it. */
export interface TutorialStep extends TutorialPresentation {
  holdsRun?: boolean;
}

/** Where the results screen goes on to, when a tutorial has decided that. */
export interface RunCompleteOverride {
  continueAction: { kind: 'startLevelById'; levelId: string };
}

export interface TutorialContext {
  readonly snapshot: TutorialSnapshot;
  readonly effects: TutorialEffects;
  /** Stays until the next call; null shows nothing. */
  show(step: Readonly<TutorialStep> | null): void;
  completeTutorial(id: RunTutorialId): void;
  setRunCompleteOverride(override: RunCompleteOverride): void;
}

/**
 * Guides the player through one thing during a run. It is only made for runs that it belongs to. What it shows, and with
 * it the hold on the run, is gone when it stops and when the run ends.
 */
export abstract class RunTutorial {
  /** All others wait while the player looks into his backpack. */
  readonly isAboutBackpack: boolean = false;
  /** Of several that could start, the one with the highest priority does. */
  readonly priority: number = 0;
  abstract readonly id: RunTutorialId;

  /** Asked until it is true; by then the time for the tutorial has come. */
  shouldStart(_context: TutorialContext): boolean {
    return true;
  }

  onStart(_context: TutorialContext): void {}
  onEvent(_type: RunEventType, _payload: RunEventPayload, _context: TutorialContext): void {}
  onUpdate(_dt: number, _context: TutorialContext): void {}
  onStop(_context: TutorialContext): void {}
}
