import { RunEventBus } from '../../../src/game/tutorials/RunEventBus.ts';
import type { RunTutorial, TutorialSnapshot } from '../../../src/game/tutorials/RunTutorial.ts';
import { RunTutorialManager } from '../../../src/game/tutorials/RunTutorialManager.ts';
import type { TutorialPresentation } from '../../../src/game/ui/tutorial/TutorialOverlay.ts';
import { TutorialTargetRegistry } from '../../../src/game/ui/tutorial/TutorialTargetRegistry.ts';

const TARGETS = [
  'compass-button',
  'freeze-button',
  'scarecrow-button',
  'backpack-button',
  'backpack-dropping-item',
  'backpack-drop-button',
];

type Writable<T> = { -readonly [Key in keyof T]: T[Key] };

/** A run that consists only of facts, which tutorials read and change. */
export class TutorialStage {
  readonly events = new RunEventBus();
  readonly targets = new TutorialTargetRegistry();
  /** Without the switches of later lessons, which only the tests of these need. */
  readonly facts = {
    levelId: 'level',
    isRunFinished: false,
    isLevel1Ftue: true,
    legacyFtueActive: true,
    level2TutorialEnabled: true,
    level3TutorialEnabled: true,
    level4TutorialEnabled: true,
    level5TutorialEnabled: true,
    level6TutorialEnabled: true,
    secondsRemaining: 200,
    joystickActive: false,
    playerWorldPos: { x: 0, y: 0 },
    playerScreenPos: { x: 100, y: 300 },
    nearestCropScreenPos: null,
    potatoCropScreenPos: { x: 100, y: 200 },
    nearestUnmetGoalCropScreenPos: null,
    cropClusterScreenBounds: null,
    gateScreenPos: { x: 100, y: 400 },
    goalCardCenter: { x: 60, y: 120 },
    goalCardHalfWidth: 40,
    goalCardHalfHeight: 30,
    goalHeld: 0,
    goalRequired: 4,
    goalSummary: '0/4',
    goalsMet: false,
    cropsHarvested: 0,
    ftueRareFound: false,
    carriedValue: 0,
    inExtraction: false,
    enemySpawned: false,
    enemyInVisibleZone: false,
    backpackItemCount: 0,
    backpackFull: false,
    backpackOverlayOpen: false,
    backpackDialogReady: false,
    selectedBackpackItemId: null,
    backpackDroppingCandidateItemId: null,
  } as Writable<TutorialSnapshot>;
  /** Everything that tutorials have done to the run, in order. */
  readonly done: string[] = [];
  readonly completed: string[] = [];
  isPaused = false;
  shown: TutorialPresentation | null = null;
  readonly manager: RunTutorialManager;

  constructor(...tutorials: RunTutorial[]) {
    const log =
      (effect: string) =>
      (...args: unknown[]) => {
        this.done.push([effect, ...args.map((arg) => JSON.stringify(arg))].join(' '));
      };
    for (const id of TARGETS) {
      this.targets.register(id, () => ({ kind: 'point', point: { x: 1, y: 1 } }));
    }
    this.manager = new RunTutorialManager({
      tutorials,
      eventBus: this.events,
      targets: this.targets,
      snapshot: this.facts,
      effects: {
        setHudTutorialVisibility: (mask) => log('hud')(mask ? 'less' : 'all'),
        setJoystickPreviewVisible: () => {},
        playJoystickMoveGesture: log('gesture'),
        clearJoystickMoveGesture: log('no gesture'),
        setGoalCompassCropTypes: log('compass'),
        revealLevel1FtueCarrots: log('carrots'),
        setRunPaused: (isPaused) => {
          this.isPaused = isPaused;
        },
        grantBooster: log('grant'),
        setBoosterHighlighted: log('highlight'),
        setTutorialBoosterUseEnabled: log('release'),
        setBackpackDroppingTutorialItem: log('item'),
        scrollBackpackDroppingTutorialItemIntoView: log('scroll to'),
        closeBackpack: () => {
          this.facts.backpackOverlayOpen = false;
        },
        setTutorialBanner: log('banner'),
        addFtueCrops: log('crops'),
        setTargetedCrops: () => {},
        awakenTo: log('awaken'),
        triggerScreenPulse: () => {},
        showFloatingText: () => {},
        setForceGateArrow: log('arrow'),
        setFtueRareFound: () => {
          this.facts.ftueRareFound = true;
        },
      },
      progress: { isCompleted: () => false, complete: (id) => void this.completed.push(id) },
      render: (presentation) => {
        this.shown = presentation;
      },
    });
  }

  get message(): string | undefined {
    return this.shown?.message;
  }

  step(dt: number, facts: Partial<TutorialSnapshot> = {}): this {
    Object.assign(this.facts, facts);
    this.manager.update(dt);
    return this;
  }

  end(how: 'run:completed' | 'run:failed'): void {
    this.facts.isRunFinished = true;
    this.events.emit(how, { levelId: 'level' });
  }

  playOn(): void {
    this.facts.isRunFinished = false;
  }
}
