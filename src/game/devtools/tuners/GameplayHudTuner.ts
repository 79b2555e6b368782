import type { GameContext } from '../../flows/GameContext.ts';
import { HUD_LAYOUT } from '../../ui/hud/HudLayout.ts';
import { HudDragHandles } from './HudDragHandles.ts';
import { GAMEPLAY_HUD_TUNER_SLIDERS } from './HudSliders.ts';
import { TunerPanel } from './TunerPanel.ts';
import { Tuning } from './Tuning.ts';
import { TUNING_KEYS } from './TuningKeys.ts';

/** Lets a developer move and resize the HUD of runs. */
export class GameplayHudTuner {
  private readonly tuning: Tuning;
  private panel: TunerPanel | null = null;
  private handles: HudDragHandles | null = null;

  /** Applies the changes that were stored on an earlier visit. */
  constructor(private readonly game: Pick<GameContext, 'stage' | 'input'>) {
    this.tuning = new Tuning({
      groups: GAMEPLAY_HUD_TUNER_SLIDERS,
      storageKey: TUNING_KEYS.gameplayHud,
      onChange: () => game.stage.run?.parts.hud.rebuild(),
    });
  }

  toggle(): void {
    if (this.panel) this.close();
    else this.open();
  }

  private open(): void {
    const { tuning } = this;
    const { stage, input } = this.game;
    this.panel = new TunerPanel({
      title: 'Gameplay HUD Tuner',
      hint: 'Drag elements on canvas or move sliders. Copy JSON when done.',
      tuning,
      layout: HUD_LAYOUT,
    });
    this.handles = stage.ui.addChild(
      new HudDragHandles({
        findHud: () => stage.run?.parts.hud ?? null,
        tuning,
        onGrab: () => input.setJoystickEnabled(false),
      }),
    );
  }

  close(): void {
    this.panel?.close();
    this.handles?.destroy({ children: true });
    this.panel = null;
    this.handles = null;
  }
}
