import type { Container } from 'pixi.js';
import { audioManager } from '../../engine/AudioManager.ts';
import { makeTappable } from './HitAreas.ts';
import { attachPressFeedback } from './PressFeedback.ts';
import { UIButton } from './UIButton.ts';

/** Lets a node of any kind work as a button: it gives way under the finger, clicks and calls. */
export function onPress(node: Container, action: () => void, peakScale = 1.035): void {
  const press = () => {
    audioManager.play('button-click');
    action();
  };
  if (node instanceof UIButton) node.onClick(press);
  else makeTappable(node, press);
  attachPressFeedback(node, { peakScale });
}
