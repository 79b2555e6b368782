import { abortAfter } from '../../core/TimeLimit.ts';
import { phoneBridge } from '../../engine/page/PhoneBridge.ts';

export interface HttpRequest {
  url: string;
  method: 'GET' | 'POST';
  headers?: Record<string, string>;
  /** Sent as JSON. */
  data?: unknown;
  /** Limit for the whole request; on phones, for connecting and reading separately. */
  timeoutMs?: number;
  /** Aborts the request. The phone app ignores it. */
  signal?: AbortSignal;
}

export interface HttpResponse {
  status: number;
  ok: boolean;
  /** Parsed if the body is JSON; an empty record if there was none. */
  data: unknown;
}

const DEFAULT_TIMEOUT_MS = 10_000;

/**
 * Sends the request through the phone app if there is one, since some servers refuse pages of other origins. Rejects
 * without an answer.
 */
export async function sendHttpRequest(request: HttpRequest): Promise<HttpResponse> {
  const { url, method, headers = {}, data, timeoutMs = DEFAULT_TIMEOUT_MS } = request;
  if (phoneBridge.isNative && /^https?:/i.test(url)) {
    const { CapacitorHttp } = await import('@capacitor/core');
    const timeouts = { connectTimeout: timeoutMs, readTimeout: timeoutMs };
    const response = await CapacitorHttp.request({ url, method, headers, data, responseType: 'json', ...timeouts });
    const { status } = response;
    return { status, ok: status >= 200 && status < 300, data: parseJsonLoose(response.data) };
  }
  const ask = async (signal: AbortSignal): Promise<HttpResponse> => {
    const response = await fetch(url, {
      method,
      headers,
      body: data === undefined ? null : JSON.stringify(data),
      cache: 'no-store',
      // Lets requests finish that are sent while the player leaves the page.
      keepalive: true,
      signal,
    });
    return { status: response.status, ok: response.ok, data: parseJsonLoose(await response.text()) };
  };
  return abortAfter(timeoutMs, ask, request.signal);
}

function parseJsonLoose(data: unknown): unknown {
  if (typeof data !== 'string') return data;
  if (!data.trim()) return {};
  try {
    return JSON.parse(data);
  } catch {
    return data;
  }
}
