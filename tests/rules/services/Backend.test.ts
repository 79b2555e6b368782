import { expect, it, vi } from 'vitest';
import { BackendSyncFlow } from '../../../src/game/flows/BackendSyncFlow.ts';
import { createAppServices, offerGameServices } from '../../../src/game/services/AppServices.ts';
import { mapLeaderboardResponse } from '../../../src/game/services/backend/LeaderboardMapping.ts';
import { GhostSegmentClient } from '../../../src/game/services/events/GhostSegmentClient.ts';
import type { GhostSegment } from '../../../src/game/services/events/GhostSegments.ts';
import type { RunResult } from '../../../src/game/systems/RunResult.ts';
import { PlainGame } from '../flows/PlainGame.ts';
import { openForEachTest } from './BackedPage.ts';
import type { LocalServer, ServerFault } from './LocalServer.ts';
import { SERVER_FAULTS } from './LocalServer.ts';
import type { Page } from './Page.ts';

const WIN: Partial<RunResult> = {
  escaped: true,
  reason: 'extracted',
  goalMet: true,
  storedValue: 1,
  carriedValue: 1,
  awakeningRewardValue: 0,
};

let server: LocalServer;
let page: Page;
const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
vi.spyOn(console, 'info').mockImplementation(() => {});

/** Starts the game on this page, with everything that an earlier visit has stored. */
function visit(level: number) {
  page.open({ GLENVARROW_APP_API_URL: server.url });
  const services = createAppServices();
  const game = new PlainGame({ currentLevelUnlocked: level });
  Object.assign(game, { backendSync: new BackendSyncFlow(game, services), services: offerGameServices(services) });
  game.backendSync.start();
  const { backend } = services;
  if (!backend) throw new Error('The page knows no backend.');
  const win = (seconds: number) => {
    game.play({ ...WIN, levelId: `level-${game.saveData.currentLevelUnlocked}`, completionTimeSeconds: seconds });
  };
  return { game, backend, services, win };
}

openForEachTest((nextServer, nextPage) => {
  server = nextServer;
  page = nextPage;
  warn.mockClear();
});

it('shows the player among others, and a run lifts them', async () => {
  const { game, backend, win } = visit(5);
  const { leaderboard } = game.services;
  const read = async () => {
    await backend.sync.reportProgress({ levelsPassed: game.saveData.currentLevelUnlocked - 1 });
    return {
      total: (await leaderboard.getMainLeaderboard({ period: 'total' })).currentPlayer,
      weekly: (await leaderboard.getMainLeaderboard({ period: 'weekly' })).currentPlayer,
    };
  };
  const before = await read();
  expect(before.total).toMatchObject({ displayName: 'Username', levelsPassed: 4, isCurrentPlayer: true });
  expect(before.weekly).toMatchObject({ levelsPassed: 0 });
  win(60);
  await backend.sync.syncProfile({ ...game.saveData.profile, avatarId: 'avatar-icon-6' });
  const after = await read();
  expect(after.total).toMatchObject({ levelsPassed: 5, avatar: { profileAvatarId: 'avatar-icon-6' } });
  expect(after.total?.rank).toBeLessThan(before.total?.rank ?? 0);
  expect(after.weekly?.levelsPassed).toBe(1);
  for (const period of ['total', 'weekly'] as const) {
    const { entries } = await leaderboard.getMainLeaderboard({ period });
    expect(entries).toEqual(entries.toSorted((a, b) => b.levelsPassed - a.levelsPassed));
  }
  expect(server.bodiesOf('/players')).toHaveLength(1);
  expect(warn).not.toHaveBeenCalled();
});

it('shows the ranks without the rows that lack something, and names in one short line', () => {
  const row = (rank: number, username: unknown, maxStage: unknown = 9) => {
    return { rank, playerId: `player-${rank}`, profile: { username }, maxStage };
  };
  const rows = [
    row(1, 'Maximiliana\nWintersbottom'),
    row(2, ' '),
    row(3, 'Pip', null),
    null,
    row(5, null),
    row(6, 'Yuki'),
  ];
  const answer = { generatedAt: '2026-06-20', entries: rows, currentPlayer: rows[4] };
  const { entries, currentPlayer } = mapLeaderboardResponse(answer, { period: 'total', currentPlayerId: 'player-5' });
  const shown = entries.map(({ rank, displayName }) => [rank, displayName]);
  // The player's own row needs no name, because this device knows it.
  expect(shown).toEqual([
    [1, 'Maximiliana Winter'],
    [5, ''],
    [6, 'Yuki'],
  ]);
  expect(currentPlayer).toMatchObject({ rank: 5, isCurrentPlayer: true });
});

const secondsSent = () =>
  server
    .bodiesOf<{ segments: GhostSegment[] }>('/ghost-segments')
    .flatMap(({ segments }) => segments.map((segment) => segment.productiveSeconds));

const CASES = (Object.keys(SERVER_FAULTS) as ServerFault[]).flatMap((fault) => [
  { fault, who: 'a new player', isKnown: false },
  { fault, who: 'a player it knows', isKnown: true },
]);

it.each(CASES)('loses nothing of $who while the backend $fault, and sends it once', async ({ fault, isKnown }) => {
  if (isKnown) await visit(3).backend.getPlayerId();
  server.fault = fault;
  const { game, win, backend } = visit(3);
  win(40);
  win(50);
  await expect(game.services.leaderboard.getMainLeaderboard({ period: 'total' })).rejects.toThrow();
  await expect(backend.ghostFeatures.uploadQueuedSegments()).rejects.toThrow();
  expect(backend.ghostFeatures.readState().queuedSegments).toHaveLength(2);

  server.fault = null;
  const next = visit(game.saveData.currentLevelUnlocked);
  next.win(60);
  next.win(70);
  await next.backend.ghostFeatures.uploadQueuedSegments();
  expect(secondsSent()).toEqual([40, 50, 60, 70]);
  expect(next.backend.ghostFeatures.readState().queuedSegments).toEqual([]);
  await expect.poll(() => server.bodiesOf('/progress').at(-1)).toMatchObject({ maxStage: 7 });
  expect(server.bodiesOf('/players')).toHaveLength(1);
});

it('says what the backend knows of the player, and why it does not', async () => {
  const { backend, game } = visit(3);
  const { sync } = backend;
  await sync.syncProgress(game.saveData);
  server.fault = 'answers 500';
  const failed = sync.syncProgress(game.saveData);
  expect(sync.getSnapshot().progress).toMatchObject({ status: 'syncing', error: null });
  const error = 'Internal Server Error';
  expect(await failed).toEqual({ ok: false, error, attemptedAtMs: expect.any(Number) });
  expect(sync.getSnapshot().progress).toMatchObject({ status: 'unsynced', error, lastSyncedAtMs: expect.any(Number) });
  const blank = { ...game.saveData.profile, username: ' ' };
  expect(await sync.syncProfile(blank)).toMatchObject({ ok: false, error: expect.stringContaining('username') });
  server.fault = null;
  expect(await sync.syncProgress(game.saveData)).toMatchObject({ ok: true });
  expect(sync.getSnapshot().progress).toMatchObject({ status: 'synced', error: null });
});

it('waits for a slow backend, and sends nothing twice', async () => {
  const { win, backend } = visit(3);
  await backend.getPlayerId();
  server.delayMs = 10_000;
  win(40);
  win(50);
  const [first, second] = await Promise.all([1, 2].map(() => backend.ghostFeatures.uploadQueuedSegments()));
  expect(secondsSent()).toEqual([40, 50]);
  expect([first?.accepted, second?.accepted]).toEqual([0, 0]);
  expect(warn).not.toHaveBeenCalled();
});

it('sends again what the backend did not take of several segments', async () => {
  const { game, backend } = visit(3);
  const { ghostFeatures } = backend;
  for (const seconds of [40, 50, 60]) ghostFeatures.queueCurrentSegment(game.saveData, seconds);
  vi.spyOn(GhostSegmentClient.prototype, 'reportSegments').mockResolvedValueOnce(1);
  expect(await ghostFeatures.uploadQueuedSegments()).toMatchObject({ accepted: 1 });
  await ghostFeatures.uploadQueuedSegments();
  expect(secondsSent()).toEqual([50, 60]);
});

it('keeps what was won offline within bounds, the newest', () => {
  server.fault = 'is away';
  const { win, backend } = visit(3);
  for (let run = 1; run <= 520; run++) win(run);
  const { queuedSegments } = backend.ghostFeatures.readState();
  expect([queuedSegments.length, queuedSegments.at(-1)?.productiveSeconds]).toEqual([500, 520]);
});
