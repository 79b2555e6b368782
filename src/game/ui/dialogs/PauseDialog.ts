import { LayoutDialog } from '../layout/LayoutDialog.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';

export interface PauseDialogOptions {
  onContinue: () => void;
  onSettings: () => void;
  onQuit: () => void;
}

/** The menu of a paused run. `PauseSettingsFlow` hides it while the settings are open. */
export class PauseDialog extends LayoutDialog<'pause-dialog'> {
  constructor({ onContinue, onSettings, onQuit }: PauseDialogOptions) {
    super('pause-dialog');
    onPress(this.screen.get('continue-button'), onContinue);
    onPress(this.screen.get('settings-button'), onSettings);
    onPress(this.screen.get('quit-button'), onQuit);
    onClosePress(this.screen.get('close-button'), onContinue);
  }
}
