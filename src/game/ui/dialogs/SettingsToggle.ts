import type { Container } from 'pixi.js';
import { Rectangle, Sprite } from 'pixi.js';
import { audioManager } from '../../engine/AudioManager.ts';
import { attachPressFeedback } from '../widgets/PressFeedback.ts';
import { requireSettingsDialogTexture } from './SettingsDialogLayout.ts';

const OFF = { panel: 'asset-36c49c38-5800', knobX: 4 };
const ON = { panel: 'asset-52e1e779-5329', knobX: 153 };
const KNOB = 'asset-6a1edbf4-2851';

const WIDTH = 226;
const HEIGHT = 69;

/** Makes a working switch of its place in the layout, where only a sample is drawn. */
export function bindSettingsToggle(place: Container, isOnAtFirst: boolean, onChange: (isOn: boolean) => void): void {
  const panel = new Sprite({ y: 1 });
  const knob = new Sprite({ texture: requireSettingsDialogTexture(KNOB), y: 1 });
  knob.setSize(HEIGHT);
  for (const sample of place.removeChildren()) sample.destroy();
  place.addChild(panel, knob);

  let isOn = isOnAtFirst;
  const draw = () => {
    const look = isOn ? ON : OFF;
    panel.texture = requireSettingsDialogTexture(look.panel);
    panel.setSize(WIDTH, HEIGHT);
    knob.x = look.knobX;
  };
  draw();

  place.eventMode = 'static';
  place.cursor = 'pointer';
  place.hitArea = new Rectangle(0, 0, WIDTH, HEIGHT + 1);
  attachPressFeedback(place, { pressScale: 0.97, peakScale: 1.02 });
  place.on('pointertap', () => {
    isOn = !isOn;
    draw();
    // Before the change is told, so that switching the sounds off still clicks.
    audioManager.play('button-click');
    onChange(isOn);
  });
}
