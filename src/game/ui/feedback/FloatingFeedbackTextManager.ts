import type { Container } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import type { Motion } from '../motion/MotionClock.ts';
import { MotionClock } from '../motion/MotionClock.ts';
import { MotionList } from '../motion/MotionList.ts';
import { poseRisingWord } from '../motion/RisingWord.ts';
import type { FloatingFeedbackStyle } from './FloatingFeedbackTextView.ts';
import { FloatingFeedbackTextView } from './FloatingFeedbackTextView.ts';

const DEFAULT_DURATION_MS = 1000;
/** Age at which a message that lasts longer than the default pauses, before it fades out like all others. */
const RESTS_AT_MS = 660;
/** Distance from the anchor up to where a message starts. */
const DEFAULT_OFFSET_Y = 28;
/** A message that is requested again earlier than this before its end starts over instead of showing twice. */
const FADE_OUT_MS = 350;
const SAME_PLACE = 4;
/** A message within this distance of others is placed at least one step above or below each of them. */
const NEIGHBOUR_X = 96;
const NEIGHBOUR_Y = 80;
const STACK_STEP = 28;
const MAX_POOL_SIZE = 12;

export interface FloatingFeedbackManagerOptions {
  /** Default container of the messages. */
  container: Container;
  defaultStyle?: FloatingFeedbackStyle;
}

/**
 * Has either a position in the container, or an anchor that the message stays above. Nothing uses `anchor`, `container`
 * and `offsetY` yet.
 */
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
  /** Starting position of the message, or its last position above the anchor. */
  place: Point;
  durationMs: number;
  /** Time since the last request for this message. */
  elapsedMs: number;
}

interface FloatingFeedbackEntry extends Message {
  view: FloatingFeedbackTextView;
  stackOffsetY: number;
}

/** Shows short messages over the interface. It is updated only while there are any. */
export class FloatingFeedbackTextManager implements Motion {
  private readonly shown = new MotionList<FloatingFeedbackEntry>(
    (message, dt) => {
      // The view may have been destroyed together with its container.
      if (message.view.destroyed) return true;
      message.elapsedMs += 1000 * dt;
      followAnchor(message);
      return pose(message);
    },
    ({ view }) => this.release(view),
  );
  private readonly pool: FloatingFeedbackTextView[] = [];

  constructor(private readonly options: FloatingFeedbackManagerOptions) {}

  get activeCount(): number {
    return this.shown.members.length;
  }

  showFloatingText(text: string, request: FloatingTextRequest): void {
    const wanted = this.readRequest(text.trim(), request);
    if (!wanted.text) throw new Error('Floating feedback text message must not be empty.');
    const duplicate = this.shown.members.find((message) => isRepeated(message, wanted));
    const message = duplicate ? Object.assign(duplicate, wanted) : this.addMessage(wanted);
    message.view.prepare(message.text, message.style);
    if (!duplicate) message.stackOffsetY = -this.findGap(message);
    message.container.addChild(message.view);
    pose(message);
  }

  update(dt: number): boolean {
    this.shown.update(dt);
    return this.activeCount === 0;
  }

  destroy(): void {
    this.shown.clear();
    for (const view of this.pool.splice(0)) view.destroy({ children: true });
  }

  private readRequest(text: string, request: FloatingTextRequest): Message {
    const { defaultStyle = 'info', container: defaultContainer } = this.options;
    const { container = defaultContainer, style = defaultStyle } = request;
    const { durationMs = DEFAULT_DURATION_MS, offsetY = DEFAULT_OFFSET_Y } = request;
    const [anchor, place] =
      'anchor' in request ? [request.anchor, { x: 0, y: 0 }] : [null, { x: request.x, y: request.y }];
    const message = { text, style, container, anchor, offsetY, place, durationMs, elapsedMs: 0 };
    followAnchor(message);
    return message;
  }

  private addMessage(wanted: Message): FloatingFeedbackEntry {
    const view = this.pool.pop() ?? new FloatingFeedbackTextView();
    const message = { ...wanted, view, stackOffsetY: 0 };
    if (this.activeCount === 0) MotionClock.join(this.options.container, this);
    this.shown.add(message);
    return message;
  }

  /** Returns how far above its place the lowest gap is into which the message fits. */
  private findGap(message: FloatingFeedbackEntry): number {
    const neighbours = this.shown.members.filter((other) => other !== message && isNeighbour(other, message));
    let height = 0;
    for (const { view, stackOffsetY } of neighbours.sort((a, b) => b.stackOffsetY - a.stackOffsetY)) {
      const step = STACK_STEP + (view.extraHeight + message.view.extraHeight) / 2;
      if (height + step <= -stackOffsetY) break;
      height = step - stackOffsetY;
    }
    return height;
  }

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
    message.elapsedMs <= message.durationMs - FADE_OUT_MS &&
    (wanted.anchor !== null || isNear(message.place, wanted.place, SAME_PLACE, SAME_PLACE))
  );
}

function isNeighbour(message: Message, wanted: Message): boolean {
  return message.container === wanted.container && isNear(message.place, wanted.place, NEIGHBOUR_X, NEIGHBOUR_Y);
}

function isNear(a: Point, b: Point, distanceX: number, distanceY: number): boolean {
  return Math.abs(a.x - b.x) <= distanceX && Math.abs(a.y - b.y) <= distanceY;
}

function followAnchor({ anchor, container, offsetY, place }: Message): void {
  if (!anchor?.parent) return;
  const { x, y, width } = anchor.getLocalBounds();
  const top = container.toLocal({ x: x + width / 2, y }, anchor);
  place.x = top.x;
  place.y = top.y - offsetY;
}

/** Returns true when the message has faded out. */
function pose({ view, place, stackOffsetY, elapsedMs, durationMs }: FloatingFeedbackEntry): boolean {
  const restMs = clamp(elapsedMs - RESTS_AT_MS, 0, Math.max(0, durationMs - DEFAULT_DURATION_MS));
  const age = (elapsedMs - restMs) / DEFAULT_DURATION_MS;
  return poseRisingWord(view, 'message', place.x, place.y + stackOffsetY, age);
}
