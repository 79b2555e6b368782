import { seededRandom } from '../art/Random.ts';
import type { Pixels } from '../art/Raster.ts';
import { blur, ellipse, group, place, stroke } from '../art/Svg.ts';
import { drawTiling } from '../art/TilingDrawing.ts';

/** Side of the repeating tile in pixels. It is wider than a phone's view, so two repeats never show side by side. */
const SIZE = 512;
/** Of many seeds, this one spreads light and dark most evenly, so that the repeats don't show in the level editor. */
const SEED = 36;
/** Candidates for each place; the one with the most room around it is taken. */
const PLACE_CANDIDATES = 8;

const PATCH_COUNT = 32;
const PATCH_LOBES = [0, 1, 2, 3, 4];
const PATCH_SOFTNESS = 2;
const PATCH_OPACITY = 0.5;

const TUFT_COUNT = 90;
const TUFTS = [
  'M-3 0 Q-4 -3 -7 -5 M-1 0 Q-2 -4 -2 -9 M1 0 Q2 -4 3 -7 M3 0 Q4 -2 7 -4',
  'M-2 0 Q-3 -3 -6 -6 M0 0 Q1 -4 1 -8 M2 0 Q3 -2 6 -5',
  'M-3 0 Q-4 -2 -7 -4 M-1 0 Q-2 -4 -3 -7 M1 0 Q1 -4 2 -9 M3 0 Q4 -3 7 -6',
];
const BLADE_WIDTH = 1.7;

/** Colour and highest opacity of what is drawn in black and in white. */
const DARK = { colour: [0x2f, 0x5c, 0x14], opacity: 0.12 };
const LIGHT = { colour: [0xe4, 0xf9, 0x88], opacity: 0.15 };
/** Finer steps of the alpha channel would not be visible, but double the size of the file. */
const ALPHA_STEP = 3;

/**
 * Draws the repeating meadow: soft patches and small tufts, half of them darker and half lighter than the ground. It is
 * transparent, because it only shades the ground colour of a level.
 */
export async function paintMeadow(): Promise<Pixels> {
  const random = seededRandom(SEED);
  const patches = scatter(PATCH_COUNT, random, (ink) => drawPatch(ink, random));
  const tufts = scatter(TUFT_COUNT, random, (ink, index) =>
    stroke(TUFTS[index % TUFTS.length] ?? '', ink, BLADE_WIDTH),
  );
  const meadow = await drawTiling(patches + tufts, SIZE);
  tint(meadow);
  return meadow;
}

/** Spreads drawings evenly over the tile, in black and white by turns. Equal ones on whole pixels compress well. */
function scatter(count: number, random: () => number, draw: (ink: string, index: number) => string): string {
  const places: (readonly [x: number, y: number])[] = [];
  const gap = (from: number, to: number): number => Math.min(Math.abs(from - to), SIZE - Math.abs(from - to));
  const findRoom = (x: number, y: number): number =>
    Math.min(...places.map(([otherX, otherY]) => Math.hypot(gap(x, otherX), gap(y, otherY))));
  while (places.length < count) {
    const candidates = Array.from({ length: PLACE_CANDIDATES }, () => {
      const [x, y] = [Math.round(random() * SIZE), Math.round(random() * SIZE)];
      return { x, y, room: findRoom(x, y) };
    });
    const { x, y } = candidates.reduce((best, one) => (one.room > best.room ? one : best));
    places.push([x, y]);
  }
  return places.map(([x, y], index) => place(x, y, draw(index % 2 ? '#fff' : '#000', index))).join('');
}

function drawPatch(ink: string, random: () => number): string {
  const turn = random() * 6;
  const size = 30 + random() * 22;
  const lobes = PATCH_LOBES.map((lobe) => {
    const angle = turn + (lobe / PATCH_LOBES.length) * 2 * Math.PI;
    const [x, y] = [Math.cos(angle) * size * 0.75, Math.sin(angle) * size * 0.42];
    return ellipse(x, y, size * (0.55 + random() * 0.35), size * (0.38 + random() * 0.22), ink);
  });
  return place(0, 0, group(blur(PATCH_SOFTNESS), ...lobes), { opacity: PATCH_OPACITY });
}

/** Gives the black and white drawing the colours of shaded and sunlit grass. */
function tint({ rgba }: Pixels): void {
  for (let at = 0; at < rgba.length; at += 4) {
    const lightness = ((rgba[at] ?? 0) / 127.5 - 1) * (rgba[at + 3] ?? 0);
    const { colour, opacity } = lightness > 0 ? LIGHT : DARK;
    const steps = Math.round((Math.abs(lightness) * opacity) / ALPHA_STEP);
    rgba.set([...colour, steps * ALPHA_STEP], at);
  }
}
