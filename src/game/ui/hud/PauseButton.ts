import { HudButton } from './HudButton.ts';
import { createHudPanel } from './HudDrawing.ts';
import { getGameplayHudTuning } from './HudTuning.ts';

export class PauseButton extends HudButton {
  constructor(onTap: () => void) {
    super('pause-button', getGameplayHudTuning().pause, onTap);
    const { width, height } = getGameplayHudTuning().pause;
    this.addChild(createHudPanel('gameplay_pause_button', { width, height }));
    this.place(0);
  }

  place(topInset: number): void {
    const { x, y } = getGameplayHudTuning().pause;
    this.position.set(x, y + topInset);
  }
}
