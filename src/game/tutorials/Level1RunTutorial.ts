import type { Point } from '../core/Geometry.ts';
import { distanceBetween } from '../core/Geometry.ts';
import type { RunEvent } from './RunEventBus.ts';
import type { TutorialContext, TutorialStep } from './RunTutorial.ts';
import { RunTutorial } from './RunTutorial.ts';

const LEVEL1_CONTINUE_LEVEL_ID = 'level-2';
const LEVEL1_MOVE_HOLD_SECONDS = 0.5;
const LEVEL1_MOVE_DISTANCE = 40;
const LEVEL1_GOAL_UI_SECONDS = 1.4;
const LEVEL1_IDLE_HINT_SECONDS = 5;
const LEVEL1_IDLE_MOVE_DISTANCE = 12;
const LEVEL1_POTATO_HIGHLIGHT_RADIUS = 78;

const FIRST_CROP = 'Potato';
const GOAL_CROP = 'Carrot';

/** Hides all of the HUD but the timer and the goals, which are enough for a first run. */
const HUD_MASK = {
  hideAwakening: true,
  hideHearts: true,
  hidePause: true,
  hideBackpack: true,
  hideTools: true,
  hideExtract: true,
};

const HARVEST_HINT: TutorialStep = { message: 'Harvest the remaining goal crops.', dimBackground: false };
const RETURN_HINT: TutorialStep = { message: 'Goal complete. Return to the cave.', dimBackground: false };

type Step = 'move' | 'firstCrop' | 'goalUi' | 'harvesting' | 'goalDone';

/**
 * Guides the first run: steer, harvest the only potato, learn the goal, harvest the carrots that appear then, and go
 * home. A lost run that is continued goes on at the same step.
 */
export class Level1RunTutorial extends RunTutorial {
  override readonly id = 'level-1-run';
  override readonly priority = 100;
  private step: Step = 'move';
  /** Time spent steering, reading the goal or standing still, depending on the step. */
  private seconds = 0;
  /** Position from which the current step measures the worker's movement. */
  private anchor: Point | null = null;

  override shouldStart({ snapshot }: TutorialContext): boolean {
    return snapshot.isLevel1Ftue;
  }

  override onStart({ effects }: TutorialContext): void {
    effects.setHudTutorialVisibility(HUD_MASK);
    effects.playJoystickMoveGesture({ directionX: 0, directionY: -1 });
    effects.setGoalCompassCropTypes([FIRST_CROP]);
  }

  override onUpdate(dt: number, context: TutorialContext): void {
    context.show(this.updateStep(dt, context));
  }

  override onEvent({ type, payload }: RunEvent, context: TutorialContext): void {
    const { effects } = context;
    const isLearning = this.step === 'move' || this.step === 'firstCrop';
    if (type === 'run:crop-harvested' && payload.cropType === FIRST_CROP && isLearning) {
      effects.clearJoystickMoveGesture();
      effects.revealLevel1FtueCarrots();
      // The compass arrows would cover the goal while the player reads it.
      effects.setGoalCompassCropTypes([]);
      this.goTo('goalUi');
    }
    // A failed run can be continued, and then needs the carrots.
    if (type === 'run:failed') effects.revealLevel1FtueCarrots();
    if (type === 'run:completed') {
      context.setRunCompleteOverride({
        continueAction: { kind: 'startLevelById', levelId: LEVEL1_CONTINUE_LEVEL_ID },
      });
      context.completeTutorial(this.id);
    }
  }

  override onStop({ effects }: TutorialContext): void {
    effects.setHudTutorialVisibility(null);
    effects.clearJoystickMoveGesture();
    effects.setGoalCompassCropTypes(null);
  }

  private updateStep(dt: number, { snapshot, effects }: TutorialContext): TutorialStep | null {
    switch (this.step) {
      case 'move':
        this.seconds = snapshot.joystickActive ? this.seconds + dt : 0;
        if (this.seconds >= LEVEL1_MOVE_HOLD_SECONDS || this.hasMoved(LEVEL1_MOVE_DISTANCE, snapshot.playerWorldPos)) {
          effects.clearJoystickMoveGesture();
          this.goTo('firstCrop');
        }
        return null;

      case 'firstCrop': {
        const center = snapshot.potatoCropScreenPos;
        return center && pointAtPotato(center, snapshot.playerScreenPos);
      }

      case 'goalUi':
        this.seconds += dt;
        if (this.seconds >= LEVEL1_GOAL_UI_SECONDS) {
          effects.setGoalCompassCropTypes([GOAL_CROP]);
          this.goTo('harvesting');
        }
        return pointAtGoals(snapshot.goalSummary);

      case 'harvesting':
        if (snapshot.goalsMet) {
          effects.setGoalCompassCropTypes(null);
          this.goTo('goalDone');
          return null;
        }
        this.seconds += dt;
        if (this.hasMoved(LEVEL1_IDLE_MOVE_DISTANCE, snapshot.playerWorldPos)) this.goTo('harvesting');
        return this.seconds >= LEVEL1_IDLE_HINT_SECONDS ? HARVEST_HINT : null;

      case 'goalDone':
        return snapshot.inExtraction ? null : RETURN_HINT;
    }
  }

  private goTo(step: Step): void {
    this.step = step;
    this.seconds = 0;
    this.anchor = null;
  }

  private hasMoved(distance: number, position: Readonly<Point>): boolean {
    this.anchor ??= { x: position.x, y: position.y };
    return distanceBetween(this.anchor, position) >= distance;
  }
}

/** The finger comes from the side where it does not cover the worker. */
function pointAtPotato(center: Point, worker: Readonly<Point>): TutorialStep {
  return {
    message: 'Walk over the potato to harvest.',
    targetShape: { kind: 'circle', center, radius: LEVEL1_POTATO_HIGHLIGHT_RADIUS },
    highlightPadding: 10,
    finger: worker.y > center.y ? 'atFromAbove' : 'at',
  };
}

function pointAtGoals(summary: string): TutorialStep {
  return {
    message: `Goal: ${summary}`,
    targetId: 'goal-cards',
    highlightPadding: 10,
    dimBackground: false,
    finger: 'below',
    messagePlacement: 'besideTarget',
  };
}
