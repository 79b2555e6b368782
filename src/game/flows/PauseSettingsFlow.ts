import { createLogger } from '../core/Logger.ts';
import { hapticsService } from '../engine/page/HapticsService.ts';
import { audioManager } from '../engine/sound/AudioManager.ts';
import { appServices } from '../services/AppServices.ts';
import { PauseDialog } from '../ui/dialogs/PauseDialog.ts';
import { SettingsDialog } from '../ui/dialogs/SettingsDialog.ts';
import type { GameContext } from './GameContext.ts';

/** Pauses a run for the pause dialog, and opens the settings from there or from the home screen. */
export class PauseSettingsFlow {
  constructor(private readonly game: Pick<GameContext, 'home' | 'runFailure' | 'services' | 'stage'>) {}

  openPauseDialog(): void {
    const { stage, runFailure } = this.game;
    const { run } = stage;
    if (!run || stage.hasDialog(PauseDialog)) return;
    run.setPaused(true);
    const dialog = stage.openDialog(
      new PauseDialog({
        onContinue: () => {
          dialog.destroy();
          run.setPaused(false);
        },
        onSettings: () => {
          dialog.visible = false;
          this.openSettings(() => {
            dialog.visible = true;
          });
        },
        onQuit: () => {
          dialog.destroy();
          runFailure.openEarlyExitOverlay(run);
        },
      }),
    );
  }

  /** Leaves a paused run at once, without asking. The run costs nothing. */
  quitRunToMainMenu(): void {
    this.game.home.showBaseScreen();
  }

  openSettings(onClosed?: () => void): void {
    const { stage, services } = this.game;
    if (stage.hasDialog(SettingsDialog)) return;
    const dialog = stage.openDialog(
      new SettingsDialog({
        sfxEnabled: audioManager.isSfxEnabled(),
        musicEnabled: audioManager.isMusicEnabled(),
        hapticsEnabled: hapticsService.isUserEnabled(),
        clientVersion: appServices.runtime.clientVersion,
        firebaseAuth: services.signIn,
        isFollowing: onClosed !== undefined,
        onSfxChange: (isOn) => audioManager.setSfxEnabled(isOn),
        onMusicChange: (isOn) => audioManager.setMusicEnabled(isOn),
        onHapticsChange: (isOn) => hapticsService.setUserEnabled(isOn),
        onSupport: () => this.openSupport(),
        onClose: () => {
          dialog.destroy();
          onClosed?.();
        },
      }),
    );
    this.loadSettingsUserId(dialog);
  }

  /** The settings must open even if the id cannot be read. */
  private loadSettingsUserId(dialog: SettingsDialog): void {
    try {
      dialog.setUserId(appServices.identity.load().id);
    } catch (error) {
      createLogger('Settings').warn('Failed to load settings user id.', error);
      dialog.setUserId(null);
    }
  }

  /** The runtime configuration names a web page or a mail address. */
  private openSupport(): void {
    const { supportUrl } = appServices.runtime;
    if (supportUrl) window.open(supportUrl, '_blank', 'noopener');
    else this.game.stage.say('This version has no support yet');
  }
}
