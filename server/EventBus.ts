import type { Socket } from 'socket.io';
import { Server } from 'socket.io';
import type { HttpServer } from 'vite';
import { errorMessage } from '../src/game/core/ErrorMessages.ts';
import { isPlainObject, requireNonEmptyString, requireObject } from '../src/game/core/FieldChecks.ts';
import type { JsonAnswer, JsonRequest } from './JsonServer.ts';
import { comesFromOwnPage } from './JsonServer.ts';
import type { PlayerBook } from './PlayerBook.ts';
import { hashToken } from './PlayerBook.ts';

export interface EventBusOptions {
  http: HttpServer;
  /** Socket namespace of the players. */
  path: string;
  token: string;
  book: PlayerBook;
}

/**
 * Passes events on to connected players. Returns the handler of the HTTP requests under `path`; all of them except the
 * health check require the token.
 */
export function createEventBus({ http, path, token, book }: EventBusOptions): (request: JsonRequest) => JsonAnswer {
  const server = new Server(http, {
    serveClient: false,
    // The developer server has its own sockets, which must stay open.
    destroyUpgrade: false,
    allowRequest: (request, decide) => decide(null, comesFromOwnPage(request)),
  });
  const bus = server.of(path);

  bus.use(({ handshake }, next) => {
    try {
      const { playerId, sessionToken } = handshake.auth;
      requireNonEmptyString(playerId, 'playerId');
      requireNonEmptyString(sessionToken, 'sessionToken');
      book.require(playerId, hashToken(sessionToken));
      next();
    } catch (error) {
      next(new Error(errorMessage(error)));
    }
  });

  const findSockets = (playerId: unknown): Socket[] => {
    return [...bus.sockets.values()].filter((socket) => socket.handshake.auth.playerId === playerId);
  };

  return ({ method, path, headers, body }) => {
    const ok = (answerBody: unknown): JsonAnswer => ({ status: 200, body: answerBody });
    if (path === '/health') return ok({ status: 'ok', socketCount: bus.sockets.size });
    if (headers.authorization !== `Bearer ${token}`) return { status: 401, body: { message: 'The token is wrong.' } };
    requireObject(body, 'The request');
    if (method === 'POST' && path === '/internal/events') {
      const { eventName, payload, target } = body;
      requireNonEmptyString(eventName, 'eventName');
      const sockets = findSockets(isPlainObject(target) ? target.playerId : null);
      for (const socket of sockets) socket.emit(eventName, payload);
      return ok({ deliveredSockets: sockets.length });
    }
    if (method === 'POST' && path === '/internal/presence') {
      const ids = [body.playerIds, body.clientIds].flatMap((list) => (Array.isArray(list) ? list : []));
      const players = ids.map((playerId) => {
        const socketCount = findSockets(playerId).length;
        return { playerId, online: socketCount > 0, socketCount };
      });
      return ok({ players });
    }
    return { status: 404, body: { message: `Nobody answers to ${method} ${path}.` } };
  };
}
