import { errorMessage } from '../../core/ErrorMessages.ts';
import { abortAfter } from '../../core/TimeLimit.ts';
import { isPlainObject } from '../../levels/FieldChecks.ts';
import { stripTrailingSlashes } from '../RuntimeConfig.ts';

/** Longer than any server takes that is only slow: who gives up too early sends everything twice. */
const REQUEST_TIMEOUT_MS = 20_000;

export interface BackendRequest {
  method: 'GET' | 'POST' | 'PATCH';
  /** With its query. */
  path: string;
  headers?: Readonly<Record<string, string>>;
  /** Sent as JSON. */
  body?: unknown;
}

export type BackendResult =
  | { ok: true; value: unknown }
  /** Without a status no answer came at all. Nothing uses status and payload yet. */
  | { ok: false; error: { status: number | null; message: string; payload?: unknown } };

/** Speaks JSON with one server. It repeats nothing and keeps nothing: that is for those who know what it was for. */
export class BackendApiClient {
  constructor(private readonly baseUrl: string) {}

  /** Never rejects. */
  async request(request: BackendRequest): Promise<BackendResult> {
    try {
      return await abortAfter(REQUEST_TIMEOUT_MS, (signal) => this.ask(request, signal));
    } catch (error) {
      return { ok: false, error: { status: null, message: errorMessage(error) } };
    }
  }

  /** For those who cannot go on without the answer: rejects with the server's own words. */
  async send(request: BackendRequest): Promise<unknown> {
    const result = await this.request(request);
    if (result.ok) return result.value;
    throw new Error(result.error.message);
  }

  /** The same in the name of a player. The token itself never travels, only its hash. */
  sendAs({ sessionTokenHash }: { sessionTokenHash: string }, request: BackendRequest): Promise<unknown> {
    return this.send({ ...request, headers: { ...request.headers, 'x-player-token-hash': sessionTokenHash } });
  }

  private async ask({ method, path, headers, body }: BackendRequest, signal: AbortSignal): Promise<BackendResult> {
    const response = await fetch(this.url(path), {
      method,
      headers: { ...(body === undefined ? {} : { 'content-type': 'application/json' }), ...headers },
      body: body === undefined ? null : JSON.stringify(body),
      signal,
    });
    const value = await readResponseBody(response);
    if (response.ok) return { ok: true, value };
    const message = backendErrorMessage(value, response.statusText);
    return { ok: false, error: { status: response.status, message, payload: value } };
  }

  private url(path: string): string {
    return `${stripTrailingSlashes(this.baseUrl)}/${path.replace(/^\//, '')}`;
  }
}

/** Null for an empty body, and the text itself where it is no JSON. */
async function readResponseBody(response: Response): Promise<unknown> {
  const text = await response.text();
  if (!text) return null;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

function backendErrorMessage(body: unknown, statusText: string): string {
  const { message, error } = isPlainObject(body) ? body : {};
  const told = [message, error].find((text) => typeof text === 'string' && text.trim() !== '');
  return typeof told === 'string' ? told : statusText || 'backend request failed';
}
