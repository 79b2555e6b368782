import { DESIGN_WIDTH, GAMEPLAY_VIEW_HEIGHT } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import { distanceBetween } from '../../core/Geometry.ts';
import { isBackpackFull } from '../../entities/backpack/Backpack.ts';
import type { CropPoolNode } from '../../entities/crops/CropPoolNode.ts';
import type { Hazard } from '../../entities/hazards/Hazard.ts';
import { IN_GAME_BOOSTER_IDS } from '../../systems/Boosters.ts';
import { BackpackDroppingTutorial, findBackpackDroppingCandidate } from '../../tutorials/BackpackDroppingTutorial.ts';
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
import { TutorialOverlay } from '../../ui/tutorial/TutorialOverlay.ts';
import { TutorialTargetRegistry } from '../../ui/tutorial/TutorialTargetRegistry.ts';
import type { TutorialTargetShape } from '../../ui/tutorial/TutorialTargetShape.ts';
import type { RunContext } from './RunContext.ts';

const TUTORIALS: Readonly<Record<RunTutorialId, new () => RunTutorial>> = {
  'level-1-run': Level1RunTutorial,
  'level-2-run': Level2RunTutorial,
  'level-3-compass': Level3CompassTutorial,
  'level-4-freeze': Level4FreezeTutorial,
  'level-5-speed': Level5SpeedTutorial,
  'level-6-scarecrow': Level6ScarecrowTutorial,
  'backpack-dropping': BackpackDroppingTutorial,
};

/** An enemy counts as seen well when it is this far inside the view, in parts of its size. */
const VIEW_MARGIN = 0.075;

/** Lets the tutorials see the run, act on it and point at its HUD. */
export class RunTutorialHost {
  readonly overlay = new TutorialOverlay();
  private readonly gesture: TutorialJoystickGesture;
  private readonly manager: RunTutorialManager;
  private droppingItemId: string | null = null;

  constructor(private readonly run: RunContext) {
    const { options, facts, events, input, layers } = run;
    const { pendingTutorials = [], onTutorialComplete } = options;
    const ids: RunTutorialId[] = facts.hasFirstLevelGuide
      ? ['level-1-run', ...pendingTutorials]
      : [...pendingTutorials];
    this.gesture = new TutorialJoystickGesture(input);
    this.manager = new RunTutorialManager({
      tutorials: ids.map((id) => new TUTORIALS[id]()),
      eventBus: events,
      targets: this.createTargets(),
      snapshot: createSnapshot(run),
      effects: this.createEffects(),
      onComplete: (id) => {
        if (id !== 'level-1-run') onTutorialComplete?.(id);
      },
      render: (presentation, target) => this.overlay.render(presentation, target),
    });
    layers.ui.addChild(this.overlay);
  }

  /** Once the run stands, and the HUD shows it. */
  start(): void {
    this.manager.update(0);
  }

  updateRunTutorials(dt: number): void {
    this.manager.update(dt);
    this.gesture.update(dt * 1000);
    this.overlay.update(dt);
  }

  consumeRunCompleteOverride(): RunCompleteOverride | null {
    return this.manager.consumeRunCompleteOverride();
  }

  /** The frame's next step sees to the joystick and to all that moves. */
  setTutorialPaused(isPaused: boolean): void {
    this.run.state.tutorialPaused = isPaused;
  }

  destroy(): void {
    this.manager.destroy();
    this.gesture.stop();
  }

  private createTargets(): TutorialTargetRegistry {
    const { hud } = this.run;
    const targets = new TutorialTargetRegistry();
    for (const id of IN_GAME_BOOSTER_IDS) {
      targets.register(`${id}-button`, () => toShape(hud.getBoosterButtonScreenBounds(id)));
    }
    targets.register('backpack-button', () => toShape(hud.getBackpackButtonScreenBounds()));
    targets.register('backpack-drop-button', () => toShape(hud.getBackpackDialogDropButtonScreenBounds()));
    targets.register('backpack-dropping-item', () =>
      toShape(this.droppingItemId === null ? null : hud.getBackpackDialogItemScreenBounds(this.droppingItemId)),
    );
    return targets;
  }

  private createEffects(): TutorialEffects {
    const { run, gesture } = this;
    const { hud, options } = run;
    return {
      setHudTutorialVisibility: (mask) => {
        // What the player did without all along must not pop up over his escape.
        if (mask || !run.state.finished) hud.setTutorialVisibilityMask(mask);
      },
      playJoystickMoveGesture: (direction) => gesture.playMoveGesture(direction),
      clearJoystickMoveGesture: () => gesture.stop(),
      setGoalCompassCropTypes: (cropTypes) => {
        run.boosts.compass.cropTypes = cropTypes && new Set(cropTypes);
      },
      revealLevel1FtueCarrots: () => run.tiers.revealCarrots(),
      setRunPaused: (isPaused) => this.setTutorialPaused(isPaused),
      grantBooster: (id, count) => {
        const controller = options.boosterController;
        if (controller && controller.getCount(id) <= 0) controller.grant(id, count);
      },
      setScarecrowHighlighted: (isHighlighted) => {
        run.boosts.highlightScarecrow = isHighlighted;
        run.hudFeed.updateHud();
      },
      releaseBooster: (id) => run.boosts.releasedByTutorial.add(id),
      setBackpackDroppingTutorialItem: (itemId) => {
        this.droppingItemId = itemId;
        if (itemId !== null) run.hudFeed.selectBackpackItem(null);
      },
      scrollBackpackDroppingTutorialItemIntoView: (itemId) => hud.scrollBackpackDialogItemIntoView(itemId),
    };
  }
}

/** Every fact is looked up when a tutorial reads it. */
function createSnapshot(run: RunContext): TutorialSnapshot {
  const { state, player, goals, hud } = run;
  return {
    playerWorldPos: player,
    get isRunFinished() {
      return state.finished;
    },
    get secondsRemaining() {
      return state.secondsRemaining;
    },
    get joystickActive() {
      return state.movementVector.x !== 0 || state.movementVector.y !== 0;
    },
    get potatoCropScreenPos() {
      const potato = findNearestCrop(run, 'Potato');
      return potato && run.camera.worldToScreen(potato);
    },
    get goalSummary() {
      const rows = goals.computeGoalProgress();
      return rows.map(({ held, required }) => `${held}/${required}`).join('  ');
    },
    get goalsMet() {
      return goals.areGoalsMet();
    },
    get inExtraction() {
      return run.extraction.progressSeconds > 0 || run.extraction.isPlayerInGate();
    },
    get enemySpawned() {
      return run.hazards.list.some(isOnTheMove);
    },
    get enemyInVisibleZone() {
      return run.hazards.list.some((hazard) => isOnTheMove(hazard) && isSeenWell(run.camera.worldToScreen(hazard)));
    },
    get backpackFull() {
      return isBackpackFull(run.backpack.getLiveState());
    },
    get backpackOverlayOpen() {
      return hud.isBackpackOverlayVisible();
    },
    get backpackDialogReady() {
      return hud.isBackpackDialogReady();
    },
    get selectedBackpackItemId() {
      return run.hudFeed.selectedItemId;
    },
    get backpackDroppingCandidateItemId() {
      return findBackpackDroppingCandidate(run.backpack.getLiveState().items, goals.computeGoalProgress());
    },
  };
}

function findNearestCrop({ crops, player }: RunContext, cropType: string): CropPoolNode | null {
  let nearest: CropPoolNode | null = null;
  for (const node of crops.list) {
    if (node.spawn.crop.type !== cropType) continue;
    if (!nearest || distanceBetween(node, player) < distanceBetween(nearest, player)) nearest = node;
  }
  return nearest;
}

function isOnTheMove({ kind, visible }: Hazard): boolean {
  return kind !== 'cactus' && visible;
}

function isSeenWell({ x, y }: Readonly<Point>): boolean {
  const insideX = Math.min(x, DESIGN_WIDTH - x) >= VIEW_MARGIN * DESIGN_WIDTH;
  return insideX && Math.min(y, GAMEPLAY_VIEW_HEIGHT - y) >= VIEW_MARGIN * GAMEPLAY_VIEW_HEIGHT;
}

function toShape(rect: Rect | null): TutorialTargetShape | null {
  return rect && { kind: 'rect', rect };
}
