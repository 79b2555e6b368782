// node scripts/prepare.mjs [content] [chromium]: prepares a fresh clone for a command of package.json. It always
// installs missing packages; the arguments name what else the command needs.
import { ensureChromium, ensureContent, ensurePackages } from './setup.mjs';

const needs = process.argv.slice(2);
ensurePackages();
if (needs.includes('content')) ensureContent();
if (needs.includes('chromium')) ensureChromium();
