export interface FetchFileOptions {
  attempts?: number;
  /** Longest time without any data, before or during the response, until a request is aborted. */
  silenceMs?: number;
  priority?: RequestPriority;
  cache?: RequestCache;
}

/** Delay before the first retry; it grows with each further one. */
const RETRY_DELAY_MS = 400;

/** Fetches a whole file. Retries failed requests and aborts stalled ones. */
export async function fetchFile(
  url: string,
  { attempts = 3, silenceMs = 8000, ...request }: FetchFileOptions = {},
): Promise<Response> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await fetchWhole(url, silenceMs, request);
    } catch (error) {
      if (attempt >= attempts) throw error;
      await new Promise((resolve) => setTimeout(resolve, attempt * RETRY_DELAY_MS));
    }
  }
}

async function fetchWhole(url: string, silenceMs: number, options: RequestInit): Promise<Response> {
  const patience = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const waitForMore = (): void => {
    clearTimeout(timer);
    timer = setTimeout(() => patience.abort(new Error(`${url}: no answer`)), silenceMs);
  };
  waitForMore();
  try {
    const response = await fetch(url, { ...options, signal: patience.signal });
    if (!response.ok) throw new Error(`${url}: ${response.status}`);
    // Wi-Fi login pages and hosts that lack the file often answer with a web page instead of an error.
    if (response.headers.get('content-type')?.startsWith('text/html')) throw new Error(`${url}: a web page`);
    const watch = new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
      transform(piece, stream) {
        waitForMore();
        stream.enqueue(piece);
      },
    });
    return new Response(await new Response(response.body?.pipeThrough(watch)).arrayBuffer());
  } finally {
    clearTimeout(timer);
  }
}
