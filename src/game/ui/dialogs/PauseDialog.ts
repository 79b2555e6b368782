/*
 * Passes taps in the pause menu to the callbacks of its owner and changes nothing by itself.
 * Continue, settings and quit each go through a public method, which code can also call directly
 * with the same effect as a tap. These methods leave the dialog open, so the owner hides it with
 * `setOpen(false)`.
 */
import { BackdropDialog } from '../layout/BackdropDialog.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';

export interface PauseDialogOptions {
  onContinue: () => void;
  onSettings: () => void;
  onQuit: () => void;
}

/** The menu of a paused run. `PauseSettingsFlow` hides it while the settings are open. */
export class PauseDialog extends BackdropDialog<'pause-dialog'> {
  constructor(private readonly options: PauseDialogOptions) {
    super('pause-dialog');
    onPress(this.screen.get('continue-button'), () => this.onContinueClicked());
    onPress(this.screen.get('settings-button'), () => this.onSettingsClicked());
    onPress(this.screen.get('quit-button'), () => this.onQuitClicked());
    // Closing the menu counts as continuing, so there is no separate close callback.
    onClosePress(this.screen.get('close-button'), () => this.onContinueClicked());
  }

  isOpen(): boolean {
    return this.visible;
  }

  setOpen(isOpen: boolean): void {
    if (isOpen) this.open();
    else this.close();
  }

  onContinueClicked(): void {
    this.options.onContinue();
  }

  onSettingsClicked(): void {
    this.options.onSettings();
  }

  onQuitClicked(): void {
    this.options.onQuit();
  }
}
