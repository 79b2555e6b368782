/*
 * Drives one layout through the steps "incident", "streak" and "confirmation" by switching blocks
 * of it on and off. The step decides which contents appear, and the reason for the failure decides
 * the texts and the background. `RunFailureOverlay` chooses the step and passes in the running
 * time for the idle motion.
 */
import { PLAY_ON_COIN_PRICE } from '../../systems/RunEconomy.ts';
import type { RunResult } from '../../systems/RunResult.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { breathe, standOnFeet, sway } from './IdleMotion.ts';
import type { RunStakes } from './LossRows.ts';
import { LossRows } from './LossRows.ts';
import type { FailureStep } from './RunFailureRules.ts';
import { FAILURE_BLOCKS, failureBlockSet, failureReasonTexts } from './RunFailureRules.ts';

const DIZZY = { angle: 0.045, periodMs: 2300 };
/**
 * A smaller swing than `DIZZY`, but more than five times as fast.
 */
const FRANTIC = { angle: 0.02, periodMs: 420 };

export interface RunFailureViewOptions {
  onPlayOn: () => void;
  onClose: () => void;
}

/** The dialog of a failed run while the player can still play on. */
export class RunFailureView {
  private readonly losses: LossRows;

  constructor(
    readonly screen: LayoutScreen<'knocked-out'>,
    { onPlayOn, onClose }: RunFailureViewOptions,
  ) {
    this.losses = new LossRows(screen);
    standOnFeet(screen.get('dizzy-worker'));
    standOnFeet(screen.get('late-worker'));
    screen.get('price').text = String(PLAY_ON_COIN_PRICE);
    onPress(screen.get('play-on-button'), onPlayOn);
    // It leads to the loss of the run, so it is no close button that the phone's back button presses too.
    onPress(screen.get('close-icon'), onClose, { peakScale: 1.05 });
  }

  show(step: FailureStep, result: Readonly<RunResult>, stakes: Readonly<RunStakes>): void {
    const { screen } = this;
    const { title, info } = failureReasonTexts(result.reason);
    screen.get('title').text = title;
    screen.get('fall-info').text = info;
    // Filled at each step, although the "losses" block is only visible at "confirmation".
    this.losses.show(result, stakes);
    // Clears the message of `sayNotEnoughCoins`, which would otherwise remain on the next step.
    screen.get('status').visible = false;
    const shown = failureBlockSet(step, result.reason);
    // Goes through all blocks, so those of the previous step disappear. For "streak" after
    // "timer", "sunset" and "streak" are shown and the other four hidden.
    for (const block of FAILURE_BLOCKS) screen.get(block).visible = shown.includes(block);
    screen.show();
  }

  sayNotEnoughCoins(): void {
    this.screen.get('status').visible = true;
  }

  animate(elapsedMs: number): void {
    breathe(this.screen.get('play-on'), elapsedMs);
    sway(this.screen.get('dizzy-worker'), elapsedMs, DIZZY);
    sway(this.screen.get('late-worker'), elapsedMs, FRANTIC);
  }
}
