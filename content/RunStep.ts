import type { ContentBuilder } from './build.ts';
import { writtenFiles } from './Output.ts';

/** One step of the content build, in its own process. It answers with the files that it has written. */
const [step = ''] = process.argv.slice(2);
const { build }: { build: ContentBuilder } = await import(`./${step}/build.ts`);
console.log(`${step}: building`);
await build((progress) => console.log(`${step}: ${progress}`));
process.send?.(writtenFiles);
