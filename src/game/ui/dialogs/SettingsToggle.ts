import type { LayoutScreen } from '../layout/Layouts.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { tapRest } from '../widgets/TapRest.ts';

const KNOB_X = { off: 4, on: 153 };

export interface SettingsToggleOptions {
  enabled: boolean;
  onChange: (enabled: boolean) => void;
}

/** One of the switches of the settings dialog. A tap anywhere on its row flips it. */
export class SettingsToggle {
  enabled: boolean;

  constructor(
    private readonly screen: LayoutScreen<'settings-dialog'>,
    private readonly name: 'sound-switch' | 'music-switch' | 'vibration-switch',
    { enabled, onChange }: SettingsToggleOptions,
  ) {
    this.enabled = enabled;
    this.draw();
    const row = screen.get(name);
    // `onPress` plays the click before it calls this function, so that switching the sound off still clicks.
    const flip = () => {
      this.enabled = !this.enabled;
      this.draw();
      onChange(this.enabled);
      tapRest.beginOn(row);
    };
    onPress(row, flip, { pressScale: 0.97, peakScale: 1.02 });
  }

  private draw(): void {
    const { screen, name, enabled } = this;
    screen.get(`${name}/on`).visible = enabled;
    screen.get(`${name}/knob`).x = enabled ? KNOB_X.on : KNOB_X.off;
  }
}
