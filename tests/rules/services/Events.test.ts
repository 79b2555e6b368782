import { createServer } from 'node:http';
import { io } from 'socket.io-client';
import { expect, it, vi } from 'vitest';
import { createEventBus } from '../../../server/EventBus.ts';
import { serveJson } from '../../../server/JsonServer.ts';
import { BackendSyncFlow } from '../../../src/game/flows/BackendSyncFlow.ts';
import { createAppServices } from '../../../src/game/services/AppServices.ts';
import type { EventAssignment } from '../../../src/game/systems/LiveEventProgress.ts';
import { buildEventStandings, formatEventCountdown } from '../../../src/game/systems/LiveEventProgress.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { PlainGame } from '../flows/PlainGame.ts';
import { openForEachTest } from './BackedPage.ts';
import type { LocalServer } from './LocalServer.ts';
import { listenLocally, openEmptyBook } from './LocalServer.ts';
import type { Page } from './Page.ts';

let server: LocalServer;
let page: Page;
const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});

function open(settings: Record<string, string> = {}) {
  page.open({ GLENVARROW_APP_API_URL: server.url, ...settings });
  const services = createAppServices();
  if (!services.backend) throw new Error('The page knows no backend.');
  return { ...services, backend: services.backend };
}

const saveAt = (currentLevelUnlocked: number) => ({ ...createDefaultSaveData(), currentLevelUnlocked });

openForEachTest((nextServer, nextPage) => {
  server = nextServer;
  page = nextPage;
  warn.mockClear();
});

it.each(['race', 'challenge'] as const)('starts a %s, wins it and claims its reward once', async (kind) => {
  const { events } = open().backend;
  await expect(events.report(kind, saveAt(3))).rejects.toThrow(`Start a ${kind} before reporting or reading results.`);
  const { attemptId } = await events.start(kind, saveAt(3));
  expect(await events.fetchResult(kind, saveAt(4))).toMatchObject({ status: 'running', playerValue: 4 });

  // The attempt is still there on the next visit.
  const later = open().backend.events;
  expect(later.getActiveAssignmentKinds()).toEqual([kind]);
  const result = await later.fetchResult(kind, saveAt(9));
  expect(result).toMatchObject({ status: 'finished', playerRank: 1, reward: { type: 'gems' } });
  later.markRewardClaimed(kind, result);
  expect([later.hasClaimedReward(kind, attemptId), later.hasClaimedReward(kind, 'another')]).toEqual([true, false]);
});

it('starts and plays on with records that nobody can read, and says so once each', () => {
  const keys = ['race-assignment', 'challenge-assignment', 'race-reward-claim'].map(
    (name) => `burrowlark:backend-${name}:v1`,
  );
  for (const key of [...keys, 'burrowlark:ghost-feature-queue:v1']) page.stored.set(key, '{"schemaVersion":1,');
  const services = open();
  const game = new PlainGame();
  const sync = new BackendSyncFlow(game, services);
  sync.start();
  sync.syncBackendEventReminders();
  services.backend.ghostFeatures.queueCurrentSegment(game.saveData, 42.9);
  expect(services.backend.ghostFeatures.readState().queuedSegments).toMatchObject([
    { fromStage: 1, toStage: 10, productiveSeconds: 42 },
  ]);
  const unreadable = warn.mock.calls.filter(([, message]) => String(message).includes('Failed to read'));
  // The reward claim is not read, because there is no attempt for it.
  expect(unreadable).toHaveLength(3);
});

it('ranks the player among their rivals, before those who are level with them', () => {
  const rival = (username: string, bot: boolean, value: number) => {
    return {
      profile: { username },
      bot,
      samples: [
        { offsetSeconds: 0, value: 11 },
        { offsetSeconds: 600, value },
      ],
    };
  };
  const assignment: EventAssignment = {
    attemptId: 'a',
    event: { eventKind: 'race' },
    startedAt: '2026-06-01T10:00:00Z',
    endsAt: '2026-06-01T11:02:05Z',
    startStage: 10,
    goalStage: 15,
    opponents: [rival(' ', true, 12), rival('Pip', false, 14)],
  };
  const standings = (time: string) => {
    const rows = buildEventStandings(assignment, saveAt(12), Date.parse(time));
    return rows.map(({ rank, name, progress, percent }) => [rank, name, progress, percent]);
  };
  expect(standings('2026-06-01T10:05:00Z')).toEqual([
    [1, 'You', 2, 0.4],
    [2, 'Bot', 1, 0.2],
    [3, 'Pip', 1, 0.2],
  ]);
  expect(standings('2026-06-01T10:10:00Z')).toEqual([
    [1, 'Pip', 4, 0.8],
    [2, 'You', 2, 0.4],
    [3, 'Bot', 2, 0.4],
  ]);
  expect(formatEventCountdown(assignment.endsAt, Date.parse(assignment.startedAt))).toBe('01:02:05');
});

it('carries messages to the player, and only from those who hold the token', async () => {
  const http = createServer((request, response) => void serve(request, response));
  const serve = serveJson(createEventBus({ http, path: '/', token: 'token', book: openEmptyBook() }));
  const url = await listenLocally(http);
  const { eventBus, eventBusSocket, getPlayerId } = open({
    GLENVARROW_EVENT_BUS_URL: url,
    EVENT_BUS_INTERNAL_TOKEN: 'token',
  }).backend;
  if (!eventBus || !eventBusSocket) throw new Error('The page knows no event bus.');
  const target = { playerId: await getPlayerId() };

  const interrupted = eventBusSocket.connect();
  eventBusSocket.disconnect();
  await expect(interrupted).rejects.toThrow('Disconnected');
  expect(await eventBusSocket.connect()).toMatchObject({ status: 'connected', playerId: target.playerId });

  for (let index = 1; index <= 7; index++) {
    expect(await eventBus.publishEvent({ eventName: 'ping', payload: { index }, target })).toEqual({
      deliveredSockets: 1,
    });
  }
  await expect.poll(() => eventBusSocket.readSnapshot().messages[0]?.payload).toEqual({ index: 7 });
  expect(eventBusSocket.readSnapshot().messages).toHaveLength(6);
  expect(await eventBus.readPresence({ playerIds: [target.playerId, 'nobody'] })).toEqual({
    players: [
      { online: true, socketCount: 1 },
      { online: false, socketCount: 0 },
    ],
  });

  vi.stubEnv('EVENT_BUS_INTERNAL_TOKEN', '');
  const player = open().backend.eventBus;
  await expect(player?.publishEvent({ eventName: 'ping', target })).rejects.toThrow('token is not configured');
  expect(await player?.health()).toEqual({ status: 'ok', socketCount: 1 });
  const thief = io(url, { auth: { ...target, sessionToken: 'guessed' }, reconnection: false });
  await expect.poll(() => thief.active).toBe(false);
  expect(await player?.health()).toEqual({ status: 'ok', socketCount: 1 });
  eventBusSocket.disconnect();
  expect(eventBusSocket.readSnapshot()).toMatchObject({ status: 'idle', socketId: null });
  http.closeAllConnections();
  http.close();
});
