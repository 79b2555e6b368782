import type { RunResult } from '../../systems/RunResult.ts';
import { BackdropOverlay } from '../layout/BackdropOverlay.ts';
import { createLayout } from '../layout/Layouts.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { ResultsIntro } from './ResultsIntro.ts';
import { RESULTS_TIMELINE } from './ResultsTimeline.ts';
import { prepareRunCompleteDialogData } from './RunCompleteData.ts';
import { bindRunCompleteView } from './RunCompleteView.ts';

export interface RunCompleteResultsOverlayOptions {
  /** Called when the player taps the button. The owner then has to hide the overlay. */
  onContinue: () => void;
}

/** Shows the results of an escape: stars, time, goals and rewards. */
export class RunCompleteResultsOverlay extends BackdropOverlay {
  private readonly view = bindRunCompleteView(this.addChild(createLayout('run-complete')));
  private intro: ResultsIntro | null = null;

  constructor({ onContinue }: RunCompleteResultsOverlayOptions) {
    super({ label: 'run-complete-results-overlay', zIndex: 100, fadeMs: RESULTS_TIMELINE.overlayFadeMs });
    onPress(this.view.continueButton, onContinue);
    this.backdrop.on('pointertap', () => this.intro?.skip());
  }

  /** Plays the intro from its start, even if another result is still shown. */
  show(result: Readonly<RunResult>, lostEnergy = 0): void {
    this.appear();
    this.intro = new ResultsIntro(this.view, prepareRunCompleteDialogData(result, lostEnergy));
  }

  override hide(): void {
    super.hide();
    this.view.stars.hide();
    this.intro = null;
  }

  update(deltaMs: number): void {
    this.intro?.update(Math.max(0, deltaMs));
  }
}
