import type { IncomingHttpHeaders, IncomingMessage, ServerResponse } from 'node:http';
import { errorMessage } from '../src/game/core/ErrorMessages.ts';

export interface JsonRequest {
  method: string;
  path: string;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  /** Null if the request has no body. */
  body: unknown;
}

export interface JsonAnswer {
  status: number;
  body: unknown;
}

/** Far above the size of the largest level. */
const MAX_BODY_BYTES = 5_000_000;

export function serveJson(answer: (request: JsonRequest) => JsonAnswer) {
  return async (message: IncomingMessage, response: ServerResponse): Promise<void> => {
    const { status, body } = await readRequest(message).then(answer).catch(toErrorAnswer);
    response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(body));
  };
}

/** Returns the whole body. Rejects if it is too large, but keeps the connection open so that the error can be sent. */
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

/** Whether a page of this server sent the request. Browsers omit `Origin` when a page reads from its own server. */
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

function toErrorAnswer(error: unknown): JsonAnswer {
  return { status: 400, body: { message: errorMessage(error) } };
}
