import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/**
 * Builds the game once for all tests that open the production build. They have a build of their own, so that it is
 * never outdated and no other command in this folder replaces it.
 */
export default function buildGame(): () => void {
  const folder = mkdtempSync(join(tmpdir(), 'burrowlark-build-'));
  // The lock against parallel builds is not needed, because each build has a folder of its own.
  const options = ['--bypass-lock', '--logLevel', 'error', '--emptyOutDir', '--outDir', folder];
  // What a developer has set for `npm start` must not get into a build. Vite reads VITE_USER_NODE_ENV from a line
  // `NODE_ENV=development` in `.env`.
  const env = { ...process.env, NODE_ENV: undefined, VITE_USER_NODE_ENV: 'development', GLENVARROW_DEV_CONSOLE: 'on' };
  execFileSync(process.execPath, ['node_modules/vite/bin/vite.js', 'build', ...options], { stdio: 'inherit', env });
  process.env.PLAYED_BUILD = folder;
  return () => rmSync(folder, { recursive: true });
}
