/*
 * Shows the state of a shared event bus socket and offers buttons to connect, ping, query and
 * disconnect. Every change the socket announces leads to `refresh`, which redraws everything from
 * a fresh snapshot. Requests run through `runFeatureAction`, and their outcome is kept in
 * `lastMessage` by `note`, so it survives those redraws. The socket is owned elsewhere: closing
 * the dialog ends the subscription but not the connection.
 */
import type { EventBusClient } from '../../services/events/EventBusClient.ts';
import type { EventBusSocketClient } from '../../services/events/EventBusSocketClient.ts';
import { FeatureDialog } from './FeatureDialog.ts';
import { createFeatureDialogText, formatEventBusPayload } from './FeaturePanelStyle.ts';
import { createFeatureRow } from './FeatureRow.ts';

const SHOWN_MESSAGES = 4;
const ROW_LOOK = { fill: 0x23314e, outline: 0x8fb5ff };
const ROW_LAYOUT = { height: 40, step: 48, titleY: 7, titleSize: 11, ink: 0xd4e1ff };
const PING = 'glenvarrow.feature-ping';

interface EventBusOptions {
  client: EventBusClient;
  socket: EventBusSocketClient;
  getPlayerId: () => Promise<string>;
  onClose: () => void;
}

/** Connects the player to the event bus and sends test messages to them. */
export class EventBusFeatureDialog extends FeatureDialog {
  private lastMessage = 'Connect the live inbox, then ping this player.';

  /**
   * Nothing is drawn here directly; body, rows and buttons come from the `refresh` that the
   * subscription triggers. What `subscribe` returns is run once on 'destroyed', so that the
   * longer-lived socket stops calling a dialog whose texts are gone.
   */
  constructor(private readonly options: EventBusOptions) {
    super({ title: 'Event Bus', subtitle: 'Live inbox placeholder', onClose: options.onClose });
    this.once(
      'destroyed',
      options.socket.subscribe(() => this.refresh()),
    );
  }

  private refresh(): void {
    // A socket error takes the place of `lastMessage` in the body for as long as the snapshot
    // carries one.
    const { status, playerId, socketId, error, messages } = this.options.socket.readSnapshot();
    this.setBody([
      `Socket: ${status}`,
      `Player: ${playerId ?? 'not connected'}`,
      `Socket id: ${socketId ?? 'none'}`,
      error ? `Error: ${error}` : this.lastMessage,
    ]);
    this.setRows(
      messages.length === 0
        ? [createFeatureDialogText('Inbox is empty.', { x: 10, y: 24, size: 14 })]
        : messages.slice(0, SHOWN_MESSAGES).map(({ eventName, payload }, index) => {
            const note = formatEventBusPayload(payload);
            return createFeatureRow({ index, look: ROW_LOOK, ...ROW_LAYOUT, title: eventName, note });
          }),
    );
    // Pinging and disconnecting need a live connection. Presence and Health use the client instead
    // of the socket, so they stay enabled in every state.
    const isConnected = status === 'connected';
    this.setButtons([
      {
        label: 'Connect inbox',
        tone: 'primary',
        disabled: isConnected || status === 'connecting',
        action: () => this.connect(),
      },
      { label: 'Ping me', disabled: !isConnected, action: () => this.ping() },
      { label: 'Presence', action: () => this.readPresence() },
      { label: 'Health', action: () => this.readHealth() },
      { label: 'Disconnect', tone: 'danger', disabled: !isConnected, action: () => this.disconnect() },
    ]);
  }

  private connect(): void {
    const { socket } = this.options;
    void this.runFeatureAction(
      'Connect',
      () => socket.connect(),
      () => this.note('Live inbox connected.'),
    );
  }

  private ping(): void {
    const { client, getPlayerId } = this.options;
    // The player id is awaited inside the action, so a failure to get it is also shown in the
    // status line.
    const send = async () => {
      const payload = { label: 'Feature dialog ping', sentAt: new Date().toISOString() };
      return client.publishEvent({ eventName: PING, payload, target: { playerId: await getPlayerId() } });
    };
    void this.runFeatureAction('Ping', send, ({ deliveredSockets }) =>
      this.note(`Published to ${deliveredSockets} socket(s).`),
    );
  }

  private readPresence(): void {
    const { client, getPlayerId } = this.options;
    const read = async () => client.readPresence({ playerIds: [await getPlayerId()] });
    void this.runFeatureAction('Presence', read, ({ players: [player] }) => {
      // Only one id is asked for, so only the first entry matters; an empty list leaves `player`
      // undefined.
      if (!player) return this.note('Presence response did not include this player.');
      const presence = `${player.online ? 'online' : 'offline'} (${player.socketCount})`;
      this.note(`Presence: ${presence}`);
      // Returned without the prefix because `runFeatureAction` adds its label. Both the body and
      // the status line then read "Presence: online (2)"; returning the noted text would double
      // the word.
      return presence;
    });
  }

  private readHealth(): void {
    const { client } = this.options;
    void this.runFeatureAction(
      'Health',
      () => client.health(),
      ({ status, socketCount }) => this.note(`${status}; sockets ${socketCount}.`),
    );
  }

  /**
   * Takes effect at once, even while another action is pending, and leaves the status line as it
   * was.
   */
  private disconnect(): void {
    this.options.socket.disconnect();
    this.note('Live inbox disconnected.');
  }

  /** Keeps the message in the dialog's body, because the status line changes with the next action. */
  private note(message: string): string {
    // Must be set before `refresh`, which reads it for the body.
    this.lastMessage = message;
    this.refresh();
    return message;
  }
}
