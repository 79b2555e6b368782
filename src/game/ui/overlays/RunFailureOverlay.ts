import type { RunResult } from '../../systems/RunResult.ts';
import { BackdropOverlay } from '../layout/BackdropOverlay.ts';
import { createLayout } from '../layout/Layouts.ts';
import { keepFromSteeringTouches } from '../widgets/SteeringTouches.ts';
import { tapRest } from '../widgets/TapRest.ts';
import type { RunStakes } from './LossRows.ts';
import type { RetryViewOptions } from './RetryView.ts';
import { RetryView } from './RetryView.ts';
import type { FailureStep } from './RunFailureRules.ts';
import { stepAfter } from './RunFailureRules.ts';
import { RunFailureView } from './RunFailureView.ts';

export interface RunFailureOverlayOptions extends Omit<RetryViewOptions, 'onClose'> {
  /** Called when the player wants to pay and play on. Returns false if there was no failed run to continue. */
  onPlayOn: () => boolean;
  /** Called when the player gives up. The owner then calls `showFinal`. */
  onCommitFailure: () => void;
  onExitToBase: () => void;
}

/** Guides the player out of a failed run, step by step: play on, or give up and try again. Its owner hides it. */
export class RunFailureOverlay extends BackdropOverlay {
  private step: FailureStep = 'incident';
  private result: Readonly<RunResult> | null = null;
  private stakes: Readonly<RunStakes> = { energy: 0, winStreak: 0 };
  private lostEnergy = 0;
  private readonly rescue: RunFailureView;
  private readonly retry: RetryView;
  private elapsedMs = 0;

  constructor(private readonly options: RunFailureOverlayOptions) {
    super({ label: 'run-failure-overlay', zIndex: 112 });
    this.rescue = new RunFailureView(this.addChild(createLayout('knocked-out')), {
      onPlayOn: () => {
        if (!options.onPlayOn()) this.rescue.sayNotEnoughCoins();
      },
      onClose: () => this.leave(),
    });
    this.retry = this.addChild(
      new RetryView(createLayout('run-failed'), { ...options, onClose: options.onExitToBase }),
    );
    // The player may still be steering when the run fails.
    this.eventMode = 'static';
    keepFromSteeringTouches(this);
  }

  showIncident(result: Readonly<RunResult>, stakes: Readonly<RunStakes>): void {
    this.result = result;
    this.stakes = stakes;
    this.appear();
    this.goTo('incident');
  }

  showFinal(lostEnergy: number): void {
    this.lostEnergy = lostEnergy;
    this.appear();
    this.goTo('final');
  }

  update(deltaMs: number): void {
    if (!this.visible) return;
    this.elapsedMs += Math.max(0, deltaMs);
    this.rescue.animate(this.elapsedMs);
    this.retry.animate(this.elapsedMs);
  }

  private leave(): void {
    const next = stepAfter(this.step, this.stakes.winStreak);
    if (next) this.goTo(next);
    else this.options.onCommitFailure();
  }

  private goTo(step: FailureStep): void {
    const { rescue, retry } = this;
    tapRest.begin();
    this.step = step;
    if (step === 'final') {
      rescue.screen.hide();
      retry.show(this.lostEnergy);
    } else if (this.result) {
      retry.visible = false;
      rescue.show(step, this.result, this.stakes);
    }
  }
}
