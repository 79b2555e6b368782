import { Container } from 'pixi.js';
import { createLayout } from '../layout/Layouts.ts';
import { BackdropFade, createBackdrop } from '../widgets/BackdropFade.ts';
import { onPress } from '../widgets/ButtonPress.ts';

export interface PauseDialogOptions {
  onContinue: () => void;
  onSettings: () => void;
  onQuit: () => void;
}

/** Shown while the run stands still. It pops in whenever it appears; its owner hides and destroys it. */
export class PauseDialog extends Container {
  private readonly screen = createLayout('pause-dialog');
  private readonly backdropFade: BackdropFade;

  constructor({ onContinue, onSettings, onQuit }: PauseDialogOptions) {
    super({ label: 'pause-dialog', isRenderGroup: true });
    const backdrop = createBackdrop({ label: 'pause-dialog-dim' });
    this.backdropFade = new BackdropFade(backdrop);
    this.addChild(backdrop, this.screen);

    onPress(this.screen.get('continue-button'), onContinue);
    onPress(this.screen.get('settings-button'), onSettings);
    onPress(this.screen.get('quit-button'), onQuit);
    onPress(this.screen.get('close-button'), onContinue, { peakScale: 1.05 });

    this.on('visibleChanged', (isVisible) => (isVisible ? this.popIn() : this.backdropFade.stop()));
    this.popIn();
  }

  override destroy(): void {
    super.destroy({ children: true });
  }

  private popIn(): void {
    this.backdropFade.play();
    this.screen.show();
  }
}
