import { Container, Rectangle } from 'pixi.js';
import type { Size } from '../../core/Geometry.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { PRESS_FEEDBACK_DEFAULTS } from '../widgets/PressFeedback.ts';
import { keepFromSteeringTouches } from '../widgets/SteeringTouches.ts';

/** Base class of the HUD's buttons. It handles taps; subclasses add what the button shows. */
export class HudButton extends Container {
  constructor(label: string, { width, height }: Readonly<Size>, onTap: () => void) {
    super({ label, hitArea: new Rectangle(0, 0, width, height) });
    onPress(this, onTap, PRESS_FEEDBACK_DEFAULTS);
    keepFromSteeringTouches(this);
  }
}
