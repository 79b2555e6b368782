import type { RunResult } from '../../screens/run/RunResult.ts';
import type { LoadLayout } from '../layout/LayoutOverlay.ts';
import { LayoutOverlay } from '../layout/LayoutOverlay.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { ResultsIntro } from './ResultsIntro.ts';
import { RESULTS_TIMELINE } from './ResultsTimeline.ts';
import type { RunCompleteDialogData } from './RunCompleteData.ts';
import { prepareRunCompleteDialogData } from './RunCompleteData.ts';
import type { RunCompleteView } from './RunCompleteView.ts';
import { bindRunCompleteView } from './RunCompleteView.ts';

export interface RunCompleteResultsOverlayOptions {
  /** The overlay stays until its owner hides it. */
  onContinue: () => void;
}

/** Celebrates an escape: stars, time, goals and what it earned. */
export class RunCompleteResultsOverlay extends LayoutOverlay {
  private view: RunCompleteView | null = null;
  private data: RunCompleteDialogData | null = null;
  private intro: ResultsIntro | null = null;

  constructor(private readonly options: RunCompleteResultsOverlayOptions) {
    super({
      logScope: 'RunCompleteResultsOverlay',
      label: 'run-complete-results-overlay',
      zIndex: 100,
      title: 'Run complete dialog',
      fadeMs: RESULTS_TIMELINE.overlayFadeMs,
    });
  }

  /** Plays from the start, also over a result that is still shown. */
  show(result: Readonly<RunResult>): void {
    this.data = prepareRunCompleteDialogData(result);
    this.appear();
    this.playIntro();
  }

  override hide(): void {
    super.hide();
    this.view?.stars.hide();
    this.data = null;
    this.intro = null;
  }

  /** To be called every frame. */
  update(deltaMs: number): void {
    this.intro?.update(Math.max(0, deltaMs));
  }

  protected override async build(load: LoadLayout): Promise<void> {
    const view = bindRunCompleteView(await load('run-complete'));
    onPress(view.continueButton, this.options.onContinue);
    this.view = view;
    this.addChild(view.screen);
    this.playIntro();
  }

  protected override leave(): void {
    this.options.onContinue();
  }

  protected override onBackdropTap(): void {
    this.intro?.skip();
  }

  private playIntro(): void {
    if (this.view && this.data) this.intro = new ResultsIntro(this.view, this.data);
  }
}
