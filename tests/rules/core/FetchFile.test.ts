import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { fetchFile } from '../../../src/game/core/FetchFile.ts';

/** All pieces together take longer than `silenceMs`, but a single one does not. */
const PIECES = Array.from({ length: 12 }, (_, index) => `piece ${index}, `);
const PIECE_MS = 200;
const OPTIONS = { attempts: 2, silenceMs: 300 };

/** Sends the pieces one after the other. The answer to "/stalls" never ends. */
async function answer(url: string, { signal }: { signal: AbortSignal }): Promise<Response> {
  const line = new TransformStream<Uint8Array<ArrayBuffer>>();
  const writer = line.writable.getWriter();
  signal.addEventListener('abort', () => writer.abort(signal.reason));
  const send = async () => {
    for (const piece of url === '/stalls' ? PIECES.slice(0, 2) : PIECES) {
      await new Promise((resolve) => setTimeout(resolve, PIECE_MS));
      await writer.write(new TextEncoder().encode(piece));
    }
    if (url !== '/stalls') await writer.close();
  };
  void send();
  return new Response(line.readable);
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', answer);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('waits for as long as something comes, and no longer', async () => {
  const file = fetchFile('/steady', OPTIONS);
  const missing = expect(fetchFile('/stalls', OPTIONS)).rejects.toThrow('/stalls: no answer');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await (await file).text()).toBe(PIECES.join(''));
  await missing;
});
