import { audioManager } from '../../engine/AudioManager.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { makeTappable } from '../widgets/HitAreas.ts';
import { attachPressFeedback } from '../widgets/PressFeedback.ts';

const KNOB_X = { off: 4, on: 153 };

/** Lets one of the dialog's switches work. */
export function bindSettingsToggle(
  screen: LayoutScreen<'settings-dialog'>,
  name: 'sound-switch' | 'music-switch' | 'vibration-switch',
  isOnAtFirst: boolean,
  onChange: (isOn: boolean) => void,
): void {
  const toggle = screen.get(name);
  let isOn = isOnAtFirst;
  const draw = () => {
    screen.get(`${name}/on`).visible = isOn;
    screen.get(`${name}/knob`).x = isOn ? KNOB_X.on : KNOB_X.off;
  };
  draw();
  attachPressFeedback(toggle, { pressScale: 0.97, peakScale: 1.02 });
  makeTappable(toggle, () => {
    isOn = !isOn;
    draw();
    // Before the change is told, so that switching the sounds off still clicks.
    audioManager.play('button-click');
    onChange(isOn);
  });
}
