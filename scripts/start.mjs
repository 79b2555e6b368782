// npm start: installs missing packages, builds changed content, and opens the game with a local backend.
import { ensureContent, ensurePackages } from './setup.mjs';

ensurePackages();
ensureContent();

// Runs the `vite` command in this process. Several servers may run at once, each on a free port.
Object.assign(process.env, { NODE_ENV: 'development', USE_LOCAL_BACKEND: 'on' });
process.argv.splice(2, 0, '--bypass-lock', ...(process.env.CI ? [] : ['--open']));
await import('../node_modules/vite/bin/vite.js');
