import { box, clay, ellipse, group, linear } from '../../art/Svg.ts';
import { dropShadow } from '../../drawings/UiKit.ts';
import type { UiPicture } from '../UiPicture.ts';
import { uiPicture } from '../UiPicture.ts';

const track = (name: string, colours: readonly string[]): UiPicture =>
  uiPicture(
    `settings-dialog/${name}`,
    [226, 69],
    (w, h) =>
      box(0, 1, w, h - 1, h / 2, '#FFF6E2') +
      box(0, 0, w, h - 1.4, h / 2, '#5A2F25') +
      box(1.4, 1.4, w - 2.8, h - 4.2, h / 2, linear(colours, 'down')),
  );

export const SWITCH_OFF = track('switch-off', ['#8E7966', '#B7A38F']);
export const SWITCH_ON = track('switch-on', ['#35A83A', '#8BE04C']);

export const SWITCH_KNOB = uiPicture('settings-dialog/switch-knob', [69, 69], (w, h) => {
  const radius = w / 2 - 2.6;
  const [x, y] = [w / 2, h / 2 - 0.8];
  return (
    dropShadow([x - radius, y - radius, 2 * radius, 2 * radius], radius, 1.4) +
    group(clay(2.2, { halo: 0 }), ellipse(x, y, radius, radius, linear(['#FFFFFF', '#FFF3DC', '#F0D2A6'], 'down')))
  );
});
