import { errorMessage } from '../../src/game/core/ErrorMessages.ts';
import { layPage } from '../art/Page.ts';
import type { Pixels } from '../art/Raster.ts';
import { writeWebp } from '../art/Raster.ts';
import type { ContentBuilder } from '../build.ts';
import { writeOutput } from '../Output.ts';
import { ATLASES } from './Figures.ts';
import { assemble } from './rig/Assemble.ts';
import type { Figure } from './rig/Figure.ts';
import { drawFigure } from './rig/Pictures.ts';
import { writeSkeleton } from './rig/SkeletonWriter.ts';

const FOLDER = 'public/assets/spine';

/** Writes a skeleton for every figure, and the atlases with their pictures. */
export const build: ContentBuilder = async (report) => {
  await Promise.all(
    Object.entries(ATLASES).map(async ([atlas, figures]) => {
      const regions = await Promise.all(
        figures.map(async (figure) => {
          const drawn = await buildFigure(figure);
          report(figure.file);
          return [...drawn];
        }),
      );
      await writeAtlas(atlas, new Map(regions.flat()));
    }),
  );
};

async function buildFigure(figure: Figure): Promise<ReadonlyMap<string, Pixels>> {
  try {
    const { regions, placed } = await drawFigure(figure);
    writeOutput(`${FOLDER}/${figure.file}.skel`, writeSkeleton(assemble(figure, placed)));
    return regions;
  } catch (error) {
    throw new Error(`Skeleton "${figure.file}": ${errorMessage(error)}`);
  }
}

async function writeAtlas(name: string, regions: ReadonlyMap<string, Pixels>): Promise<void> {
  const page = layPage(regions);
  const head = [`${name}.webp`, `size:${page.width},${page.height}`, 'filter:Linear,Linear', 'pma:false'];
  const places = [...page.places].flatMap(([region, { x, y, w, h }]) => [region, `bounds:${x},${y},${w},${h}`]);
  writeOutput(`${FOLDER}/${name}.atlas`, `${[...head, ...places].join('\n')}\n`);
  writeOutput(`${FOLDER}/${name}.webp`, await writeWebp(page));
}
