import { mkdirSync, writeFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import type { ContentBuilder } from '../build.ts';
import { FIGURES } from './Figures.ts';
import { assemble } from './rig/Assemble.ts';
import type { Figure } from './rig/Figure.ts';
import { layPage } from './rig/Page.ts';
import { drawFigure } from './rig/Pictures.ts';
import { writeSkeleton } from './rig/SkeletonWriter.ts';

const FOLDER = 'public/assets/spine';

/** Writes the skeleton, the atlas and the page of every family. */
export const build: ContentBuilder = async (report) => {
  let done = 0;
  await Promise.all(
    FIGURES.map(async (figure) => {
      try {
        await buildFigure(figure);
      } catch (error) {
        throw new Error(`Skeleton "${figure.file}": ${error instanceof Error ? error.message : error}`);
      }
      done += 1;
      report(`${done} of ${FIGURES.length}, ${figure.file}`);
    }),
  );
};

async function buildFigure(figure: Figure): Promise<void> {
  const { regions, placed } = await drawFigure(figure);
  const skeleton = writeSkeleton(assemble(figure, placed));
  const { png, atlas } = await layPage(basename(figure.file), regions);
  const path = join(FOLDER, figure.file);
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(`${path}.skel`, skeleton);
  writeFileSync(`${path}.atlas`, atlas);
  writeFileSync(`${path}.png`, png);
}
