import { createLogger } from '../core/Logger.ts';
import type { TutorialPresentation } from '../ui/tutorial/TutorialOverlay.ts';
import type { TutorialTargetRegistry } from '../ui/tutorial/TutorialTargetRegistry.ts';
import type { TutorialTargetShape } from '../ui/tutorial/TutorialTargetShape.ts';
import { isShapeInView } from '../ui/tutorial/TutorialTargetShape.ts';
import type { RunEvent, RunEventBus } from './RunEventBus.ts';
import type {
  RunCompleteOverride,
  RunTutorial,
  RunTutorialId,
  TutorialContext,
  TutorialEffects,
  TutorialSnapshot,
  TutorialStep,
} from './RunTutorial.ts';

const log = createLogger('run-tutorials');

/** Access to the tutorials that the player has completed in earlier runs. */
export interface TutorialProgress {
  isCompleted(id: RunTutorialId): boolean;
  complete(id: RunTutorialId): void;
}

export interface RunTutorialManagerOptions {
  tutorials: readonly RunTutorial[];
  eventBus: RunEventBus;
  /** Returns no shape for a target that a tap cannot reach at the moment. */
  targets: TutorialTargetRegistry;
  progress: TutorialProgress;
  snapshot: TutorialSnapshot;
  effects: TutorialEffects;
  render(presentation: TutorialPresentation | null, target: TutorialTargetShape | null): void;
}

/**
 * Runs the tutorials of one run, one at a time. A tutorial pauses the run and blocks taps only while the player can do
 * what it asks for, so it can never lock the run. A tutorial that throws is ended, and the run goes on without it.
 */
export class RunTutorialManager {
  /** Tutorials that have not started in this run, by priority. */
  private readonly waiting: RunTutorial[];
  private active: RunTutorial | null = null;
  private step: Readonly<TutorialStep> | null = null;
  private isStepHoldingRun = false;
  private runCompleteOverride: RunCompleteOverride | null = null;
  private readonly context: TutorialContext;
  private readonly unsubscribe: () => void;

  constructor(private readonly options: RunTutorialManagerOptions) {
    const { tutorials, eventBus, targets, progress, snapshot, effects } = options;
    this.waiting = tutorials.filter(({ id }) => !progress.isCompleted(id)).sort((a, b) => b.priority - a.priority);
    this.context = {
      eventBus,
      targets,
      snapshot,
      effects,
      show: (step) => {
        this.step = step;
      },
      completeTutorial: (id) => this.complete(id),
      setRunCompleteOverride: (override) => {
        this.runCompleteOverride = override;
      },
      resolveTarget: (id) => targets.resolve(id),
    };
    this.unsubscribe = eventBus.subscribe((event) => this.handleEvent(event));
  }

  start(): void {
    this.update(0);
  }

  /** Does nothing once the run has ended, even later in the same frame; otherwise a step would stay on the screen. */
  update(dt: number): void {
    if (this.options.snapshot.isRunFinished) return;
    try {
      if (!this.active) this.tryStartNextTutorial();
      else if (!this.isBehindBackpack) this.active.onUpdate(dt, this.context);
      this.refresh();
    } catch (error) {
      this.abandon(error);
    }
  }

  consumeRunCompleteOverride(): RunCompleteOverride | null {
    const override = this.runCompleteOverride;
    this.runCompleteOverride = null;
    return override;
  }

  destroy(): void {
    this.unsubscribe();
    this.stop();
  }

  private handleEvent(event: RunEvent): void {
    try {
      if (this.active) this.active.onEvent(event, this.context);
      else this.tryStartNextTutorial();
      // The tutorial itself stays active, because the run may be continued.
      if (event.type === 'run:completed' || event.type === 'run:failed') this.clearStep();
      this.refresh();
    } catch (error) {
      this.abandon(error);
    }
  }

  private tryStartNextTutorial(): void {
    if (this.options.snapshot.isRunFinished || this.isBehindBackpack) return;
    for (const tutorial of this.waiting) {
      if (!this.isReady(tutorial)) continue;
      this.waiting.splice(this.waiting.indexOf(tutorial), 1);
      this.active = tutorial;
      tutorial.onStart(this.context);
      return;
    }
  }

  private isReady(tutorial: RunTutorial): boolean {
    try {
      return tutorial.shouldStart(this.context);
    } catch (error) {
      this.waiting.splice(this.waiting.indexOf(tutorial), 1);
      logFailure(tutorial, error);
      return false;
    }
  }

  private complete(id: RunTutorialId): void {
    if (this.active?.id !== id) return;
    this.stop();
    this.options.progress.complete(id);
    this.tryStartNextTutorial();
  }

  private abandon(error: unknown): void {
    logFailure(this.active, error);
    this.stop();
  }

  private stop(): void {
    const stopped = this.active;
    this.active = null;
    this.clearStep();
    stopped?.onStop(this.context);
  }

  /** Also releases a run that the tutorial itself has paused. */
  private clearStep(): void {
    this.step = null;
    this.present(null);
    this.options.effects.setRunPaused(false);
  }

  /** Whether the open backpack keeps tutorials waiting; only the one about the backpack may run then. */
  private get isBehindBackpack(): boolean {
    return this.options.snapshot.backpackOverlayOpen && this.active?.isAboutBackpack !== true;
  }

  /** Runs every frame, since targets move. While the player cannot reach what they are asked to tap, the run goes on. */
  private refresh(): void {
    const { step } = this;
    const { effects, targets } = this.options;
    if (step?.blockInput && this.isBehindBackpack) effects.closeBackpack();
    const target = step?.targetShape ?? targets.resolve(step?.targetId);
    const isOutOfReach = step?.blockInput === true && !(target && isShapeInView(target));
    this.present(this.isBehindBackpack || isOutOfReach ? null : step, target);
  }

  private present(step: Readonly<TutorialStep> | null, target: TutorialTargetShape | null = null): void {
    const isHoldingRun = step?.holdsRun === true;
    if (isHoldingRun !== this.isStepHoldingRun) this.options.effects.setRunPaused(isHoldingRun);
    this.isStepHoldingRun = isHoldingRun;
    this.options.render(step, target);
  }
}

function logFailure(tutorial: RunTutorial | null, error: unknown): void {
  log.error(`"${tutorial?.id}" failed and ends here`, error);
}
