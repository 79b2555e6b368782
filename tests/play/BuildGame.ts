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
  execFileSync('npx', ['vite', 'build', ...options], { stdio: 'inherit' });
  process.env.PLAYED_BUILD = folder;
  return () => rmSync(folder, { recursive: true });
}
