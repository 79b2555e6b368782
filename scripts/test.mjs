// npm test: everything that must hold before a change lands, the quickest proof first.

import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { ensureChromium, ensurePackages, run } from './setup.mjs';

const REPORT = '.cache/test-report.json';

ensurePackages();
const chromium = ensureChromium();
// Pictures and layouts write types, by which the code is then checked.
run('npm', ['run', '--silent', 'content']);
run('npm', ['run', '--silent', 'lint']);
run('npm', ['run', '--silent', 'types']);
run('npx', ['vite', 'build']);

rmSync(REPORT, { force: true });
const { status } = spawnSync(
  'npx',
  ['vitest', 'run', '--reporter=default', '--reporter=json', `--outputFile.json=${REPORT}`, ...process.argv.slice(2)],
  { stdio: 'inherit', shell: process.platform === 'win32', env: { ...process.env, CHROMIUM_PATH: chromium } },
);
if (existsSync(REPORT)) {
  const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(REPORT, 'utf8'));
  console.log(`${numPassedTests} passed, ${numFailedTests} failed`);
}
process.exit(status ?? 1);
