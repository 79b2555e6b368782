import { basename } from 'node:path';
import { errorMessage } from '../../../src/game/core/ErrorMessages.ts';
import type { Frame, Pixels } from '../../art/Raster.ts';
import { findFilledPart, rasterise, readPixels } from '../../art/Raster.ts';
import type { Drawing, Figure, Piece } from './Figure.ts';

/** Distance from the joint that is rendered to find the edges of a drawing: at first, and at most. */
const REACH = { first: 80, last: 1280 } as const;
/** Minimum alpha of a visible pixel. The fainter edge of a halo is cut off. */
const FAINTEST = 5;

/** A picture on the atlas page: the name of its region, and its frame relative to the joint with y pointing up. */
export interface PlacedPicture {
  region: string;
  box: Frame;
}

/** Pictures by piece and look. */
export type PlacedPictures = ReadonlyMap<string, ReadonlyMap<string, PlacedPicture>>;

export interface DrawnFigure {
  /** Pixels for the atlas page, by region name. */
  regions: ReadonlyMap<string, Pixels>;
  placed: PlacedPictures;
}

/** Returns the drawings of a piece by look. A single drawing has the name of its piece. */
function looksOf(name: string, { draw, looks }: Piece): [look: string, drawing: Drawing][] {
  const all = looks ?? (draw === undefined ? {} : { [name]: draw });
  return Object.entries(all).map(([look, drawing]) => [look, typeof drawing === 'string' ? { svg: drawing } : drawing]);
}

/**
 * Draws all pictures of a figure. Identical drawings share one region. The regions of its pieces start with the
 * figure's file name, because several figures share a page.
 */
export async function drawFigure(figure: Figure): Promise<DrawnFigure> {
  const regions = new Map<string, Pixels>();
  const placed = new Map<string, Map<string, PlacedPicture>>();
  const known = new Map<string, Promise<PlacedPicture>>();

  const draw = async (name: string, drawing: Drawing): Promise<PlacedPicture> => {
    try {
      const { pixels, box } = await drawTrimmed(drawing, figure.density);
      const region = `${basename(figure.file)}/${name}`;
      regions.set(region, pixels);
      return { region, box };
    } catch (error) {
      throw new Error(`Picture "${name}": ${errorMessage(error)}`);
    }
  };

  await Promise.all(
    Object.entries(figure.cutouts ?? {}).map(async ([name, { svg, frame, density }]) => {
      regions.set(name, await readPixels(await rasterise(svg, frame, density ?? figure.density)));
    }),
  );
  await Promise.all(
    Object.entries(figure.pieces).map(async ([name, piece]) => {
      const looks = looksOf(name, piece);
      if (looks.length === 0) return;
      const pictures = await Promise.all(
        looks.map(async ([look, drawing]) => {
          const key = JSON.stringify(drawing);
          const picture = known.get(key) ?? draw(look === name ? name : `${name}-${look}`, drawing);
          known.set(key, picture);
          return [look, await picture] as const;
        }),
      );
      placed.set(name, new Map(pictures));
    }),
  );
  return { regions, placed };
}

/** Returns a picture without its empty border, and its frame relative to the joint with y pointing up. */
async function drawTrimmed(
  { svg, frame: own, density: ownDensity }: Drawing,
  figureDensity: number,
): Promise<{ pixels: Pixels; box: Frame }> {
  const density = ownDensity ?? figureDensity;
  let reach: number = REACH.first;
  for (;;) {
    const frame = own ?? { x: -reach, y: -reach, w: 2 * reach, h: 2 * reach };
    const whole = await readPixels(await rasterise(svg, frame, density));
    const { left, top, right, bottom } = findFilledPart(whole, FAINTEST);
    const isEmpty = right === 0;
    const isCut = left === 0 || top === 0 || right === whole.width || bottom === whole.height;
    if ((isEmpty || isCut) && !own && reach < REACH.last) {
      reach *= 2;
      continue;
    }
    if (isEmpty) throw new Error('is empty.');
    // Rounding to whole pixels changes the density slightly, so the frame is the exact measure.
    const [unitX, unitY] = [frame.w / whole.width, frame.h / whole.height];
    return {
      pixels: cut(whole, left, top, right, bottom),
      box: {
        x: frame.x + left * unitX,
        y: -(frame.y + bottom * unitY),
        w: (right - left) * unitX,
        h: (bottom - top) * unitY,
      },
    };
  }
}

function cut({ rgba, width }: Pixels, left: number, top: number, right: number, bottom: number): Pixels {
  const lines = Array.from({ length: bottom - top }, (_, row) => {
    const start = (top + row) * width;
    return rgba.subarray((start + left) * 4, (start + right) * 4);
  });
  return { rgba: Buffer.concat(lines), width: right - left, height: bottom - top };
}
