import { seededRandom } from '../art/Random.ts';
import type { Pixels } from '../art/Raster.ts';
import { box, ellipse, num, place } from '../art/Svg.ts';
import { drawTiling } from '../art/TilingDrawing.ts';

/** Side of the repeating tile in pixels. It is wider than a phone's view, so two repeats never show side by side. */
const SIZE = 512;

/** Mown patches are one or two squares wide and high. `strength` is the maximum opacity of a patch. */
const SQUARE = 64;
const SQUARES = SIZE / SQUARE;
const DARK_PATCH = { colour: '#1E3214', strength: 0.06 };
const LIGHT_PATCH = { colour: '#E9FF9E', strength: 0.11 };

/** Soft spots in the grass, alternately dark and light. */
const SPOT_COUNT = 30;
const DARK_SPOT = { colour: '#2F6414', opacity: 0.065 };
const LIGHT_SPOT = { colour: '#D2F070', opacity: 0.1 };
const SPOT_LOBES = [0, 1, 2, 3, 4, 5, 6];

/**
 * Draws the repeating meadow: a patchwork with soft spots over it. It is transparent, because it only lightens and
 * darkens the ground colour of a level.
 */
export function paintMeadow(): Promise<Pixels> {
  const random = seededRandom(21);
  const patches = cutPatches(random).map((patch) => drawPatch(patch, random));
  const spots = Array.from({ length: SPOT_COUNT }, (_, index) => drawSpot(index % 2 ? LIGHT_SPOT : DARK_SPOT, random));
  return drawTiling([...patches, ...spots].join(''), SIZE);
}

interface Patch {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** Divides the meadow into patches, measured in squares. */
function cutPatches(random: () => number): Patch[] {
  const patches: Patch[] = [];
  const taken = new Set<number>();
  const isFree = (x: number, y: number): boolean => x < SQUARES && y < SQUARES && !taken.has(y * SQUARES + x);
  for (let y = 0; y < SQUARES; y++) {
    for (let x = 0; x < SQUARES; x++) {
      if (!isFree(x, y)) continue;
      const w = random() < 0.5 && isFree(x + 1, y) ? 2 : 1;
      const h = random() < 0.45 && isFree(x, y + 1) && (w === 1 || isFree(x + 1, y + 1)) ? 2 : 1;
      for (let dx = 0; dx < w; dx++) for (let dy = 0; dy < h; dy++) taken.add((y + dy) * SQUARES + x + dx);
      patches.push({ x, y, w, h });
    }
  }
  return patches;
}

function drawPatch({ x, y, w, h }: Patch, random: () => number): string {
  const { colour, strength } = random() < 0.5 ? DARK_PATCH : LIGHT_PATCH;
  // Some patches are almost invisible: a full patchwork would look paved.
  const opacity = num(strength * Math.max(0, 1.5 * random() - 0.5));
  return box(x * SQUARE + 1, y * SQUARE + 1, w * SQUARE - 2, h * SQUARE - 2, 20, colour, `opacity="${opacity}"`);
}

function drawSpot({ colour, opacity }: typeof DARK_SPOT, random: () => number): string {
  const turn = random() * 6;
  const lobes = SPOT_LOBES.map((lobe) => {
    const angle = turn + (lobe / SPOT_LOBES.length) * 2 * Math.PI;
    const reach = 0.7 + random() * 0.6;
    const [x, y] = [Math.cos(angle) * 19 * reach, Math.sin(angle) * 9 * reach];
    return ellipse(x, y, 11 + random() * 5, 7 + random() * 3, colour);
  });
  const scale = Number((0.7 + random() * 1.1).toFixed(2));
  const spot = lobes.join('') + ellipse(0, 0, 17, 8, colour);
  return place(random() * SIZE, random() * SIZE, spot, { opacity, scale });
}
