// npm start: installs missing packages, builds changed content, and opens the game with a local backend.
import { endWithCallers } from './callers.mjs';
import { ensureContent, ensurePackages } from './setup.mjs';

endWithCallers();
ensurePackages();
// A picture or a layout with a fault must not keep its designer from the game.
ensureContent({ canBeOld: true });

// Runs the `vite` command in this process. Several servers may run at once, each on a free port.
const { CI, PORT } = process.env;
const options = ['--bypass-lock'];
if (!CI) options.push('--open');
if (PORT) options.push('--port', PORT, '--strictPort');
process.argv.splice(2, 0, ...options);
Object.assign(process.env, { NODE_ENV: 'development', USE_LOCAL_BACKEND: 'on' });
await import('../node_modules/vite/bin/vite.js');
