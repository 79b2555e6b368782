import { Container, Rectangle } from 'pixi.js';
import type { Size } from '../../core/Geometry.ts';
import { audioManager } from '../../engine/AudioManager.ts';
import { attachPressFeedback } from '../widgets/PressFeedback.ts';

/** A place on the HUD that clicks, gives way under the finger and calls. What it shows is up to the button itself. */
export class HudButton extends Container {
  constructor(label: string, { width, height }: Readonly<Size>, onTap: () => void) {
    super({ label, eventMode: 'static', cursor: 'pointer', hitArea: new Rectangle(0, 0, width, height) });
    attachPressFeedback(this);
    this.on('pointertap', () => {
      audioManager.play('button-click');
      onTap();
    });
  }
}
