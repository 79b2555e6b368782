/*
 * Fills the "quit" layout with the losses of the current run and passes the player's answer on
 * through two callbacks. The close icon counts as staying, just like the continue button. No press
 * changes the overlay itself.
 */
import type { RunResult } from '../../systems/RunResult.ts';
import { BackdropOverlay } from '../layout/BackdropOverlay.ts';
import { createLayout } from '../layout/Layouts.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import type { RunStakes } from './LossRows.ts';
import { LossRows } from './LossRows.ts';

export interface RunEarlyExitOverlayOptions {
  onStay: () => void;
  onQuit: () => void;
}

/** Asks whether the player really wants to leave the run, and shows what that would cost. Its owner hides it. */
export class RunEarlyExitOverlay extends BackdropOverlay {
  /**
   * Field initialisers run right after `super()`, so the screen exists before the constructor body
   * looks up its buttons.
   */
  private readonly screen = this.addChild(createLayout('quit'));
  private readonly losses = new LossRows(this.screen);

  constructor({ onStay, onQuit }: RunEarlyExitOverlayOptions) {
    super({ label: 'run-early-exit-overlay', zIndex: 110 });
    onClosePress(this.screen.get('close-icon'), onStay);
    onPress(this.screen.get('continue-button'), onStay);
    onPress(this.screen.get('quit-button'), onQuit);
  }

  show(result: Readonly<RunResult>, stakes: Readonly<RunStakes>): void {
    const streakWarning = this.screen.get('streak-warning');
    this.losses.show(result, stakes);
    // Without a streak the text is still set, to "0 win streak", but stays hidden.
    streakWarning.visible = stakes.winStreak > 0;
    setTextFittedToWidth(streakWarning, `You will lose your ${stakes.winStreak} win streak!`, 780);
    this.appear();
    this.screen.show();
  }
}
