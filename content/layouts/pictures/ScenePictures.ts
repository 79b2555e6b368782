import { fitInto } from '../../art/Fit.ts';
import { box, clip, ellipse, fromMiddle, linear, path, place } from '../../art/Svg.ts';
import { duskField, gnomeGarden, noonField, sunsetField } from '../../drawings/FieldScenes.ts';
import { CHESTS, treasureChest } from '../../drawings/Treasures.ts';
import type { Box } from '../../drawings/UiKit.ts';
import { eagerWorker, knockedOutWorker, lateWorker, threeHearts } from '../../drawings/WorkerScenes.ts';
import type { UiPicture } from '../UiPicture.ts';
import { uiPicture } from '../UiPicture.ts';
import { MEADOW } from './PagePictures.ts';

type Scene = (width: number, height: number) => Promise<string>;

/** A scene for the upper part of a failure dialog, inside the panel's wooden frame. */
const framedField = (name: string, scene: Scene): UiPicture =>
  uiPicture(name, [992, 718], async (w, h) => {
    const inset = 9.6;
    const opening = box(inset, inset - 0.9, w - 2 * inset, h + 40, 22, '#000');
    return clip(opening, await scene(w, h));
  });

export const DUSK_FIELD = framedField('knocked-out/dusk-field', duskField);
export const MORNING_FIELD = framedField('run-failed/morning-field', noonField);
export const SUNSET_FIELD = framedField('knocked-out/sunset-field', sunsetField);

export const GNOME_GARDEN = uiPicture('treasure-hunt/garden', [978, 600], async (w, h) =>
  clip(box(0, 0, w, h + 40, 21, '#000'), await gnomeGarden(w, h)),
);

/** A figure that fills the given part of its picture, in fractions. The rest is free for text or a bubble. */
const figure = (
  name: string,
  size: readonly [number, number],
  [x, y, w, h]: Box,
  drawing: () => Promise<string>,
): UiPicture =>
  uiPicture(name, size, async (width, height) =>
    place(width * x, height * y, await fitInto(await drawing(), { w: width * w, h: height * h }, { margin: 3 })),
  );

export const KNOCKED_OUT_WORKER = figure('knocked-out/worker', [593, 540], [0, 0.06, 1, 0.94], knockedOutWorker);
export const LATE_WORKER = figure('knocked-out/late-worker', [521, 552], [0.18, 0.08, 0.82, 0.92], lateWorker);
export const EAGER_WORKER = figure('run-failed/worker', [480, 540], [0, 0, 1, 1], eagerWorker);
export const THREE_HEARTS = figure('refill-energy/heart', [460, 440], [0, 0, 1, 1], threeHearts);
export const GREAT_CHEST = figure('knocked-out/great-chest', [473, 419], [0, 0, 1, 0.78], async () =>
  treasureChest(CHESTS[3]),
);

/** Background of the winners. Its lower edge fades to the colour of the page below it. */
export const PODIUM_FIELD = uiPicture(
  'leaderboard/field',
  [1080, 640],
  async (w, h) =>
    (await noonField(w, h)) +
    box(
      0,
      h * 0.6,
      w,
      h * 0.4 + 1,
      0,
      linear(
        [
          [MEADOW, 0, 0],
          [MEADOW, 0.96, 1],
        ],
        'down',
      ),
    ),
);

/** Rays that rotate behind the stars of a completed run. */
export const SUN_RAYS = uiPicture('run-complete/rays', [640, 640], (w, h) => {
  const wedges = Array.from({ length: 14 }, (_, index) => {
    const [from, to] = [-0.1, 0.1].map((half) => (index * Math.PI) / 7 + half);
    const tip = (angle = 0): string => `${(w / 2) * (1 + Math.cos(angle))} ${(h / 2) * (1 + Math.sin(angle))}`;
    return `M${w / 2} ${h / 2} L${tip(from)} L${tip(to)}Z`;
  });
  const fading = (opacity: number): string =>
    fromMiddle([
      ['#FFE9A0', 0, opacity],
      ['#FFC95A', 0.55, opacity * 0.45],
      ['#FFB84A', 1, 0],
    ]);
  return ellipse(w / 2, h / 2, w * 0.36, h * 0.36, fading(0.6)) + path(wedges.join(''), fading(0.8));
});
