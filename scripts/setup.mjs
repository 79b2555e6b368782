// Installs or builds what the commands of package.json need: packages, content, and a browser for the tests. Imports
// nothing from node_modules, which may not exist yet.
import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { uptime } from 'node:os';
import { delimiter, join } from 'node:path';

/** Lock file; holds the id of the process that is installing or building. */
const TURN = '.cache/turn';
const TURN_POLL_MS = 200;

const INSTALLED_BROWSERS = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
  'C:/Program Files/Google/Chrome/Application/chrome.exe',
  'C:/Program Files (x86)/Microsoft/Edge/Application/msedge.exe',
];

/** Runs a command in this terminal, and returns its exit code. */
export function runFreely(command, args, env = {}) {
  const { status } = spawnSync(command, args, {
    stdio: 'inherit',
    shell: process.platform === 'win32',
    env: { ...process.env, ...env },
  });
  return status ?? 1;
}

/** Runs a command in this terminal. If it fails, this process exits with the command's exit code. */
export function run(command, args, env) {
  const status = runFreely(command, args, env);
  if (status !== 0) process.exit(status);
}

/** Installs the packages unless their versions match the lock file. */
export function ensurePackages() {
  requireNode();
  takeTurn(() => {
    if (packagesMatchLock()) return;
    console.log('Installing packages ...');
    run('npm', ['ci', '--include=dev', '--no-audit', '--no-fund']);
  });
}

export function ensureContent({ canBeOld = false } = {}) {
  takeTurn(() => {
    const status = runFreely('npx', ['tsx', 'content/build.ts']);
    if (status === 0) return;
    if (!canBeOld || !existsSync('public/assets/layouts.json')) process.exit(status);
    console.warn('The game starts with the content of the last build.');
  });
}

/** Runs `act` while holding the lock file, so that two commands started together don't install or build at once. */
function takeTurn(act) {
  mkdirSync('.cache', { recursive: true });
  for (let hasWaited = false; !beginTurn(); hasWaited = true) {
    if (!hasWaited) console.log(`Waiting for another command that installs or builds (it holds ${TURN}) ...`);
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, TURN_POLL_MS);
  }
  act();
  // On Windows, a virus scanner may still be reading the file.
  rmSync(TURN, { recursive: true, maxRetries: 5 });
}

function beginTurn() {
  if (isAbandoned()) rmSync(TURN, { force: true });
  try {
    writeFileSync(TURN, String(process.pid), { flag: 'wx' });
    return true;
  } catch (error) {
    if (error.code !== 'EEXIST') throw error;
    return false;
  }
}

/**
 * A process that was killed leaves its lock file behind, and its id may belong to another process by now: after a
 * restart of the machine, and in a new container even to this one or the one that started it.
 */
function isAbandoned() {
  const written = statSync(TURN, { throwIfNoEntry: false })?.mtimeMs;
  if (written === undefined) return false;
  const machineStart = Date.now() - uptime() * 1000;
  const holder = readHolder();
  return [process.pid, process.ppid].includes(holder) || written < machineStart || !isRunning(holder);
}

/** Returns the process that holds the lock file, or 0, which counts as running, if the file is gone or still empty. */
function readHolder() {
  try {
    return Number(readFileSync(TURN, 'utf8'));
  } catch {
    return 0;
  }
}

function requireNode() {
  const { engines } = JSON.parse(readFileSync('package.json', 'utf8'));
  const [major, minor] = engines.node.match(/\d+/g).map(Number);
  const [ownMajor = 0, ownMinor = 0] = process.versions.node.split('.').map(Number);
  if (ownMajor > major || (ownMajor === major && ownMinor >= minor)) return;
  console.error(`This needs Node.js ${major}.${minor} or newer, and here is ${process.versions.node}.`);
  process.exit(1);
}

function packagesMatchLock() {
  const installed = 'node_modules/.package-lock.json';
  if (!existsSync(installed)) return false;
  const readPackages = (file) => JSON.parse(readFileSync(file, 'utf8')).packages;
  const have = readPackages(installed);
  return Object.entries(readPackages('package-lock.json')).every(
    ([path, wanted]) => path === '' || wanted.optional || have[path]?.version === wanted.version,
  );
}

function isRunning(processId) {
  try {
    return process.kill(processId, 0);
  } catch {
    return false;
  }
}

/** Returns the full path of Chromium. Installs it if it is missing and this process may run apt-get. */
export function ensureChromium() {
  const found = findChromium();
  if (found) return found;
  if (process.getuid?.() === 0 && findOnPath(['apt-get'])) {
    console.log('Installing chromium ...');
    run('apt-get', ['update', '-qq']);
    run('apt-get', ['install', '-y', '-qq', 'chromium'], { DEBIAN_FRONTEND: 'noninteractive' });
    const installed = findChromium();
    if (installed) return installed;
  }
  console.error('This needs Chromium, Chrome or Edge: install one, or set CHROMIUM_PATH to its full path.');
  process.exit(1);
}

/** Looks in CHROMIUM_PATH first, then on PATH, then where Mac and Windows have their browsers. */
export function findChromium() {
  const named = process.env.CHROMIUM_PATH;
  if (named && existsSync(named)) return named;
  const onPath = findOnPath(['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']);
  return onPath ?? INSTALLED_BROWSERS.find((path) => existsSync(path));
}

function findOnPath(names) {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find((path) => existsSync(path));
}
