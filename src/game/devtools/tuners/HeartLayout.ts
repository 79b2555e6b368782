/*
 * Defines the adjustable sizes and offsets of the hearts and applies them to nodes that are found
 * by label in the display tree. The state of a piece is recorded just before its first change, and
 * each later pose is computed from that record, not from the current state. Applying the same
 * values twice therefore changes nothing further.
 */
import type { Container } from 'pixi.js';
import { Text } from 'pixi.js';
import type { TuningField, TuningRecord } from '../../core/TuningStore.ts';

/**
 * A size of 100 leaves a piece as it was built, 30 shrinks it to 0.3 times and 300 triples it.
 */
const PERCENT: TuningField = { default: 100, min: 30, max: 300 };

/**
 * A developer's changes to the hearts on the home screen and in the refill popup. Positions are offsets from the
 * layout, in its units; sizes are in percent.
 */
export const HEART_LAYOUT_TABLE = {
  topBar: {
    heartSize: PERCENT,
    heartY: offset(-150, 150),
    rightMargin: offset(-150, 150),
    plusSize: PERCENT,
    plusOffsetX: offset(-100, 100),
    plusOffsetY: offset(-100, 100),
  },
  widget: { countFontSize: PERCENT, captionFontSize: PERCENT, textGap: offset(-50, 100), timerSize: PERCENT },
  popup: {
    panelSize: PERCENT,
    heartSize: PERCENT,
    titleFontSize: PERCENT,
    countdownFontSize: PERCENT,
    heartCountFontSize: PERCENT,
    messageFontSize: PERCENT,
    messageGap: offset(-100, 100),
    buttonSize: PERCENT,
  },
};

export type HeartLayout = TuningRecord<typeof HEART_LAYOUT_TABLE>;

interface Pose {
  x?: number;
  y?: number;
  size?: number;
}

/** Position and size of a piece before it was tuned. */
interface Build {
  x: number;
  y: number;
  width: number;
  height: number;
  scaleX: number;
  scaleY: number;
  fontSize: number;
}

/**
 * Held weakly, so a record does not keep a removed piece alive. A rebuilt piece is a new node and
 * gets a record of its own.
 */
const builds = new WeakMap<Container, Build>();

export function layOutHearts(ui: Container, { topBar, widget, popup }: Readonly<HeartLayout>): void {
  const poses: readonly [layout: string, piece: string, pose: Pose][] = [
    ['home-top-panel', 'balance-counters', { x: -topBar.rightMargin, y: topBar.heartY }],
    ['balance', 'currency-energy-icon', { size: topBar.heartSize }],
    ['balance', 'currency-add-icon', { x: topBar.plusOffsetX, y: topBar.plusOffsetY, size: topBar.plusSize }],
    ['balance', 'energy', { x: widget.textGap, size: widget.countFontSize }],
    ['balance', 'timer', { size: widget.timerSize }],
    ['balance', 'time-counter', { size: widget.captionFontSize }],
    ['refill-energy', 'dialog', { size: popup.panelSize }],
    ['refill-energy', 'refill-picture', { size: popup.heartSize }],
    ['refill-energy', 'title', { size: popup.titleFontSize }],
    ['refill-energy', 'time-left', { size: popup.countdownFontSize }],
    ['refill-energy', 'energy-amount', { size: popup.heartCountFontSize }],
    ['refill-energy', 'message', { y: popup.messageGap, size: popup.messageFontSize }],
    ['refill-energy', 'green-button', { size: popup.buttonSize }],
    ['refill-energy', 'blue-button', { size: popup.buttonSize }],
  ];
  for (const [layout, piece, pose] of poses) {
    // Searches at any depth and takes all matches. A layout that is not on screen gives an empty
    // list, so its poses are skipped.
    const shown = ui.getChildrenByLabel(layout, true).flatMap((root) => root.getChildrenByLabel(piece, true));
    for (const node of shown) applyPose(node, pose);
  }
}

/** Scales the piece around its centre. Skips pieces that were never tuned, because the game may be moving them. */
function applyPose(node: Container, { x = 0, y = 0, size = 100 }: Pose): void {
  // A piece with a record goes on even at default values, since that is how a reset brings it back
  // to its built state.
  if (!builds.has(node) && x === 0 && y === 0 && size === 100) return;
  const build = builds.get(node) ?? readBuild(node);
  builds.set(node, build);
  const growth = size / 100;
  if (node instanceof Text) {
    // Text is resized through its font, and its position takes only the offset, without the shift
    // towards the centre used below.
    node.style.fontSize = build.fontSize * growth;
    node.position.set(build.x + x, build.y + y);
    return;
  }
  node.scale.set(build.scaleX * growth, build.scaleY * growth);
  // Half of the growth is taken off the position, which keeps the centre in place for a piece that
  // extends right and down from its origin. With x 10, width 80 and size 150, x becomes 10 - 80 *
  // 0.5 / 2 = -10; the piece then spans -10 to 110, still centred on 50.
  node.x = build.x + x - (build.width * (growth - 1)) / 2;
  node.y = build.y + y - (build.height * (growth - 1)) / 2;
}

function readBuild(node: Container): Build {
  const { x, y, width, height, scale } = node;
  // Only text uses the font size, so other pieces carry an unused 0.
  const fontSize = node instanceof Text ? node.style.fontSize : 0;
  return { x, y, width, height, scaleX: scale.x, scaleY: scale.y, fontSize };
}

function offset(min: number, max: number): TuningField {
  return { default: 0, min, max };
}
