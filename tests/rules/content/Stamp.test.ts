import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, it } from 'vitest';
import { findSources, hashFiles, isCurrent, writeStamp } from '../../../content/Stamp.ts';

const folder = mkdtempSync(join(tmpdir(), 'stamp-'));
const STEP = 'stamp-test';
const [source, output] = [join(folder, 'source'), join(folder, 'output')];

afterAll(() => {
  rmSync(`.cache/content/${STEP}.json`);
  rmSync(folder, { recursive: true });
});

it('builds a step again when one of its files is new, has changed or is missing', () => {
  const build = () => {
    for (const file of [source, output]) writeFileSync(file, 'as it was');
    writeStamp(STEP, { sources: hashFiles([source]), outputs: hashFiles([output]) });
    return isCurrent(STEP, [source]);
  };
  expect(build()).toBe(true);
  writeFileSync(source, 'new');
  expect([isCurrent(STEP, [source]), build()]).toEqual([false, true]);
  rmSync(output);
  expect([isCurrent(STEP, [source]), build()]).toEqual([false, true]);
  expect(isCurrent(STEP, [source, 'new'])).toBe(false);
});

it('does not build a step again for what the step has written itself', () => {
  writeFileSync(output, 'before');
  const sources = hashFiles([output]);
  writeFileSync(output, 'after');
  writeStamp(STEP, { sources, outputs: hashFiles([output]) });
  expect(isCurrent(STEP, [output])).toBe(true);
});

it('knows every module that a step is made of', () => {
  const sources = findSources('content/sounds/build.ts');
  expect(sources).toEqual(expect.arrayContaining(['content/sounds/Synth.ts', 'src/game/engine/sound/SfxCatalog.ts']));
});
