import type { ContentBuilder } from './build.ts';

/** One step of the content build, in its own process. */
const [step = ''] = process.argv.slice(2);
const { build }: { build: ContentBuilder } = await import(`./${step}/build.ts`);
console.log(`${step}: building`);
await build((progress) => console.log(`${step}: ${progress}`));
