import { createServer } from 'node:http';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { fetchFile } from '../../../src/game/core/FetchFile.ts';

/** Together they take longer than the line may stay silent. */
const PIECES = Array.from({ length: 12 }, (_, index) => `piece ${index}, `);
const PIECE_MS = 30;
const OPTIONS = { attempts: 2, silenceMs: 300 };

/** Sends one piece after the other; "/stalls" stops in the middle. */
const server = createServer(async ({ url }, response) => {
  for (const piece of url === '/stalls' ? PIECES.slice(2) : PIECES) {
    response.write(piece);
    await new Promise((resolve) => setTimeout(resolve, PIECE_MS));
  }
  if (url !== '/stalls') response.end();
});
let address = '';

beforeAll(async () => {
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const bound = server.address();
  address = `http://127.0.0.1:${typeof bound === 'object' ? bound?.port : ''}`;
});
afterAll(() => {
  server.closeAllConnections();
  server.close();
});

it('waits for as long as something comes, and no longer', async () => {
  const file = await fetchFile(`${address}/steady`, OPTIONS);
  expect(await file.text()).toBe(PIECES.join(''));
  await expect(fetchFile(`${address}/stalls`, OPTIONS)).rejects.toThrow('/stalls: no answer');
});
