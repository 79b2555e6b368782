import type { Container } from 'pixi.js';
import { Rectangle } from 'pixi.js';
import { audioManager } from '../../engine/AudioManager.ts';
import type { PressFeedbackOptions } from './PressFeedback.ts';
import { attachPressFeedback } from './PressFeedback.ts';
import { TapArea } from './TapArea.ts';
import { UIButton } from './UIButton.ts';

/** The wide buttons of dialogs need no more. */
const DIALOG_PEAK_SCALE = 1.035;

export interface ButtonOptions extends PressFeedbackOptions {
  /** 0 for a button whose action has a sound of its own. */
  clickVolume?: number;
}

/** Makes a node of any kind a button: it gives way under the finger, clicks and calls. */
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

/** For what is tapped but does not stir, like the backdrop of a dialog. */
export function playClick(volumeMultiplier = 1): void {
  if (volumeMultiplier > 0) audioManager.play('button-click', { volumeMultiplier });
}

function makeTappable(node: Container, onTap: () => void): void {
  node.eventMode = 'static';
  node.cursor = 'pointer';
  node.on('pointertap', onTap);
}
