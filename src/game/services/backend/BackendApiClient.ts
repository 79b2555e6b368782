import { isPlainObject } from '../../core/FieldChecks.ts';
import { abortAfter } from '../../core/TimeLimit.ts';
import { stripTrailingSlashes } from '../RuntimeConfig.ts';
import { BackendError } from './BackendError.ts';
import type { ClientInfo } from './ClientInfo.ts';

/** Longer than a slow server takes, because giving up too early would send requests twice. */
const REQUEST_TIMEOUT_MS = 20_000;

export interface BackendRequest {
  method: 'GET' | 'POST' | 'PATCH';
  path: string;
  headers?: Readonly<Record<string, string>>;
  /** Sent as JSON. */
  body?: unknown;
}

interface PlayerToken {
  sessionTokenHash: string;
}

export type BackendResult =
  | { ok: true; value: unknown }
  /** `status` is null if there was no answer at all. */
  | { ok: false; error: { status: number | null; message: string; payload?: unknown } };

/** Looks `fetch` up on each call, because a page may replace it. */
const defaultFetch: typeof fetch = (input, init) => fetch(input, init);

/** Exchanges JSON with one server. Retrying requests and storing answers is up to the callers. */
export class BackendApiClient {
  constructor(
    private readonly baseUrl: string,
    private readonly transport = defaultFetch,
  ) {}

  /** Never rejects. */
  async request(request: BackendRequest): Promise<BackendResult> {
    try {
      return await abortAfter(REQUEST_TIMEOUT_MS, (signal) => this.ask(request, signal));
    } catch (error) {
      const message = (error instanceof Error && error.message) || 'network error';
      return { ok: false, error: { status: null, message } };
    }
  }

  /** Returns the answer, or rejects with a `BackendError`. */
  async send(request: BackendRequest): Promise<unknown> {
    const result = await this.request(request);
    if (result.ok) return result.value;
    throw new BackendError(result.error.message, result.error.status);
  }

  /** Sends a request on behalf of a player. */
  sendAs(player: PlayerToken, request: Omit<BackendRequest, 'headers'>): Promise<unknown> {
    return this.send({ ...request, headers: playerTokenHeaders(player) });
  }

  /** Registers a new player, and returns the server's answer as it is. */
  createPlayer(clientInfo?: ClientInfo): Promise<unknown> {
    return this.send({ method: 'POST', path: '/players', ...(clientInfo ? { body: { clientInfo } } : {}) });
  }

  url(path: string): string {
    return `${stripTrailingSlashes(this.baseUrl)}/${path.replace(/^\//, '')}`;
  }

  private async ask({ method, path, headers, body }: BackendRequest, signal: AbortSignal): Promise<BackendResult> {
    const response = await this.transport(this.url(path), {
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
}

/** Identifies a player by the hash of their session token. */
export function playerTokenHeaders({ sessionTokenHash }: PlayerToken): Record<string, string> {
  return { 'x-player-token-hash': sessionTokenHash };
}

/** Returns null for an empty body, and plain text if the body is not JSON. */
export async function readResponseBody(response: Response): Promise<unknown> {
  const text = await response.text();
  if (!text) return null;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

export function backendErrorMessage(body: unknown, statusText: string): string {
  const { message, error } = isPlainObject(body) ? body : {};
  const told = [message, error].find((text) => typeof text === 'string' && text.trim() !== '');
  return typeof told === 'string' ? told : statusText || 'backend request failed';
}
