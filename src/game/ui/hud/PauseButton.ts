import { HudButton } from './HudButton.ts';
import { createHudPanel } from './HudDrawing.ts';
import { HUD_LAYOUT } from './HudLayout.ts';

export class PauseButton extends HudButton {
  constructor(onTap: () => void) {
    super('pause-button', HUD_LAYOUT.pause, onTap);
    const { width, height } = HUD_LAYOUT.pause;
    this.addChild(createHudPanel('gameplay_pause_button', { x: 0, y: 0, width, height }));
    this.place(0);
  }

  place(topInset: number): void {
    const { x, y } = HUD_LAYOUT.pause;
    this.position.set(x, y + topInset);
  }
}
