// npm start: installs what is missing, builds the content that changed, and opens the game with a backend beside it.
import { ensureContent, ensurePackages } from './setup.mjs';

ensurePackages();
ensureContent();

const [{ tsImport }, { loadEnv }] = await Promise.all([import('tsx/esm/api'), import('vite')]);
const { createLocalBackendSettings } = await tsImport('../server/LocalBackend.ts', import.meta.url);
// Whoever has named a backend of his own gets that.
const settings = { ...createLocalBackendSettings(), ...loadEnv('development', process.cwd(), '') };
Object.assign(process.env, settings, { NODE_ENV: 'development' });

// The command "vite" in this very process, with these settings. It may run several times at once, each on a free port.
process.argv.splice(2, 0, '--bypass-lock', ...(process.env.CI ? [] : ['--open']));
await import('../node_modules/vite/bin/vite.js');
