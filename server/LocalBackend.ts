import { randomUUID } from 'node:crypto';
import type { Plugin } from 'vite';
import { loadEnv } from 'vite';
import { createBackendAnswers } from './BackendAnswers.ts';
import { createEventBus } from './EventBus.ts';
import type { JsonAnswer, JsonRequest } from './JsonServer.ts';
import { comesFromOwnPage, serveJson } from './JsonServer.ts';
import { PlayerBook } from './PlayerBook.ts';

const APP_API_PATH = '/backend';
const EVENT_BUS_PATH = '/event-bus';

/** Settings that lead the game to the local backend, whatever address its page was opened from. */
export const LOCAL_BACKEND_SETTINGS = {
  GLENVARROW_APP_API_URL: APP_API_PATH,
  GLENVARROW_TRUSTED_TIME_URL: `${APP_API_PATH}/time`,
  GLENVARROW_EVENT_BUS_URL: EVENT_BUS_PATH,
  EVENT_BUS_INTERNAL_TOKEN: randomUUID(),
};

/**
 * Stands in for the game's backend during development. It is part of the developer server, so each server has its own
 * backend, and phones that open the page reach it too. It answers only the pages of that server.
 */
export const localBackend: Plugin = {
  name: 'local-backend',
  apply: 'serve',

  configureServer({ config, httpServer, middlewares }) {
    if (!httpServer) return;
    const book = new PlayerBook(() => {
      const address = httpServer.address();
      return `.cache/players-${typeof address === 'object' ? address?.port : ''}.json`;
    });
    const settings = { ...LOCAL_BACKEND_SETTINGS, ...loadEnv(config.mode, config.root, '') };
    const token = settings.EVENT_BUS_INTERNAL_TOKEN;
    const eventBus = createEventBus({ http: httpServer, path: EVENT_BUS_PATH, token, book });
    middlewares.use(APP_API_PATH, serveJson(forOwnPages(createBackendAnswers(book))));
    middlewares.use(EVENT_BUS_PATH, serveJson(forOwnPages(eventBus)));
  },
};

function forOwnPages(answer: (request: JsonRequest) => JsonAnswer) {
  return (request: JsonRequest): JsonAnswer =>
    comesFromOwnPage(request)
      ? answer(request)
      : { status: 403, body: { message: 'Only the game itself is answered.' } };
}
