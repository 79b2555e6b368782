// node scripts/prepare.mjs [content] [chromium]: what a command of package.json needs, so that each works in a fresh
// clone. The packages always belong to it.
import { ensureChromium, ensureContent, ensurePackages } from './setup.mjs';

const needs = process.argv.slice(2);
ensurePackages();
if (needs.includes('content')) ensureContent();
if (needs.includes('chromium')) ensureChromium();
