import type { Text } from 'pixi.js';
import type { RunResult } from '../../screens/run/RunResult.ts';
import type { LoadLayout } from '../layout/LayoutOverlay.ts';
import { LayoutOverlay } from '../layout/LayoutOverlay.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import type { UILayout } from '../layout/UILayout.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { LossRows } from './LossRows.ts';

export interface RunEarlyExitOverlayOptions {
  onStay: () => void;
  onQuit: () => void;
}

interface View {
  screen: UILayout;
  losses: LossRows;
  streakWarning: Text;
}

/** Asks whether the player really wants to leave the run, and tells what that would cost. Its owner hides it. */
export class RunEarlyExitOverlay extends LayoutOverlay {
  private view: View | null = null;
  private result: Readonly<RunResult> | null = null;
  private streakAtRisk = 0;

  constructor(private readonly options: RunEarlyExitOverlayOptions) {
    super({
      logScope: 'RunEarlyExitOverlay',
      label: 'run-early-exit-overlay',
      zIndex: 110,
      title: 'Quit dialog',
    });
  }

  show(result: Readonly<RunResult>, streakAtRisk = 0): void {
    this.result = result;
    this.streakAtRisk = streakAtRisk;
    this.appear();
    this.refresh();
  }

  protected override async build(load: LoadLayout): Promise<void> {
    const { onStay, onQuit } = this.options;
    const nodes = await load('knocked-out-info');
    onPress(nodes.get('close-icon'), onStay, 1.05);
    onPress(nodes.get('continue-button'), onStay);
    onPress(nodes.get('quit-button'), onQuit);
    this.view = { screen: nodes.screen, losses: new LossRows(nodes), streakWarning: nodes.getText('streak-warning') };
    this.addChild(nodes.screen);
    this.refresh();
  }

  /** Without the question, the run goes on. */
  protected override leave(): void {
    this.options.onStay();
  }

  private refresh(): void {
    if (!this.view || !this.result) return;
    const { screen, losses, streakWarning } = this.view;
    losses.show(this.result);
    streakWarning.visible = this.streakAtRisk > 0;
    setTextFittedToWidth(streakWarning, `You will lose your ${this.streakAtRisk} win streak!`, 780);
    screen.show();
  }
}
