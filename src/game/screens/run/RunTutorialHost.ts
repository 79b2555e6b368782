/*
 * Connects the tutorials of a run with its systems. The constructor picks the tutorials and gives
 * their manager four things: targets to point at, a snapshot to read, effects to act with, and
 * callbacks for holding the run, completion and drawing. Each frame, the manager advances unless
 * the tutorials have to wait, and the overlay is then updated in either case. Targets and snapshot
 * look up their values on request, so tutorials see the current run and not the one at
 * construction. The item of the backpack tutorial is the one piece of state that effects write and
 * a target reads.
 */
import { DESIGN_WIDTH, GAMEPLAY_VIEW_HEIGHT } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import { isBackpackFull } from '../../entities/backpack/Backpack.ts';
import type { CropPoolNode } from '../../entities/crops/CropPoolNode.ts';
import type { Hazard } from '../../entities/hazards/Hazard.ts';
import type { CropType } from '../../levels/CropCatalog.ts';
import { IN_GAME_BOOSTER_IDS } from '../../systems/Boosters.ts';
import { BackpackDroppingTutorial } from '../../tutorials/BackpackDroppingTutorial.ts';
import { Level1RunTutorial } from '../../tutorials/Level1RunTutorial.ts';
import { Level2RunTutorial } from '../../tutorials/Level2RunTutorial.ts';
import { Level3CompassTutorial } from '../../tutorials/Level3CompassTutorial.ts';
import { Level4FreezeTutorial } from '../../tutorials/Level4FreezeTutorial.ts';
import { Level5SpeedTutorial } from '../../tutorials/Level5SpeedTutorial.ts';
import { Level6ScarecrowTutorial } from '../../tutorials/Level6ScarecrowTutorial.ts';
import type {
  RunCompleteOverride,
  RunTutorial,
  RunTutorialId,
  TutorialEffects,
  TutorialSnapshot,
} from '../../tutorials/RunTutorial.ts';
import { RunTutorialManager } from '../../tutorials/RunTutorialManager.ts';
import { TutorialJoystickGesture } from '../../tutorials/TutorialJoystickGesture.ts';
import type { GameplayHud } from '../../ui/hud/GameplayHud.ts';
import { TutorialOverlay } from '../../ui/tutorial/TutorialOverlay.ts';
import { TutorialTargetRegistry } from '../../ui/tutorial/TutorialTargetRegistry.ts';
import type { TutorialTargetShape } from '../../ui/tutorial/TutorialTargetShape.ts';
import type { BoosterUse } from './boosters/BoosterUse.ts';
import type { GoalCompass } from './boosters/GoalCompass.ts';
import type { BackpackMenu } from './harvest/BackpackMenu.ts';
import type { CropSpawns } from './harvest/CropSpawns.ts';
import type { RunCamera } from './RunCamera.ts';
import type { RunContext } from './RunContext.ts';
import type { RunExtraction } from './RunExtraction.ts';
import type { RunGoals } from './RunGoals.ts';
import { findBackpackDroppingCandidate } from './rules/SpareItems.ts';
import type { AwakeningTiers } from './threats/AwakeningTiers.ts';
import type { RunHazards } from './threats/RunHazards.ts';

/**
 * Holds classes, not instances, so that each run starts its tutorials afresh. The type demands an
 * entry for every tutorial id, so a new id does not compile without its class.
 */
const TUTORIALS: Readonly<Record<RunTutorialId, new () => RunTutorial>> = {
  'level-1-run': Level1RunTutorial,
  'level-2-run': Level2RunTutorial,
  'level-3-compass': Level3CompassTutorial,
  'level-4-freeze': Level4FreezeTutorial,
  'level-5-speed': Level5SpeedTutorial,
  'level-6-scarecrow': Level6ScarecrowTutorial,
  'backpack-dropping': BackpackDroppingTutorial,
};

/** Distance from the view's edges, as a share of its size, at which an enemy counts as clearly visible. */
const VIEW_MARGIN = 0.075;

/**
 * These systems must exist before the host is created, because its constructor already takes them
 * out of this object for the targets, effects and snapshot.
 */
interface RunTutorialHostNeeds extends RunContext {
  hud: GameplayHud;
  goals: RunGoals;
  camera: RunCamera;
  crops: CropSpawns;
  menu: BackpackMenu;
  boosts: BoosterUse;
  compass: GoalCompass;
  hazards: RunHazards;
  awakeningTiers: AwakeningTiers;
  extraction: RunExtraction;
}

/** Lets the tutorials read the run, act on it and point at its HUD. */
export class RunTutorialHost {
  readonly overlay = new TutorialOverlay();
  private readonly gesture: TutorialJoystickGesture;
  private readonly manager: RunTutorialManager;
  /**
   * Item that the backpack tutorial points at; null while there is none. Set through the effects
   * and read whenever the target's shape is requested.
   */
  private droppingItemId: string | null = null;

  constructor(private readonly needs: RunTutorialHostNeeds) {
    const { options, facts, state, events, layers } = needs;
    const { pendingTutorials = [], onTutorialComplete } = options;
    // The first level's tutorial is chosen by a fact of the run, not by the player's list, and
    // goes before the pending ones, which keep their order.
    const ids: RunTutorialId[] = facts.useLevel1Ftue ? ['level-1-run', ...pendingTutorials] : [...pendingTutorials];
    // Must be set before the effects are created, because they take the gesture from this field at
    // that moment.
    this.gesture = new TutorialJoystickGesture(options.input);
    this.manager = new RunTutorialManager({
      tutorials: ids.map((id) => new TUTORIALS[id]()),
      eventBus: events,
      targets: this.createTargets(),
      snapshot: createTutorialSnapshot(needs),
      effects: this.createTutorialEffects(),
      // Uses its own holder, so that a tutorial letting go does not release a run that a dialog
      // still holds.
      holdRun: (isHeld) => state.hold('lesson', isHeld),
      onComplete: (id) => {
        // The first level's tutorial does not come from the pending list, so its completion is not
        // reported. The check also narrows the id to the type that the callback accepts.
        if (id !== 'level-1-run') onTutorialComplete?.(id);
      },
      render: (presentation, target) => this.overlay.render(presentation, target),
    });
    layers.ui.addChild(this.overlay);
  }

  /** Must be called after the run's first update, because tutorials need the HUD. */
  start(): void {
    // Goes straight to the manager, past the waiting check in `update`, so that a tutorial can
    // hold the run before the worker has landed. From then on that hold keeps `update` going. The
    // zero step lets no tutorial time pass.
    this.manager.update(0);
  }

  /** Tutorials wait while a dialog is open. They also wait for the worker to arrive, unless they hold the run. */
  update(dt: number): void {
    const { state } = this.needs;
    const isWaiting = state.isHeldBy('dialog') || (!state.hasArrived && !state.isHeldBy('lesson'));
    if (!isWaiting) {
      this.manager.update(dt);
      // The gesture counts in milliseconds, the rest of the run in seconds: a step of 0.016
      // becomes 16.
      this.gesture.update(dt * 1000);
    }
    // Refreshed even while the tutorials wait, and before the overlay's update, so that it works
    // with the areas covered in this frame.
    this.overlay.coveredAreas = this.needs.hud.coveredAreas;
    this.overlay.update(dt);
  }

  consumeRunCompleteOverride(): RunCompleteOverride | null {
    return this.manager.consumeRunCompleteOverride();
  }

  /**
   * Ends the manager and a gesture that may still be playing. The overlay is not removed from its
   * layer here.
   */
  destroy(): void {
    this.manager.destroy();
    this.gesture.stop();
  }

  /** Targets on the HUD have no shape while the open backpack covers them. */
  private createTargets(): TutorialTargetRegistry {
    const { hud } = this.needs;
    const targets = new TutorialTargetRegistry();
    // Registers a function instead of a rectangle, so the bounds are looked up on each request and
    // follow changes in the HUD's layout.
    const registerOnHud = (id: string, findBounds: () => Rect | null): void => {
      targets.register(id, () => toShape(hud.isBackpackOverlayVisible() ? null : findBounds()));
    };
    registerOnHud('goal-cards', () => hud.getQuestCardsScreenBounds());
    registerOnHud('backpack-button', () => hud.getBackpackButtonScreenBounds());
    for (const id of IN_GAME_BOOSTER_IDS) {
      registerOnHud(`${id}-button`, () => hud.getBoosterButtonScreenBounds(id));
    }
    // Registered directly, because this button belongs to the open backpack; `registerOnHud` would
    // take away its shape just when it is needed.
    targets.register('backpack-drop-button', () => toShape(hud.getBackpackDialogDropButtonScreenBounds()));
    targets.register('backpack-dropping-item', () =>
      toShape(this.droppingItemId === null ? null : hud.getBackpackDialogItemScreenBounds(this.droppingItemId)),
    );
    return targets;
  }

  private createTutorialEffects(): TutorialEffects {
    const { needs, gesture } = this;
    const { options, state, hud, boosts, compass, awakeningTiers } = needs;
    return {
      // A mask is passed on even after the end of the run; a null mask only before it.
      setHudTutorialVisibility: (mask) => {
        // Parts of the HUD that were hidden during the whole run must not appear at its end.
        if (mask || !state.end) hud.setTutorialVisibilityMask(mask);
      },
      playJoystickMoveGesture: (direction) => gesture.playMoveGesture(direction),
      clearJoystickMoveGesture: () => gesture.stop(),
      // Null is passed on as it is. A list is copied into a set, so later changes to the list do
      // not reach the compass.
      setGoalCompassCropTypes: (cropTypes) => {
        compass.goalCompassCropTypes = cropTypes && new Set(cropTypes);
      },
      revealLevel1FtueCarrots: () => awakeningTiers.revealLevel1FtueCarrots(),
      // Tops up only an empty stock: with a count of 3, a player who has none gets three, and a
      // player who has one gets nothing. Without a controller nothing happens.
      grantBooster: (id, count) => {
        const controller = options.boosterController;
        if (controller && controller.getCount(id) <= 0) controller.grant(id, count);
      },
      // `BoosterUse` also clears this flag by itself once the scarecrow is used.
      setBoosterHighlighted: (isHighlighted) => {
        boosts.highlightScarecrow = isHighlighted;
      },
      // Lifts both the lock and the tutorial's own block in `BoosterUse`. The effects offer no way
      // to take this back during the run.
      setTutorialBoosterUseEnabled: (id) => boosts.tutorialBoosterUseEnabled.add(id),
      setBackpackDroppingTutorialItem: (itemId) => {
        this.droppingItemId = itemId;
      },
      scrollBackpackDroppingTutorialItemIntoView: (itemId) => hud.scrollBackpackDialogItemIntoView(itemId),
      closeBackpack: () => hud.closeBackpack(),
    };
  }
}

/** Creates a live view of the run: every value is read when a tutorial asks for it. */
function createTutorialSnapshot(run: RunTutorialHostNeeds): TutorialSnapshot {
  // Only the systems are taken out here. Their values must be read inside the getters, or they
  // would stay as they were at creation.
  const { state, worker, backpack, hud, goals, camera, menu, hazards, extraction } = run;
  return {
    playerWorldPos: worker,
    get playerScreenPos() {
      return camera.worldToScreen(worker);
    },
    get isRunFinished() {
      return state.end !== null;
    },
    get secondsRemaining() {
      return state.secondsRemaining;
    },
    get joystickActive() {
      return state.movementVector.x !== 0 || state.movementVector.y !== 0;
    },
    // Null when no potato is left in the list.
    get potatoCropScreenPos() {
      const potato = findNearestRemainingCropByType(run, 'Potato');
      return potato && camera.worldToScreen(potato);
    },
    // Two goals with 2 of 3 and 0 of 1 give "2/3  0/1".
    get goalSummary() {
      const rows = goals.computeGoalProgress();
      return rows.map(({ held, required }) => `${held}/${required}`).join('  ');
    },
    get goalsMet() {
      return goals.areGoalsMet();
    },
    // A running extraction counts even if the worker is not in the gate, and standing in the gate
    // counts before the extraction has begun.
    get inExtraction() {
      return extraction.extractionSeconds > 0 || extraction.isPlayerInGate();
    },
    get enemySpawned() {
      return hazards.list.some(isOnTheMove);
    },
    get enemyInVisibleZone() {
      return hazards.list.some((hazard) => isOnTheMove(hazard) && isSeenWell(camera.worldToScreen(hazard)));
    },
    get backpackFull() {
      return isBackpackFull(backpack.getLiveState());
    },
    get backpackOverlayOpen() {
      return hud.isBackpackOverlayVisible();
    },
    get selectedBackpackItemId() {
      return menu.selectedItem?.id ?? null;
    },
    // Searched anew on every read, with the goals' progress computed again, so the candidate can
    // change between two reads as items or goals change.
    get backpackDroppingCandidateItemId() {
      return findBackpackDroppingCandidate(backpack.getLiveState().items, goals.computeGoalProgress());
    },
  };
}

function findNearestRemainingCropByType(
  { crops, worker }: RunTutorialHostNeeds,
  cropType: CropType,
): CropPoolNode | null {
  let nearest: CropPoolNode | null = null;
  for (const node of crops.list) {
    if (node.spawn.crop.type !== cropType) continue;
    // The strict comparison keeps the earlier crop in the list if two are equally far away.
    if (!nearest || distanceBetween(node, worker) < distanceBetween(nearest, worker)) nearest = node;
  }
  return nearest;
}

/**
 * An enemy that is rooted or invisible does not count as spawned for the tutorials.
 */
function isOnTheMove({ isRooted, visible }: Hazard): boolean {
  return !isRooted && visible;
}

/**
 * The smaller distance to two opposite edges decides. In a view 400 wide the margin is 30, so x
 * may run from 30 to 370, both included. A point outside the view gives a negative distance and
 * fails.
 */
function isSeenWell({ x, y }: Readonly<Point>): boolean {
  const insideX = Math.min(x, DESIGN_WIDTH - x) >= VIEW_MARGIN * DESIGN_WIDTH;
  return insideX && Math.min(y, GAMEPLAY_VIEW_HEIGHT - y) >= VIEW_MARGIN * GAMEPLAY_VIEW_HEIGHT;
}

/**
 * Null means that the target cannot be shown now, and it passes through unchanged.
 */
function toShape(rect: Rect | null): TutorialTargetShape | null {
  return rect && { kind: 'rect', rect };
}
