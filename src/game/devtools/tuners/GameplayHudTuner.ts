/*
 * Opens a slider panel and a set of drag handles that edit the same HUD tuning, and keeps drag
 * mode on until the returned function removes both.
 */
import type { GameContext } from '../../flows/GameContext.ts';
import {
  exportGameplayHudTuningJson,
  getStoredHudTuning,
  resetGameplayHudTuning,
  setHudDragMode,
  subscribeGameplayHudTuning,
  updateGameplayHudTuning,
} from '../../ui/hud/HudTuning.ts';
import { HudDragHandles } from './HudDragHandles.ts';
import { GAMEPLAY_HUD_TUNER_SLIDERS } from './HudSliders.ts';
import { TunerPanel } from './TunerPanel.ts';

/** Lets a developer move and resize the HUD of runs. Returns a function that closes the tuner. */
export function openGameplayHudTuner({ stage, input }: Pick<GameContext, 'stage' | 'input'>): () => void {
  setHudDragMode(true);
  const panel = new TunerPanel({
    title: 'Gameplay HUD Tuner',
    hint: 'Drag elements on canvas or move sliders. Copy JSON when done.',
    groups: GAMEPLAY_HUD_TUNER_SLIDERS,
    store: {
      get: getStoredHudTuning,
      update: updateGameplayHudTuning,
      reset: resetGameplayHudTuning,
      subscribe: subscribeGameplayHudTuning,
      exportJson: exportGameplayHudTuningJson,
    },
  });
  // Looked up anew on each call, because runs can start and end while the tuner is open. Gives
  // null outside a run.
  const findHud = () => stage.run?.parts.hud ?? null;
  const handles = stage.ui.addChild(new HudDragHandles({ findHud, onGrab: () => input.setJoystickEnabled(false) }));
  return () => {
    setHudDragMode(false);
    panel.close();
    // Without this option the handles' graphics would only be detached from their container, not
    // destroyed with it.
    handles.destroy({ children: true });
  };
}
