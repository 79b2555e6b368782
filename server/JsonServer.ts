import type { IncomingHttpHeaders, IncomingMessage, Server } from 'node:http';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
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

const CORS_HEADERS = {
  'access-control-allow-origin': '*',
  'access-control-allow-methods': 'GET, POST, PATCH',
  'access-control-allow-headers': 'content-type, x-player-token-hash, authorization',
  'access-control-max-age': '600',
};

/** A server that the game's page may ask, though it comes from another address. */
export function createJsonServer(answer: (request: JsonRequest) => JsonAnswer): Server {
  return createServer(async (message, response) => {
    if (message.method === 'OPTIONS') {
      response.writeHead(204, CORS_HEADERS).end();
      return;
    }
    const { status, body } = await readRequest(message).then(answer).catch(toErrorAnswer);
    response.writeHead(status, { ...CORS_HEADERS, 'content-type': 'application/json' }).end(JSON.stringify(body));
  });
}

/** Only this machine gets in. Gives the address, or null when the port cannot be had. Port 0 is any free one. */
export function listenLocally(server: Server, port: number): Promise<string | null> {
  return new Promise((resolve) => {
    server.once('error', () => resolve(null));
    server.listen(port, '127.0.0.1', () => resolve(`http://127.0.0.1:${(server.address() as AddressInfo).port}`));
  });
}

async function readRequest(message: IncomingMessage): Promise<JsonRequest> {
  const { method = 'GET', url = '/', headers } = message;
  const { pathname, searchParams } = new URL(url, 'http://localhost');
  const parts: Buffer[] = [];
  for await (const part of message) parts.push(part);
  const text = Buffer.concat(parts).toString();
  return { method, path: pathname, query: searchParams, headers, body: text ? JSON.parse(text) : null };
}

/** What a request lacks is the caller's fault, and told him in words. */
function toErrorAnswer(error: unknown): JsonAnswer {
  return { status: 400, body: { message: errorMessage(error) } };
}
