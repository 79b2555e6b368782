import type { Container } from 'pixi.js';
import { Rectangle } from 'pixi.js';
import { audioManager } from '../../engine/sound/AudioManager.ts';
import type { PressFeedbackOptions } from './PressFeedback.ts';
import { attachPressFeedback } from './PressFeedback.ts';
import { TapArea } from './TapArea.ts';
import { UIButton } from './UIButton.ts';

/** Default peak of the bounce. It is small, because the buttons of dialogs are wide. */
const DIALOG_PEAK_SCALE = 1.035;

export interface ButtonOptions extends PressFeedbackOptions {
  /** Volume factor of the click sound; 0 for a button whose action plays its own sound. */
  clickVolume?: number;
}

/** Turns any node into a button with press feedback and a click sound. */
export function onPress(node: Container, action: () => void, options: ButtonOptions = {}): void {
  const press = () => {
    playClick(options.clickVolume);
    action();
  };
  if (node instanceof UIButton) node.onClick(press);
  else makeTappable(node, press);
  node.hitArea = new TapArea(node, node.hitArea instanceof Rectangle ? node.hitArea : node.getLocalBounds());
  attachPressFeedback(node, { peakScale: DIALOG_PEAK_SCALE, ...options });
}

/** Lets a tap outside a dialog take this action, which usually closes the dialog. Unlike a button, nothing moves. */
export function onBackdropPress(backdrop: Container, action: () => void): void {
  backdrop.on('pointertap', () => {
    playClick();
    action();
  });
}

/** Plays the click sound alone, for things that are tapped but do not move. */
export function playClick(volumeMultiplier = 1): void {
  if (volumeMultiplier > 0) audioManager.play('button-click', { volumeMultiplier });
}

export function makeTappable(node: Container, onTap: () => void): void {
  node.eventMode = 'static';
  node.cursor = 'pointer';
  node.on('pointertap', onTap);
}
