import { blur, clay, ellipse, glow, group, linear, num, path, place, stroke } from '../art/Svg.ts';
import { leaf } from '../drawings/Plants.ts';
import type { PictureRow } from './Picture.ts';

/** Marks on crops. They are white because the game tints them. */

const ring = (middle: number, radius: number, width: number, extra = ''): string =>
  `<circle cx="${middle}" cy="${middle}" r="${radius}" fill="none" stroke="#fff" stroke-width="${width}" ${extra}/>`;

const targetGlow = (): string =>
  glow(64, 64, 62, 62, [
    ['#fff', 0, 0.1],
    ['#fff', 0.62, 0.12],
    ['#fff', 1, 0.26],
  ]) +
  group(blur(1.6), ring(64, 59.5, 4, 'opacity=".35"')) +
  ring(64, 60.5, 2, 'opacity=".7"');

const DASHES = 14;

const abandonedGlow = (): string => {
  const step = (2 * Math.PI * 60) / DASHES;
  return ring(64, 60, 4, `stroke-linecap="round" stroke-dasharray="${num(step * 0.56)} ${num(step * 0.44)}"`);
};

const rareHalo = (): string =>
  glow(56, 56, 55, 55, [
    ['#fff', 0, 0.9],
    ['#fff', 0.35, 0.5],
    ['#fff', 0.7, 0.14],
    ['#fff', 1, 0],
  ]);

const sparkle = (): string =>
  path(
    'M8 .5 C8.6 5.5 10.5 7.4 15.5 8 C10.5 8.6 8.6 10.5 8 15.5 C7.4 10.5 5.5 8.6 .5 8 C5.5 7.4 7.4 5.5 8 .5Z',
    '#fff',
  );

/** The track is thin and has a soft edge, because it must not hide the plant below it. */
const progressFrame = (): string =>
  ellipse(17, 17, 14, 14, 'none', 'stroke="#2B1A16" stroke-width="4.6" opacity=".22"') +
  ring(17, 14, 2.8, 'opacity=".72"');

const PROGRESS_STEPS = 48;

/** A ring that is filled clockwise from the top. */
const progressRing = (step: number) => (): string => {
  if (step === 0) return '';
  const length = 2 * Math.PI * 14;
  const filled = (length * step) / PROGRESS_STEPS;
  return place(
    17,
    17,
    ring(0, 14, 3.4, `stroke-linecap="round" stroke-dasharray="${num(filled)} ${num(length + 1 - filled)}"`),
    { rotate: -90 },
  );
};

const progressRows = Array.from({ length: PROGRESS_STEPS + 1 }, (_, step): PictureRow => {
  const name = String(step).padStart(2, '0');
  return [`effects/crop-indicators/progress/crop-progress-${name}`, 34, 34, progressRing(step)];
});

const BULB = 'M18 33 C8 33 5 25 7 19 C9 14 14 13 18 15 C22 13 27 14 29 19 C31 25 28 33 18 33Z';

const fallbackStem = (): string =>
  group(clay(1), leaf(18, 16, -42, 13, 4.5), leaf(18, 16, 42, 13, 4.5), leaf(18, 16, 0, 14, 4.5));

const fallbackBulb = (): string => path(BULB, linear(['#FFFFFF', '#F2F2F2', '#CFCFCF']));

export const CROP_MARK_PICTURES: readonly PictureRow[] = [
  ['effects/crop-indicators/crop-target-glow', 128, 128, targetGlow],
  ['effects/crop-indicators/crop-abandoned-glow', 128, 128, abandonedGlow],
  ['effects/crop-indicators/crop-rare-halo', 112, 112, rareHalo],
  ['effects/crop-indicators/crop-rare-sparkle', 16, 16, sparkle],
  ['effects/crop-indicators/crop-progress-frame', 34, 34, progressFrame],
  ...progressRows,
  ['effects/crop-indicators/crop-fallback-stem', 36, 36, fallbackStem],
  ['effects/crop-indicators/crop-fallback-bulb-fill', 36, 36, fallbackBulb],
  ['effects/crop-indicators/crop-fallback-bulb-stroke', 36, 36, () => stroke(BULB, '#3B2216', 2)],
];
