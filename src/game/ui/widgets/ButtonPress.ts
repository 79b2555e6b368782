import type { Container } from 'pixi.js';
import { Rectangle } from 'pixi.js';
import { audioManager } from '../../engine/AudioManager.ts';
import type { PressFeedbackOptions } from './PressFeedback.ts';
import { attachPressFeedback } from './PressFeedback.ts';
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
  attachPressFeedback(node, { peakScale: DIALOG_PEAK_SCALE, ...options });
}

/** For what is tapped but does not stir, like the backdrop of a dialog. */
export function playClick(volumeMultiplier = 1): void {
  if (volumeMultiplier > 0) audioManager.play('button-click', { volumeMultiplier });
}

/** As large as it is drawn, at least 1 x 1, unless it has a hit area already. */
function makeTappable(node: Container, onTap: () => void): void {
  const { x, y, width, height } = node.getLocalBounds();
  node.eventMode = 'static';
  node.cursor = 'pointer';
  node.hitArea ??= new Rectangle(x, y, Math.max(1, width), Math.max(1, height));
  node.on('pointertap', onTap);
}
