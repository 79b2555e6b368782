// npm start: installs missing packages, builds changed content, and opens the game with a local backend.
import { ensureContent, ensurePackages } from './setup.mjs';

ensurePackages();
ensureContent();

const [{ tsImport }, { loadEnv }] = await Promise.all([import('tsx/esm/api'), import('vite')]);
const { createLocalBackendSettings } = await tsImport('../server/LocalBackend.ts', import.meta.url);
// Settings from the environment or an .env file override those of the local backend.
const settings = { ...createLocalBackendSettings(), ...loadEnv('development', process.cwd(), '') };
Object.assign(process.env, settings, { NODE_ENV: 'development' });

// Runs the `vite` command in this process with these settings. Several servers may run at once, each on a free port.
process.argv.splice(2, 0, '--bypass-lock', ...(process.env.CI ? [] : ['--open']));
await import('../node_modules/vite/bin/vite.js');
