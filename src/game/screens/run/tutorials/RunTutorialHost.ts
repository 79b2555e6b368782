import type { SavedRunTutorialId } from '../../../systems/SavedRunTutorials.ts';
import { BackpackDroppingTutorial } from '../../../tutorials/BackpackDroppingTutorial.ts';
import { GuidedPathTutorial } from '../../../tutorials/GuidedPathTutorial.ts';
import { Level1RunTutorial } from '../../../tutorials/Level1RunTutorial.ts';
import { Level2RunTutorial } from '../../../tutorials/Level2RunTutorial.ts';
import { Level3CompassTutorial } from '../../../tutorials/Level3CompassTutorial.ts';
import { Level4FreezeTutorial } from '../../../tutorials/Level4FreezeTutorial.ts';
import { Level5SpeedTutorial } from '../../../tutorials/Level5SpeedTutorial.ts';
import { Level6ScarecrowTutorial } from '../../../tutorials/Level6ScarecrowTutorial.ts';
import type { RunCompleteOverride, RunTutorial } from '../../../tutorials/RunTutorial.ts';
import type { TutorialProgress } from '../../../tutorials/RunTutorialManager.ts';
import { RunTutorialManager } from '../../../tutorials/RunTutorialManager.ts';
import { TutorialJoystickGesture } from '../../../tutorials/TutorialJoystickGesture.ts';
import { TutorialOverlay } from '../../../ui/tutorial/TutorialOverlay.ts';
import { TutorialTargetRegistry } from '../../../ui/tutorial/TutorialTargetRegistry.ts';
import type { RunScreenOptions } from '../RunOptions.ts';
import type { RunTutorialEffectsNeeds } from './RunTutorialEffects.ts';
import { createTutorialEffects } from './RunTutorialEffects.ts';
import type { RunTutorialSnapshotNeeds } from './RunTutorialSnapshot.ts';
import { createTutorialSnapshot } from './RunTutorialSnapshot.ts';
import { registerTutorialTargets } from './RunTutorialTargets.ts';

const START_TEXT = 'Go deeper for better loot.\nReturn before the field wakes.';
const START_TEXT_SECONDS = 4.2;
/** Upper edge of the banner while the worker goes up the field. His crops are above him then. */
const LOW_BANNER_Y = 500;
const BANNER_GAP = 10;

type RunTutorialHostNeeds = RunTutorialSnapshotNeeds & RunTutorialEffectsNeeds;

/** A booster stays locked in its first run until its tutorial releases it, so none may be missing. */
const SAVED_TUTORIALS: Readonly<Record<SavedRunTutorialId, new () => RunTutorial>> = {
  'level-2-run': Level2RunTutorial,
  'level-3-compass': Level3CompassTutorial,
  'level-4-freeze': Level4FreezeTutorial,
  'level-5-speed': Level5SpeedTutorial,
  'level-6-scarecrow': Level6ScarecrowTutorial,
  'backpack-dropping': BackpackDroppingTutorial,
};

/** Lets the tutorials read the run, act on it and point at its HUD. */
export class RunTutorialHost {
  readonly overlay = new TutorialOverlay();
  private readonly gesture: TutorialJoystickGesture;
  private readonly targets = new TutorialTargetRegistry();
  private readonly manager: RunTutorialManager;

  constructor(private readonly needs: RunTutorialHostNeeds) {
    const { options, level, facts, events, layers, banner } = needs;
    const backpackLesson = { itemId: null };
    this.gesture = new TutorialJoystickGesture(options.input);
    registerTutorialTargets(this.targets, { ...needs, backpackLesson });
    this.manager = new RunTutorialManager({
      tutorials: [
        new GuidedPathTutorial(),
        new Level1RunTutorial(),
        ...Object.values(SAVED_TUTORIALS).map((Tutorial) => new Tutorial()),
      ],
      eventBus: events,
      targets: this.targets,
      progress: createTutorialProgressAdapter(options),
      snapshot: createTutorialSnapshot(needs),
      effects: createTutorialEffects({ ...needs, backpackLesson, gesture: this.gesture }),
      render: (presentation, target) => this.overlay.render(presentation, target),
    });
    layers.ui.addChild(this.overlay);
    if (facts.legacyFtueActive) this.addTutorialBanner();
    else if (level.ftueVersion !== 'v2') banner.setTutorialBanner(START_TEXT, START_TEXT_SECONDS);
  }

  /** Must be called after the run's first update, because tutorials need the HUD. */
  start(): void {
    this.manager.start();
  }

  /** Tutorials wait while a dialog is open. They also wait for the worker to arrive, unless they hold the run. */
  update(dt: number): void {
    const { facts, state, hud, banner } = this.needs;
    const isWaiting = state.isHeldBy('dialog') || (!state.hasArrived && !state.isHeldBy('lesson'));
    if (!isWaiting) {
      this.manager.update(dt);
      this.gesture.update(dt * 1000);
    }
    if (state.phase !== 'held') banner.updateTutorialBanner(dt);
    if (facts.legacyFtueActive) banner.top = this.findBannerTop();
    this.overlay.coveredAreas = hud.coveredAreas;
    this.overlay.update(dt);
  }

  consumeRunCompleteOverride(): RunCompleteOverride | null {
    return this.manager.consumeRunCompleteOverride();
  }

  destroy(): void {
    this.gesture.stop();
    this.manager.destroy();
    this.targets.clear();
  }

  /** Only the guided path has its banner in the scene, because nothing else tells the player what to do there. */
  private addTutorialBanner(): void {
    const { layers, banner } = this.needs;
    layers.overHud.addChildAt(banner, 0);
    banner.top = LOW_BANNER_Y;
  }

  /** On the way home, the banner is below the goals, because the gate comes into view from below. */
  private findBannerTop(): number {
    const { gateArrow, hud } = this.needs;
    if (!gateArrow.forceGateArrow) return LOW_BANNER_Y;
    let bottom = 0;
    for (const { y, height } of hud.coveredAreas) if (y < LOW_BANNER_Y) bottom = Math.max(bottom, y + height);
    return bottom + BANNER_GAP;
  }
}

function createTutorialProgressAdapter({
  pendingTutorials = [],
  onTutorialComplete,
}: RunScreenOptions): TutorialProgress {
  return {
    isCompleted: (id) => id !== 'level-1-run' && id !== 'guided-path' && !pendingTutorials.includes(id),
    complete: (id) => {
      if (id !== 'level-1-run' && id !== 'guided-path') onTutorialComplete?.(id);
    },
  };
}
