// npm test: runs every check that must pass before a change lands, the fastest first.

import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { ensureChromium, ensureContent, ensurePackages, run, runFreely } from './setup.mjs';

/** Contains the process id, so that several test runs in this folder don't share a report. */
const REPORT = `.cache/test-report-${process.pid}.json`;

ensurePackages();
ensureChromium();
// The content builder writes the types of pictures, skeletons and layouts, which the checks below need.
ensureContent();
const lintStatus = runFreely('npm', ['run', '--silent', 'lint']);
if (lintStatus !== 0) {
  if (hasFormatFaults()) console.error('"npm run format" repairs line lengths and the order of imports.');
  process.exit(lintStatus);
}
run('npm', ['run', '--silent', 'types']);

const { status } = spawnSync(
  'npx',
  ['vitest', 'run', '--reporter=default', '--reporter=json', `--outputFile.json=${REPORT}`, ...process.argv.slice(2)],
  { stdio: 'inherit', shell: process.platform === 'win32' },
);
if (existsSync(REPORT)) {
  const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(REPORT, 'utf8'));
  rmSync(REPORT);
  console.log(`${numPassedTests} passed, ${numFailedTests} failed`);
}
process.exit(status ?? 1);

function hasFormatFaults() {
  const { status } = spawnSync('npx', ['biome', 'check', '--linter-enabled=false', '.'], {
    stdio: 'ignore',
    shell: process.platform === 'win32',
  });
  return status !== 0;
}
