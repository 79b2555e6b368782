import { createLogger } from '../core/Logger.ts';
import type { TutorialPresentation } from '../ui/tutorial/TutorialOverlay.ts';
import type { TutorialTargetRegistry } from '../ui/tutorial/TutorialTargetRegistry.ts';
import type { TutorialTargetShape } from '../ui/tutorial/TutorialTargetShape.ts';
import type { RunEventBus, RunEventPayload, RunEventType } from './RunEventBus.ts';
import type {
  RunCompleteOverride,
  RunTutorial,
  RunTutorialId,
  TutorialContext,
  TutorialEffects,
  TutorialSnapshot,
} from './RunTutorial.ts';

const log = createLogger('run-tutorials');

export interface RunTutorialManagerOptions {
  /** Those that the player has still to go through. */
  tutorials: readonly RunTutorial[];
  eventBus: RunEventBus;
  targets: TutorialTargetRegistry;
  snapshot: TutorialSnapshot;
  effects: TutorialEffects;
  onComplete(id: RunTutorialId): void;
  render(presentation: TutorialPresentation | null, target: TutorialTargetShape | null): void;
}

/** Runs the tutorials of one run, one at a time. A tutorial that fails ends, and the run goes on without it. */
export class RunTutorialManager {
  private readonly waiting: RunTutorial[];
  private active: RunTutorial | null = null;
  private presentation: TutorialPresentation | null = null;
  private runCompleteOverride: RunCompleteOverride | null = null;
  private readonly context: TutorialContext;
  private readonly unsubscribe: () => void;

  constructor(private readonly options: RunTutorialManagerOptions) {
    const { tutorials, eventBus, snapshot, effects } = options;
    this.waiting = [...tutorials].sort((a, b) => b.priority - a.priority);
    this.context = {
      snapshot,
      effects,
      show: (presentation) => {
        this.presentation = presentation;
      },
      completeTutorial: (id) => this.complete(id),
      setRunCompleteOverride: (override) => {
        this.runCompleteOverride = override;
      },
    };
    this.unsubscribe = eventBus.subscribe((type, payload) => this.handleEvent(type, payload));
  }

  update(dt: number): void {
    try {
      if (this.active) this.active.onUpdate(dt, this.context);
      else this.startNext();
      this.refresh();
    } catch (error) {
      this.abandon(error);
    }
  }

  /** Handed out once. */
  consumeRunCompleteOverride(): RunCompleteOverride | null {
    const override = this.runCompleteOverride;
    this.runCompleteOverride = null;
    return override;
  }

  destroy(): void {
    this.unsubscribe();
    this.active = null;
  }

  private handleEvent(type: RunEventType, payload: RunEventPayload): void {
    if (!this.active) return;
    try {
      this.active.onEvent(type, payload, this.context);
      // The tutorial stays: it goes on when the run is played on.
      if (type === 'run:completed' || type === 'run:failed') this.clearStage();
      this.refresh();
    } catch (error) {
      this.abandon(error);
    }
  }

  private startNext(): void {
    if (this.options.snapshot.isRunFinished) return;
    for (const tutorial of this.waiting) {
      if (!tutorial.shouldStart(this.context)) continue;
      this.waiting.splice(this.waiting.indexOf(tutorial), 1);
      this.active = tutorial;
      tutorial.onStart(this.context);
      return;
    }
  }

  private complete(id: RunTutorialId): void {
    if (this.active?.id !== id) return;
    this.stop();
    this.options.onComplete(id);
    this.startNext();
  }

  private abandon(error: unknown): void {
    log.error(`"${this.active?.id}" failed and ends here`, error);
    this.stop();
  }

  private stop(): void {
    const stopped = this.active;
    this.active = null;
    this.clearStage();
    this.refresh();
    stopped?.onStop(this.context);
  }

  private clearStage(): void {
    this.presentation = null;
    this.options.effects.setRunPaused(false);
  }

  /** Every frame anew, since targets move. */
  private refresh(): void {
    const { presentation } = this;
    const target = presentation?.targetShape ?? this.options.targets.resolve(presentation?.targetId);
    if (presentation?.blockInput && !target) {
      // Every tap would be swallowed, with no way on.
      throw new Error(`Tutorial target "${presentation.targetId}" is not on the screen.`);
    }
    this.options.render(presentation, target);
  }
}
