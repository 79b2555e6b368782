import type { Container, Ticker } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import type { Motion } from '../motion/MotionClock.ts';
import { MotionClock } from '../motion/MotionClock.ts';
import { MotionList } from '../motion/MotionList.ts';
import { poseRisingWord } from '../motion/RisingWord.ts';
import type { FloatingFeedbackManagerOptions } from './FloatingFeedbackOptions.ts';
import { checkFloatingFeedbackOptions, requireFinite, requirePositive } from './FloatingFeedbackOptions.ts';
import type { FloatingFeedbackStyle } from './FloatingFeedbackTextView.ts';
import { FloatingFeedbackTextView } from './FloatingFeedbackTextView.ts';

/** Duration for which the movement is made. A longer message rests at this share of it, before it fades out. */
const MOVEMENT_MS = 1000;
const RESTS_AT = 0.66;
const SAME_PLACE = 4;
/** A message within this distance of others is placed at least one step above or below each of them. */
const NEIGHBOUR_X = 96;
const NEIGHBOUR_Y = 80;
const STACK_STEP = 28;

/** Needs either an anchor, above which the message stays, or a position in the container. */
export interface FloatingTextRequest extends Partial<Point> {
  anchor?: Container;
  container?: Container;
  style?: FloatingFeedbackStyle;
  /** In milliseconds. */
  duration?: number;
  offsetY?: number;
}

interface Message {
  text: string;
  style: FloatingFeedbackStyle;
  container: Container;
  anchor: Container | null;
  offsetY: number;
  /** Starting position of the message, or its last position above the anchor. */
  place: Point;
  durationMs: number;
  /** Time since the last request for this message. The clock that moves the messages may pause. */
  elapsedMs: number;
  lastRequestAtMs: number;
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
  private readonly defaults: ReturnType<typeof checkFloatingFeedbackOptions>;
  private isDestroyed = false;

  constructor(private readonly options: FloatingFeedbackManagerOptions) {
    this.defaults = checkFloatingFeedbackOptions(options);
  }

  get activeCount(): number {
    return this.shown.members.length;
  }

  showFloatingText(text: string, request: FloatingTextRequest = {}): void {
    if (this.isDestroyed) throw new Error('Floating feedback text manager has already been destroyed.');
    const wanted = this.readRequest(text.trim(), request);
    const duplicate = this.shown.members.find((message) => this.isRepeated(message, wanted));
    const message = duplicate ? Object.assign(duplicate, wanted) : this.addMessage(wanted);
    message.view.prepare(message.text, message.style, this.defaults.maxTextWidth);
    if (!duplicate) message.stackOffsetY = -this.findGap(message);
    message.container.addChild(message.view);
    pose(message);
  }

  update(dt: number): boolean {
    this.shown.update(dt);
    return this.activeCount === 0;
  }

  destroy(): void {
    this.isDestroyed = true;
    this.options.ticker?.remove(this.onTick);
    this.shown.clear();
    for (const view of this.pool.splice(0)) view.destroy({ children: true });
  }

  private readonly onTick = ({ deltaMS }: Ticker): void => {
    if (this.update(deltaMS / 1000)) this.options.ticker?.remove(this.onTick);
  };

  private readRequest(text: string, request: FloatingTextRequest): Message {
    if (!text) throw new Error('Floating feedback text message must not be empty.');
    const { defaultStyle, defaultDuration, defaultOffsetY, timeSource } = this.defaults;
    const { container = this.options.container, style = defaultStyle, anchor = null } = request;
    if (container.destroyed) throw new Error('Floating feedback target container has already been destroyed.');
    const message: Message = {
      text,
      style,
      container,
      anchor,
      offsetY: requireFinite(request.offsetY ?? defaultOffsetY, 'offsetY'),
      place: anchor ? { x: 0, y: 0 } : readPlace(request),
      durationMs: requirePositive(request.duration ?? defaultDuration, 'duration'),
      elapsedMs: 0,
      lastRequestAtMs: timeSource(),
    };
    if (anchor?.destroyed) throw new Error('Floating feedback anchor has already been destroyed.');
    if (anchor && !anchor.parent) throw new Error('Floating feedback anchor must be mounted before showing text.');
    followAnchor(message);
    return message;
  }

  /** A message that lasts longer than usual can also be repeated for longer. */
  private isRepeated(message: Message, wanted: Message): boolean {
    const { duplicateRefreshMs, defaultDuration } = this.defaults;
    const refreshMs = duplicateRefreshMs + Math.max(0, message.durationMs - defaultDuration);
    return (
      message.text === wanted.text &&
      message.style === wanted.style &&
      message.container === wanted.container &&
      message.anchor === wanted.anchor &&
      wanted.lastRequestAtMs - message.lastRequestAtMs <= refreshMs &&
      (wanted.anchor !== null || isNear(message.place, wanted.place, SAME_PLACE, SAME_PLACE))
    );
  }

  private addMessage(wanted: Message): FloatingFeedbackEntry {
    const { container, ticker } = this.options;
    const view = this.pool.pop() ?? new FloatingFeedbackTextView();
    const message = { ...wanted, view, stackOffsetY: 0 };
    if (this.activeCount === 0) {
      if (ticker) ticker.add(this.onTick);
      else MotionClock.join(container, this);
    }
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
    if (this.isDestroyed || this.pool.length >= this.defaults.maxPoolSize) {
      view.destroy({ children: true });
      return;
    }
    view.reset();
    this.pool.push(view);
  }
}

function readPlace({ x, y }: FloatingTextRequest): Point {
  if (x === undefined || y === undefined) {
    throw new Error('Floating feedback text requires either an anchor or both x and y.');
  }
  return { x: requireFinite(x, 'x'), y: requireFinite(y, 'y') };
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
  const movementMs = Math.min(durationMs, MOVEMENT_MS);
  const restMs = clamp(elapsedMs - RESTS_AT * movementMs, 0, durationMs - movementMs);
  const age = (elapsedMs - restMs) / movementMs;
  return poseRisingWord(view, 'message', place.x, place.y + stackOffsetY, age);
}
