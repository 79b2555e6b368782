/*
 * Talks to the event bus over HTTP for diagnosis: its health, the delivery of a message and the
 * presence of players. The health check goes out without a token, while the other two calls share
 * `post`, which adds the token and insists on an object as the answer. Each method then checks or
 * converts the fields it returns.
 */
import { isPlainObject, requireFiniteNumber, requireObject, requireObjectArray } from '../../core/FieldChecks.ts';
import { BackendApiClient } from '../backend/BackendApiClient.ts';

export interface EventBusMessage {
  eventName: string;
  payload?: Readonly<Record<string, unknown>>;
  target: { playerId: string };
}

export interface PlayerPresence {
  online: boolean;
  socketCount: number;
}

/**
 * Lets developers inspect the event bus and send messages through it. Every call rejects if the answer is incomplete.
 */
export class EventBusClient {
  private readonly api: BackendApiClient;

  /** `internalToken` is null in all builds except those of developers. */
  constructor(
    baseUrl: string,
    private readonly internalToken: string | null,
    transport?: typeof fetch,
  ) {
    this.api = new BackendApiClient(baseUrl, transport);
  }

  async health(): Promise<{ status: string; socketCount: number }> {
    const answer = await this.api.send({ method: 'GET', path: '/health' });
    // An answer that is no object is read as an empty one, so it fails at the check of
    // `socketCount` below.
    const { status, socketCount } = isPlainObject(answer) ? answer : {};
    requireFiniteNumber(socketCount, 'socketCount');
    return { status: String(status), socketCount };
  }

  /** Returns the number of open connections that the message went to. */
  async publishEvent({ eventName, payload = {}, target }: EventBusMessage): Promise<{ deliveredSockets: number }> {
    // `payload` has become an empty object here if the caller gave none, so the field is always
    // sent.
    const { deliveredSockets } = await this.post('/internal/events', { eventName, payload, target });
    requireFiniteNumber(deliveredSockets, 'deliveredSockets');
    return { deliveredSockets };
  }

  async readPresence(asked: { playerIds?: string[]; clientIds?: string[] }): Promise<{ players: PlayerPresence[] }> {
    // The empty lists come first, so the ones the caller names replace them and the other is still
    // sent as an empty list.
    const { players } = await this.post('/internal/presence', { playerIds: [], clientIds: [], ...asked });
    requireObjectArray(players, 'players');
    // Only a literal `true` counts as online; values such as 1 or "true" read as offline.
    return {
      players: players.map(({ online, socketCount }) => ({
        online: online === true,
        socketCount: Number(socketCount),
      })),
    };
  }

  private async post(path: string, body: object): Promise<Record<string, unknown>> {
    // Stops before any request is made. Because the method is async, callers see a rejection, not
    // a synchronous throw.
    if (!this.internalToken) throw new Error('Event-bus internal token is not configured.');
    const headers = { authorization: `Bearer ${this.internalToken}` };
    const answer = await this.api.send({ method: 'POST', path, headers, body });
    requireObject(answer, "The event bus's answer");
    return answer;
  }
}
