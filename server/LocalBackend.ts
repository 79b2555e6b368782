import { randomUUID } from 'node:crypto';
import type { Server } from 'node:http';
import { createBackendAnswers } from './BackendAnswers.ts';
import { createEventBus } from './EventBus.ts';
import { createJsonServer, listenLocally } from './JsonServer.ts';
import { PlayerBook } from './PlayerBook.ts';

const APP_API_PORT = 4311;
const EVENT_BUS_PORT = 4310;
const PLAYERS_FILE = '.cache/backend.json';

/**
 * Stands in for the game's backend on a developer's machine, for as long as this process lives. Gives the settings by
 * which the game finds it; without them the game plays on by itself.
 */
export async function startLocalBackend(): Promise<Record<string, string>> {
  const token = randomUUID();
  const book = new PlayerBook(PLAYERS_FILE);
  const appApi = createJsonServer(createBackendAnswers(book));
  const [appApiUrl, eventBusUrl] = await Promise.all([
    listen(appApi, APP_API_PORT, 'ranks, events and trusted time'),
    listen(createEventBus(token, book), EVENT_BUS_PORT, 'an event bus'),
  ]);
  return {
    ...(appApiUrl && { GLENVARROW_APP_API_URL: appApiUrl, GLENVARROW_TRUSTED_TIME_URL: `${appApiUrl}/time` }),
    ...(eventBusUrl && { GLENVARROW_EVENT_BUS_URL: eventBusUrl, EVENT_BUS_INTERNAL_TOKEN: token }),
  };
}

async function listen(server: Server, port: number, what: string): Promise<string | null> {
  const url = await listenLocally(server, port);
  if (!url) console.warn(`Port ${port} is taken, so the game starts without ${what}.`);
  return url;
}
