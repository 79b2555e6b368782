// npm test: everything that must hold before a change lands, the quickest proof first.

import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { ensureChromium, ensureContent, ensurePackages, run } from './setup.mjs';

/** Another run in this folder has its own. */
const REPORT = `.cache/test-report-${process.pid}.json`;

ensurePackages();
ensureChromium();
// Pictures, figures and layouts write types, by which the code is then checked.
ensureContent();
run('npm', ['run', '--silent', 'lint']);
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
