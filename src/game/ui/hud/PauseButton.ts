import { Container, Rectangle } from 'pixi.js';
import { audioManager } from '../../engine/AudioManager.ts';
import { attachPressFeedback } from '../widgets/PressFeedback.ts';
import { createHudPanel } from './HudDrawing.ts';
import { getGameplayHudTuning } from './HudTuning.ts';

export class PauseButton extends Container {
  constructor(onTap: () => void) {
    super({ label: 'pause-button', eventMode: 'static', cursor: 'pointer' });
    const { width, height } = getGameplayHudTuning().pause;
    this.addChild(createHudPanel('gameplay_pause_button', { x: 0, y: 0, width, height }));
    this.place(0);
    this.hitArea = new Rectangle(0, 0, width, height);
    attachPressFeedback(this);
    this.on('pointertap', () => {
      audioManager.play('button-click');
      onTap();
    });
  }

  place(topInset: number): void {
    const { x, y } = getGameplayHudTuning().pause;
    this.position.set(x, y + topInset);
  }
}
