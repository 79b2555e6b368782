// npm start: installs what is missing, builds the content that changed, and opens the game with a backend beside it.
import { ensurePackages, run } from './setup.mjs';

ensurePackages();
run('npx', ['tsx', 'content/build.ts']);

const [{ tsImport }, { loadEnv }] = await Promise.all([import('tsx/esm/api'), import('vite')]);
const { startLocalBackend } = await tsImport('../server/LocalBackend.ts', import.meta.url);
// Whoever has named a backend of his own gets that.
Object.assign(process.env, { ...(await startLocalBackend()), ...loadEnv('development', process.cwd(), '') });

// The command "vite" in this very process, so that page and backend come up and go down together.
process.argv.splice(2, 0, ...(process.env.CI ? [] : ['--open']));
await import('../node_modules/vite/bin/vite.js');
