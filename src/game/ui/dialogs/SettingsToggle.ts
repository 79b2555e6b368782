import type { LayoutScreen } from '../layout/Layouts.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { tapRest } from '../widgets/TapRest.ts';

const KNOB_X = { off: 4, on: 153 };

export function bindSettingsToggle(
  screen: LayoutScreen<'settings-dialog'>,
  name: 'sound-switch' | 'music-switch' | 'vibration-switch',
  isOnAtFirst: boolean,
  onChange: (isOn: boolean) => void,
): void {
  let isOn = isOnAtFirst;
  const draw = () => {
    screen.get(`${name}/on`).visible = isOn;
    screen.get(`${name}/knob`).x = isOn ? KNOB_X.on : KNOB_X.off;
  };
  draw();

  // `onPress` plays the click before it calls `toggle`, so that switching the sound off still clicks.
  const toggle = () => {
    isOn = !isOn;
    draw();
    onChange(isOn);
    tapRest.beginOn(screen.get(name));
  };
  onPress(screen.get(name), toggle, { pressScale: 0.97, peakScale: 1.02 });
}
