import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { fetchFile } from '../../../src/game/core/FetchFile.ts';

/** Together they take longer than the line may stay silent. */
const PIECES = Array.from({ length: 12 }, (_, index) => `piece ${index}, `);
const PIECE_MS = 200;
const OPTIONS = { attempts: 2, silenceMs: 300 };

/** Sends one piece after the other; "/stalls" stops in the middle. */
async function answer(url: string, { signal }: { signal: AbortSignal }): Promise<Response> {
  const line = new TransformStream<Uint8Array<ArrayBuffer>>();
  const writer = line.writable.getWriter();
  signal.addEventListener('abort', () => writer.abort(signal.reason));
  const send = async () => {
    for (const piece of url === '/stalls' ? PIECES.slice(2) : PIECES) {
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
