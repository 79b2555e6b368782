import { errorMessage } from '../../src/game/core/ErrorMessages.ts';
import { layPages } from '../art/Page.ts';
import type { Pixels } from '../art/Raster.ts';
import { writeWebp } from '../art/Raster.ts';
import type { ContentBuilder } from '../build.ts';
import { writeOutput } from '../Output.ts';
import { ATLASES } from './Figures.ts';
import { assemble } from './rig/Assemble.ts';
import type { Figure } from './rig/Figure.ts';
import { drawFigure } from './rig/Pictures.ts';
import type { Skeleton } from './rig/Skeleton.ts';
import { writeSkeleton } from './rig/SkeletonWriter.ts';

const FOLDER = 'public/assets/spine';
const NAMES = 'src/game/world/spine/SkeletonNames.ts';
const LINE_WIDTH = 120;

/** Writes the skeletons of all figures, their atlases, and the types of their skins, animations and bones. */
export const build: ContentBuilder = async (report) => {
  const atlases = await Promise.all(
    Object.entries(ATLASES).map(async ([atlas, figures]) => {
      const built = await Promise.all(
        figures.map(async (figure) => {
          const { regions, skeleton } = await buildFigure(figure);
          report(figure.file);
          return { file: figure.file, regions, skeleton };
        }),
      );
      await writeAtlas(atlas, new Map(built.flatMap(({ regions }) => [...regions])));
      return built;
    }),
  );
  const skeletons = atlases.flat().map(({ file, skeleton }) => describeNames(file, skeleton));
  writeOutput(
    NAMES,
    `/** The skins, animations and bones of each skeleton file. Written by "npm run content". */\nexport interface SkeletonNames {\n${skeletons.join('\n')}\n}\n`,
  );
};

async function buildFigure(figure: Figure): Promise<{ regions: ReadonlyMap<string, Pixels>; skeleton: Skeleton }> {
  try {
    const { regions, placed } = await drawFigure(figure);
    const skeleton = assemble(figure, placed);
    writeOutput(`${FOLDER}/${figure.file}.skel`, writeSkeleton(skeleton));
    return { regions, skeleton };
  } catch (error) {
    throw new Error(`Skeleton "${figure.file}": ${errorMessage(error)}`);
  }
}

function describeNames(file: string, { skins, animations, bones }: Skeleton): string {
  // The first skin holds what all others share, so code never selects it.
  const lines = Object.entries({ skin: skins.slice(1), animation: animations, bone: bones }).map(([kind, parts]) => {
    const names = parts.map(({ name }) => `'${name}'`);
    const line = `    ${kind}: ${names.join(' | ') || 'never'};`;
    return line.length <= LINE_WIDTH ? line : `    ${kind}:${names.map((name) => `\n      | ${name}`).join('')};`;
  });
  return [`  '${file}': {`, ...lines, '  };'].join('\n');
}

async function writeAtlas(name: string, regions: ReadonlyMap<string, Pixels>): Promise<void> {
  const pages = layPages(name, regions);
  const descriptions = pages.map((page) => {
    const head = [`${page.name}.webp`, `size:${page.width},${page.height}`, 'filter:Linear,Linear', 'pma:false'];
    const places = [...page.places].flatMap(([region, { x, y, w, h }]) => [region, `bounds:${x},${y},${w},${h}`]);
    return `${[...head, ...places].join('\n')}\n`;
  });
  writeOutput(`${FOLDER}/${name}.atlas`, descriptions.join('\n'));
  for (const page of pages) writeOutput(`${FOLDER}/${page.name}.webp`, await writeWebp(page));
}
