import type { Container } from 'pixi.js';
import { Ticker } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import type { FloatingFeedbackStyle } from './FloatingFeedbackTextView.ts';
import { FloatingFeedbackTextView } from './FloatingFeedbackTextView.ts';

const DEFAULT_DURATION_MS = 1000;
/** How far above its anchor a message begins. */
const DEFAULT_OFFSET_Y = 28;
/** A message asked for again within this time lives on instead of showing twice. */
const DUPLICATE_REFRESH_MS = 650;
const SAME_PLACE = 4;
/** A message this near to others goes one step higher for each of them. */
const NEIGHBOUR_X = 96;
const NEIGHBOUR_Y = 80;
const STACK_STEP = 28;
const MAX_POOL_SIZE = 12;

export interface FloatingFeedbackManagerOptions {
  /** Where messages show unless told otherwise. */
  container: Container;
  ticker?: Ticker;
  defaultStyle?: FloatingFeedbackStyle;
}

/** Either a place in the container, or an object that the message stays above. */
export type FloatingTextRequest = (Readonly<Point> | { anchor: Container }) & {
  container?: Container;
  style?: FloatingFeedbackStyle;
  durationMs?: number;
  offsetY?: number;
};

interface Message {
  text: string;
  style: FloatingFeedbackStyle;
  container: Container;
  anchor: Container | null;
  offsetY: number;
  /** Where it began, or where its anchor was last seen. */
  place: Point;
  durationMs: number;
  elapsedMs: number;
  requestedAtMs: number;
}

interface ShownMessage extends Message {
  view: FloatingFeedbackTextView;
  stackOffsetY: number;
}

/** Shows short messages over the interface. While there are none it costs nothing. */
export class FloatingFeedbackTextManager {
  /** The oldest first. */
  private readonly shown: ShownMessage[] = [];
  private readonly pool: FloatingFeedbackTextView[] = [];
  private readonly ticker: Ticker;

  constructor(private readonly options: FloatingFeedbackManagerOptions) {
    this.ticker = options.ticker ?? Ticker.shared;
  }

  get activeCount(): number {
    return this.shown.length;
  }

  showFloatingText(text: string, request: FloatingTextRequest): void {
    const wanted = this.readRequest(text.trim(), request);
    if (!wanted.text) throw new Error('Floating feedback text message must not be empty.');
    const duplicate = this.shown.find((message) => isRepeated(message, wanted));
    const message = duplicate ? Object.assign(duplicate, wanted) : this.addMessage(wanted);
    message.view.prepare(message.text, message.style);
    message.container.addChild(message.view);
    pose(message);
  }

  destroy(): void {
    this.ticker.remove(this.tick, this);
    for (const view of [...this.shown.map((message) => message.view), ...this.pool]) view.destroy({ children: true });
    this.shown.length = 0;
    this.pool.length = 0;
  }

  private readRequest(text: string, request: FloatingTextRequest): Message {
    const { defaultStyle = 'info', container: defaultContainer } = this.options;
    const { container = defaultContainer, style = defaultStyle } = request;
    const { durationMs = DEFAULT_DURATION_MS, offsetY = DEFAULT_OFFSET_Y } = request;
    const [anchor, place] =
      'anchor' in request ? [request.anchor, { x: 0, y: 0 }] : [null, { x: request.x, y: request.y }];
    const requestedAtMs = performance.now();
    const message = { text, style, container, anchor, offsetY, place, durationMs, elapsedMs: 0, requestedAtMs };
    followAnchor(message);
    return message;
  }

  private addMessage(wanted: Message): ShownMessage {
    const neighbours = this.shown.filter((message) => isNeighbour(message, wanted));
    const view = this.pool.pop() ?? new FloatingFeedbackTextView();
    const message = { ...wanted, view, stackOffsetY: -STACK_STEP * neighbours.length };
    if (this.shown.length === 0) this.ticker.add(this.tick, this);
    this.shown.push(message);
    return message;
  }

  private tick({ deltaMS }: Ticker): void {
    for (let i = this.shown.length - 1; i >= 0; i--) {
      const message = this.shown[i];
      if (!message) continue;
      message.elapsedMs += deltaMS;
      if (message.elapsedMs < message.durationMs && !message.view.destroyed) {
        followAnchor(message);
        pose(message);
      } else {
        this.shown.splice(i, 1);
        this.release(message.view);
      }
    }
    if (this.shown.length === 0) this.ticker.remove(this.tick, this);
  }

  /** A view may have gone with its container. */
  private release(view: FloatingFeedbackTextView): void {
    if (view.destroyed) return;
    view.removeFromParent();
    if (this.pool.length < MAX_POOL_SIZE) this.pool.push(view);
    else view.destroy({ children: true });
  }
}

function isRepeated(message: Message, wanted: Message): boolean {
  return (
    message.text === wanted.text &&
    message.style === wanted.style &&
    message.container === wanted.container &&
    message.anchor === wanted.anchor &&
    wanted.requestedAtMs - message.requestedAtMs <= DUPLICATE_REFRESH_MS &&
    (wanted.anchor !== null || isNear(message.place, wanted.place, SAME_PLACE, SAME_PLACE))
  );
}

function isNeighbour(message: Message, wanted: Message): boolean {
  return message.container === wanted.container && isNear(message.place, wanted.place, NEIGHBOUR_X, NEIGHBOUR_Y);
}

function isNear(a: Point, b: Point, distanceX: number, distanceY: number): boolean {
  return Math.abs(a.x - b.x) <= distanceX && Math.abs(a.y - b.y) <= distanceY;
}

/** Moves the message's place above its anchor, unless the anchor is gone or out of sight. */
function followAnchor({ anchor, container, offsetY, place }: Message): void {
  if (!anchor?.parent) return;
  const { x, y, width } = anchor.getLocalBounds();
  const top = container.toLocal({ x: x + width / 2, y }, anchor);
  place.x = top.x;
  place.y = top.y - offsetY;
}

function pose({ view, place, stackOffsetY, elapsedMs, durationMs }: ShownMessage): void {
  view.pose(place.x, place.y + stackOffsetY, elapsedMs / durationMs);
}
