import type { ViteDevServer } from 'vite';
import { createServer } from 'vite';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { localBackend } from '../../../server/LocalBackend.ts';

let server: ViteDevServer;
let own = '';
const ELSEWHERE = 'http://elsewhere.test';

beforeAll(async () => {
  const options = { port: 0, host: '127.0.0.1', hmr: false, watch: null };
  // Bundling the libraries anew would take them from a game that runs in this folder.
  const optimizeDeps = { noDiscovery: true };
  const plugins = [localBackend];
  server = await createServer({ configFile: false, logLevel: 'error', plugins, optimizeDeps, server: options });
  await server.listen();
  own = new URL(server.resolvedUrls?.local[0] ?? '').origin;
});
afterAll(() => server.close());

it.each([
  { what: 'its own page', path: '/backend/time', method: 'GET', isOwn: true, answer: /^200 \{"nowMs"/ },
  { what: 'a page from elsewhere', path: '/backend/players', method: 'POST', isOwn: false, answer: /^403/ },
  { what: 'one that only reads', path: '/event-bus/health', method: 'GET', isOwn: false, answer: /^403/ },
  { what: 'a flood', path: '/backend/players', method: 'POST', isOwn: true, bytes: 6e6, answer: /^400 .*too large/ },
])('answers $what with $answer', async ({ path, method, isOwn, bytes, answer }) => {
  const headers = { origin: isOwn ? own : ELSEWHERE };
  const response = await fetch(own + path, { method, headers, body: bytes ? 'x'.repeat(bytes) : null });
  expect(`${response.status} ${await response.text()}`).toMatch(answer);
});
