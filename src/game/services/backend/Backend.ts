/*
 * Builds the backend clients once and wires them to shared instances. The API client and the
 * identity store come first, because the later services send their requests through the one and
 * take the player's account from the other. The event bus has its own address, so its two clients
 * can be null while the rest exists.
 */
import type { Logger } from '../../core/Logger.ts';
import { BackendEventsService } from '../events/BackendEventsService.ts';
import { EventBusClient } from '../events/EventBusClient.ts';
import { EventBusSocketClient } from '../events/EventBusSocketClient.ts';
import { GhostFeatureQueue } from '../events/GhostFeatureQueue.ts';
import { GhostSegmentClient } from '../events/GhostSegmentClient.ts';
import { LiveEventsClient } from '../events/LiveEventsClient.ts';
import type { RuntimeConfig } from '../RuntimeConfig.ts';
import { BackendApiClient } from './BackendApiClient.ts';
import { BackendIdentityStore } from './BackendIdentityStore.ts';
import { BackendSyncService } from './BackendSyncService.ts';
import { createBackendClientInfoProvider } from './ClientInfo.ts';
import type { InstallationIdStore } from './InstallationIdStore.ts';
import { LeaderboardClient } from './LeaderboardClient.ts';

export interface BackendNeeds {
  runtime: RuntimeConfig;
  installation: InstallationIdStore;
  logger: Logger;
}

/** Creates everything that talks to the game's backend; null in a build without its address. */
export function createBackend({ runtime, installation, logger }: BackendNeeds) {
  const { appApiBaseUrl, eventBusBaseUrl, eventBusInternalToken, identityStorageKey } = runtime.backend;
  // Returns before anything is created, so callers must handle null for the whole backend.
  if (!appApiBaseUrl) return null;
  const api = new BackendApiClient(appApiBaseUrl);
  const clientInfo = createBackendClientInfoProvider({ identity: installation, runtime });
  // One store must serve all these clients: it keeps the pending registration in its own field, so
  // first requests made at the same time share one new player. Separate stores could each register
  // one.
  const identity = new BackendIdentityStore({ api, clientInfo, storageKey: identityStorageKey, logger });
  // The leaderboard and `getPlayerId` use this same instance, so there is one sync state per
  // channel.
  const sync = new BackendSyncService({ api, identity, clientInfo, logger });
  const liveEvents = new LiveEventsClient({ api, identity });
  const ghostSegments = new GhostSegmentClient({ api, identity });
  return {
    api,
    identity,
    clientInfo,
    sync,
    leaderboard: new LeaderboardClient({ api, identity, sync, logger }),
    liveEvents,
    events: new BackendEventsService(liveEvents, logger),
    ghostSegments,
    ghostFeatures: new GhostFeatureQueue(ghostSegments, logger),
    eventBus: eventBusBaseUrl ? new EventBusClient(eventBusBaseUrl, eventBusInternalToken) : null,
    eventBusSocket: eventBusBaseUrl ? new EventBusSocketClient({ baseUrl: eventBusBaseUrl, identity }) : null,
    // Calling this can register a player over the network, and it rejects if that fails.
    getPlayerId: () => sync.getPlayerId(),
  };
}
