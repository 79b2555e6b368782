/*
 * Holds one socket to the event bus and publishes its state as a snapshot. `connect` loads the
 * player's identity and the socket library, opens the socket and settles with the first outcome,
 * while socket events keep updating the snapshot. Updates pass through `change`, which replaces
 * the snapshot and tells the listeners. `disconnect` can interrupt an attempt at any point through
 * the abort signal.
 */
import type { Socket } from 'socket.io-client';
import type { BackendIdentityStore } from '../backend/BackendIdentityStore.ts';

export interface EventBusSocketSnapshot {
  status: 'idle' | 'connecting' | 'connected' | 'error';
  playerId: string | null;
  clientId: string | null;
  socketId: string | null;
  error: string | null;
  /** Newest first. */
  messages: readonly { eventName: string; payload: unknown; receivedAt: string }[];
}

type SnapshotListener = (snapshot: EventBusSocketSnapshot) => void;

const MAX_MESSAGES = 6;

/** The player's live connection to the event bus. Once lost, it stays closed until `connect` is called again. */
export class EventBusSocketClient {
  private readonly listeners = new Set<SnapshotListener>();
  private socket: Socket | null = null;
  /**
   * Set only while an attempt is pending; later callers of `connect` receive this same promise.
   */
  private attempt: Promise<EventBusSocketSnapshot> | null = null;
  private abort = new AbortController();
  private snapshot: EventBusSocketSnapshot = {
    status: 'idle',
    playerId: null,
    clientId: null,
    socketId: null,
    error: null,
    messages: [],
  };

  constructor(private readonly needs: { baseUrl: string; identity: BackendIdentityStore }) {}

  readSnapshot(): EventBusSocketSnapshot {
    return this.snapshot;
  }

  /** Calls the listener now and on every change. Returns a function that unsubscribes it. */
  subscribe(listener: SnapshotListener): () => void {
    this.listeners.add(listener);
    listener(this.snapshot);
    return () => this.listeners.delete(listener);
  }

  /** Rejects on the first error, or if `disconnect` is called first. Concurrent calls share one attempt. */
  connect(): Promise<EventBusSocketSnapshot> {
    if (this.socket?.connected) return Promise.resolve(this.snapshot);
    if (this.attempt) return this.attempt;
    this.abort = new AbortController();
    const { signal } = this.abort;
    // Lets `disconnect` reject a waiting caller at once, even while the identity or the library is
    // still loading. An abort after the race has settled changes nothing for the caller.
    const aborted = new Promise<never>((_, reject) => {
      signal.addEventListener('abort', () => reject(signal.reason));
    });
    const attempt = Promise.race([this.open(signal), aborted]).finally(() => {
      // After `disconnect` and a new `connect`, the older attempt may finish late. The comparison
      // keeps it from erasing the newer one.
      if (this.attempt === attempt) this.attempt = null;
    });
    this.attempt = attempt;
    return attempt;
  }

  disconnect(): void {
    // The abort is what rejects a waiting `connect`: closing the socket removes its handlers, so
    // the promise inside `open` would never settle by itself.
    this.abort.abort(new Error('Disconnected before the event bus answered.'));
    this.attempt = null;
    this.closeSocket();
    this.change({ status: 'idle', socketId: null, error: null });
  }

  private async open(signal: AbortSignal): Promise<EventBusSocketSnapshot> {
    const { baseUrl, identity } = this.needs;
    // The library is imported here, so it is loaded only once a connection is wanted.
    const [player, { io }] = await Promise.all([identity.getOrCreate(), import('socket.io-client')]);
    // `disconnect` may have been called during the loading above. Without this check, a socket
    // would open after the player had disconnected.
    if (signal.aborted) throw signal.reason;
    // A socket that was lost or failed earlier is still held here, and has to go before its
    // replacement is stored.
    this.closeSocket();
    const { playerId, sessionToken, sessionTokenHash } = player;
    this.change({ status: 'connecting', playerId, clientId: playerId, socketId: null, error: null });
    // Without automatic reconnection, a failed attempt ends in one `connect_error`, and a lost
    // connection stays idle. `forceNew` prevents the library from reusing a connection it already
    // has for this address.
    const socket = io(baseUrl, {
      auth: { playerId, clientId: playerId, sessionToken, sessionTokenHash },
      transports: ['websocket', 'polling'],
      tryAllTransports: true,
      reconnection: false,
      forceNew: true,
    });
    this.socket = socket;
    socket.onAny((eventName: string, payload: unknown) => this.record(eventName, payload));
    socket.on('disconnect', () => this.change({ status: 'idle', socketId: null }));
    return new Promise((resolve, reject) => {
      socket.on('connect', () => resolve(this.change({ status: 'connected', socketId: socket.id ?? null })));
      // Listeners see the error state before the caller's promise rejects. The failed socket stays
      // in the field until the next `open` or `disconnect` closes it.
      socket.on('connect_error', (error) => {
        this.change({ status: 'error', error: error.message });
        reject(error);
      });
    });
  }

  private closeSocket(): void {
    // Handlers are removed before the socket closes, so that closing it on purpose does not run
    // the 'disconnect' handler and change the snapshot.
    this.socket?.offAny().removeAllListeners().disconnect();
    this.socket = null;
  }

  private record(eventName: string, payload: unknown): void {
    const message = { eventName, payload, receivedAt: new Date().toISOString() };
    // With six messages held, a seventh goes to the front and the oldest falls off the end.
    // Messages survive a disconnect, since nothing else replaces the list.
    this.change({ messages: [message, ...this.snapshot.messages].slice(0, MAX_MESSAGES) });
  }

  private change(part: Partial<EventBusSocketSnapshot>): EventBusSocketSnapshot {
    // Builds a new object, so a snapshot that a listener has kept does not change later.
    this.snapshot = { ...this.snapshot, ...part };
    for (const listener of this.listeners) listener(this.snapshot);
    return this.snapshot;
  }
}
