import type { ContentBuilder } from './build.ts';
import { writtenFiles } from './Output.ts';

/** Runs one step of the content build in its own process, and sends the paths of the written files to the parent. */
const [step = ''] = process.argv.slice(2);
try {
  const { build }: { build: ContentBuilder } = await import(`./${step}/build.ts`);
  console.log(`${step}: building`);
  await build((progress) => console.log(`${step}: ${progress}`));
  process.send?.(writtenFiles);
} catch (error) {
  console.error(error);
  // Not only the exit code: the rest of the step would be drawn in vain.
  process.exit(1);
}
