import type { RunResult } from '../../screens/run/RunResult.ts';
import type { LoadLayout } from '../layout/LayoutOverlay.ts';
import { LayoutOverlay } from '../layout/LayoutOverlay.ts';
import type { RetryBoosters } from './RetryView.ts';
import { RetryView } from './RetryView.ts';
import type { FailureStep, RetryBoosterSuggestion } from './RunFailureRules.ts';
import { stepAfter } from './RunFailureRules.ts';
import { RunFailureView } from './RunFailureView.ts';

export interface RunFailureOverlayOptions {
  /** The player wants to pay and go on. False when there was nothing to be done. */
  onPlayOn: () => boolean;
  /** The player gives up: `showFinal` has to follow. */
  onCommitFailure: () => void;
  onRetry: (boosters: RetryBoosters) => void;
  onExitToBase: () => void;
}

/** Leads out of a failed run step by step: play on, or give up and try again. Its owner hides it. */
export class RunFailureOverlay extends LayoutOverlay {
  private step: FailureStep = 'incident';
  private result: Readonly<RunResult> | null = null;
  private streakAtRisk = 0;
  private lostEnergy = 0;
  private suggestions: readonly RetryBoosterSuggestion[] = [];
  private views: { rescue: RunFailureView; retry: RetryView } | null = null;
  private elapsedMs = 0;

  constructor(private readonly options: RunFailureOverlayOptions) {
    super({
      logScope: 'RunFailureOverlay',
      label: 'run-failure-overlay',
      zIndex: 112,
      title: 'Knocked-out dialog',
    });
  }

  showIncident(result: Readonly<RunResult>, streakAtRisk = 0): void {
    this.result = result;
    this.streakAtRisk = streakAtRisk;
    this.appear();
    this.goTo('incident');
  }

  showFinal(lostEnergy: number, suggestions: readonly RetryBoosterSuggestion[]): void {
    this.lostEnergy = lostEnergy;
    this.suggestions = suggestions;
    this.appear();
    this.goTo('final');
  }

  /** To be called every frame. */
  update(deltaMs: number): void {
    if (!this.visible || !this.views) return;
    this.elapsedMs += Math.max(0, deltaMs);
    this.views.rescue.animate(this.elapsedMs);
    this.views.retry.animate(this.elapsedMs);
  }

  protected override async build(load: LoadLayout): Promise<void> {
    const rescue = new RunFailureView({
      knockedOut: await load('knocked-out'),
      timeIsUp: await load('time-is-up'),
      streak: await load('knocked-out-streak'),
      losses: await load('knocked-out-info'),
      onPlayOn: () => {
        if (!this.options.onPlayOn()) rescue.sayNotEnoughCoins();
      },
      onClose: () => this.leave(),
    });
    const retry = new RetryView(await load('run-failed'), {
      onRetry: this.options.onRetry,
      onClose: this.options.onExitToBase,
    });
    this.views = { rescue, retry };
    this.addChild(rescue.screen, retry);
    this.goTo(this.step);
  }

  protected override leave(): void {
    const next = stepAfter(this.step, this.streakAtRisk);
    if (next && this.views) this.goTo(next);
    else if (this.step === 'final') this.options.onExitToBase();
    else this.options.onCommitFailure();
  }

  private goTo(step: FailureStep): void {
    this.step = step;
    if (!this.views) return;
    const { rescue, retry } = this.views;
    if (step === 'final') {
      rescue.screen.hide();
      retry.show(this.lostEnergy, this.suggestions);
    } else if (this.result) {
      retry.visible = false;
      rescue.show(step, this.result);
    }
  }
}
