import type { IncomingHttpHeaders, IncomingMessage, ServerResponse } from 'node:http';
import { errorMessage } from '../src/game/core/ErrorMessages.ts';

export interface JsonRequest {
  method: string;
  path: string;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  /** Null without one. */
  body: unknown;
}

export interface JsonAnswer {
  status: number;
  body: unknown;
}

/** Many times the largest level. */
const MAX_BODY_BYTES = 5_000_000;

/** Serves JSON by a function from requests to answers. */
export function serveJson(answer: (request: JsonRequest) => JsonAnswer) {
  return async (message: IncomingMessage, response: ServerResponse): Promise<void> => {
    const { status, body } = await readRequest(message).then(answer).catch(toErrorAnswer);
    response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(body));
  };
}

/** Rejects a body that is too large; the answer can still be sent then. */
export async function readBody(message: IncomingMessage): Promise<string> {
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of message.iterator({ destroyOnReturn: false })) {
    size += part.length;
    if (size > MAX_BODY_BYTES) throw new Error('The request is too large.');
    parts.push(part);
  }
  return Buffer.concat(parts).toString();
}

/** Browsers name the page that asks, except where a page only reads from its own server. */
export function comesFromOwnPage({ method, headers }: Pick<JsonRequest, 'headers'> & { method?: string }): boolean {
  const { host, origin } = headers;
  return origin === undefined ? method === 'GET' : [`http://${host}`, `https://${host}`].includes(origin);
}

async function readRequest(message: IncomingMessage): Promise<JsonRequest> {
  const { method = 'GET', url = '/', headers } = message;
  const { pathname, searchParams } = new URL(url, 'http://localhost');
  const text = await readBody(message);
  return { method, path: pathname, query: searchParams, headers, body: text ? JSON.parse(text) : null };
}

/** What a request lacks is the caller's fault, and told him in words. */
function toErrorAnswer(error: unknown): JsonAnswer {
  return { status: 400, body: { message: errorMessage(error) } };
}
