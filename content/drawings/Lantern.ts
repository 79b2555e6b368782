import { MATERIALS } from '../art/Palette.ts';
import { box, clay, clayPath, ellipse, group, linear, path, radial, stroke } from '../art/Svg.ts';

/** A lantern on a bent post, 75 units high, that stands on the origin. */
export const lantern = (): string =>
  clayPath('M-4 0 L-3.5 -62 L3.5 -62 L4 0 C2 2 -2 2 -4 0Z', MATERIALS.darkWood, 2.2) +
  group(clay(2.4), ellipse(0, 0, 10, 5, linear(['#E6E3EC', '#9C95B4']))) +
  stroke('M0 -60 C2 -74 16 -76 18 -64', '#63332D', 4.5) +
  group(clay(2), box(10, -60, 17, 21, 6, linear(['#FFF6C0', '#FFD65A', '#FF9F2E'], 'down'))) +
  ellipse(18.5, -49, 4, 6, '#fff', 'opacity=".85"') +
  group(
    clay(1.4),
    box(8.5, -64, 20, 6, 3, linear(MATERIALS.darkWood)),
    box(9.5, -42, 18, 5, 2.5, linear(MATERIALS.darkWood)),
  );

/** The lantern of the fields. Its lamp is 10 units to the right of the foot and 88 above it. */
export const bentLantern = (): string => {
  const wood = linear(MATERIALS.darkWood);
  const flame = radial(['#FFFFFF', ['#FFF6C0', 0.3], ['#FFD24F', 0.7], '#FF9A2E'], 0.5, 0.5, 0.6);
  return (
    group(clay(2.4), ellipse(-9, -3, 15, 7, linear(MATERIALS.stone))) +
    group(
      clay(1.8),
      path('M-40 -120 h80 v120 h-80Z', '#000', 'fill-opacity="0"'),
      stroke('M-9 -6 C-13 -50 -16 -84 -8 -104 C-3 -116 11 -117 11 -106', wood, 7.5),
    ) +
    group(clay(2.2), box(-4, -102, 28, 29, 9, flame)) +
    ellipse(10, -88, 6, 8.5, '#fff', 'opacity=".9"') +
    group(clay(1.5), box(-7, -107, 34, 9, 4.5, wood), box(-5, -77, 30, 7, 3.5, wood))
  );
};
