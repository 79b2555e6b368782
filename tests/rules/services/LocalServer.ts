import { mkdtempSync } from 'node:fs';
import type { Server, ServerResponse } from 'node:http';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createBackendAnswers } from '../../../server/BackendAnswers.ts';
import type { JsonAnswer, JsonRequest } from '../../../server/JsonServer.ts';
import { serveJson } from '../../../server/JsonServer.ts';
import { PlayerBook } from '../../../server/PlayerBook.ts';

const html = (response: ServerResponse): void => {
  response.writeHead(200, { 'content-type': 'text/html' }).end('<html>Please sign in to this network</html>');
};

/** Everything that can come instead of a valid answer. */
export const SERVER_FAULTS = {
  'is away': (response) => response.destroy(),
  'answers 500': (response) => response.writeHead(500).end('out of order'),
  'answers HTML': html,
  'answers half a JSON': (response) => response.writeHead(200).end('{"accepted": 1, "playerId": "a'),
  'answers a wrong shape': (response) => response.writeHead(200).end('{"accepted": "all", "entries": {}, "token": 7}'),
} satisfies Record<string, (response: ServerResponse) => void>;

export type ServerFault = keyof typeof SERVER_FAULTS;

/** Pages call this server from another origin, as they do with the game's real backend. */
const CORS_HEADERS = {
  'access-control-allow-origin': '*',
  'access-control-allow-methods': 'GET, POST, PATCH',
  'access-control-allow-headers': 'content-type, x-player-token-hash, authorization',
};

/** A real server on this machine that can simulate faults. It records the requests that it has answered. */
export class LocalServer {
  fault: ServerFault | null = null;
  delayMs = 0;
  readonly received: JsonRequest[] = [];

  private constructor(
    readonly http: Server,
    readonly url: string,
  ) {}

  static async open(answer: (request: JsonRequest) => JsonAnswer): Promise<LocalServer> {
    const serve = serveJson((request) => {
      server.received.push(request);
      return answer(request);
    });
    const http = createServer((request, response) => {
      for (const [name, value] of Object.entries(CORS_HEADERS)) response.setHeader(name, value);
      if (server.fault) SERVER_FAULTS[server.fault](response);
      else if (request.method === 'OPTIONS') response.writeHead(204).end();
      else setTimeout(() => void serve(request, response), server.delayMs);
    });
    const server = new LocalServer(http, await listenLocally(http));
    return server;
  }

  /** Opens the backend of the developer server, without any players. */
  static openBackend(): Promise<LocalServer> {
    return LocalServer.open(createBackendAnswers(openEmptyBook()));
  }

  bodiesOf<Body>(end: string): Body[] {
    return this.received.filter(({ path }) => path.endsWith(end)).map(({ body }) => body as Body);
  }

  close(): void {
    this.http.closeAllConnections();
    this.http.close();
  }
}

export function openEmptyBook(): PlayerBook {
  const file = join(mkdtempSync(join(tmpdir(), 'burrowlark-')), 'backend.json');
  return new PlayerBook(() => file);
}

export function listenLocally(http: Server): Promise<string> {
  return new Promise((resolve) => {
    http.listen(0, '127.0.0.1', () => resolve(`http://127.0.0.1:${(http.address() as AddressInfo).port}`));
  });
}
