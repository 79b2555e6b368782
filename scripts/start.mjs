// npm start: installs what is missing, builds the content that changed, and opens the game.
import { ensurePackages, run } from './setup.mjs';

ensurePackages();
run('npx', ['tsx', 'content/build.ts']);
run('npx', ['vite', ...(process.env.CI ? [] : ['--open']), ...process.argv.slice(2)]);
