import type { FederatedPointerEvent } from 'pixi.js';
import { Container, Rectangle } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import { UI_ROOT_LABEL } from '../../engine/rendering/RenderPipeline.ts';
import type { LayoutScreen } from '../layout/Layouts.ts';
import { createLayout, LAYOUT_SCALE } from '../layout/Layouts.ts';
import { closeOnBack } from '../widgets/CloseButton.ts';
import { DialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';
import { createGameText } from '../widgets/GameText.ts';

// In layout units.
const OFFER_TOOLTIP_PADDING_X = 32;
const OFFER_TOOLTIP_PADDING_TOP = 26;
const OFFER_TOOLTIP_PADDING_BOTTOM = 28;
const OFFER_TOOLTIP_WRAP_WIDTH = 420;
const OFFER_TOOLTIP_FONT_SIZE = 46;
const OFFER_TOOLTIP_MAX_WIDTH = 520;
/** A narrower bubble would have no room for its notch. */
const LEAST_WIDTH = 133;
/** Keeps the notch away from the bubble's round corners. */
const OFFER_TOOLTIP_NOTCH_EDGE_MARGIN = 12;
/** Height by which the notch overlaps the bubble's rim. */
const NOTCH_OVERLAP = 10;

// In design pixels.
const OFFER_TOOLTIP_SCREEN_MARGIN = 8;
const OFFER_TOOLTIP_TARGET_GAP = 4;

const OFFER_TOOLTIP_Z_INDEX = 50_000;

export interface OfferItemTooltipBubble {
  /** In design pixels; `bubble` inside it has the units of the layout. */
  readonly root: Container;
  readonly bubble: LayoutScreen<'tooltip'>;
  readonly panelWidth: number;
  readonly panelHeight: number;
}

/** Opens the bubble of each target. */
const openers = new WeakMap<Container, () => void>();
/** There is at most one open bubble in the game. */
let openTooltip: { target: Container; hide: () => void } | null = null;

/** Shows the name of an offer's item in a bubble when the player taps the item. */
export function attachOfferItemTooltip(
  target: Container,
  text: string,
  { hitArea = target.getLocalBounds() }: { hitArea?: Readonly<Rect> } = {},
): void {
  const words = text.trim();
  if (!words) throw new Error('Offer item tooltip text must not be empty.');
  const { x, y, width, height } = hitArea;
  if (!(width > 0 && height > 0)) throw new Error(`Offer item tooltip target "${nameOf(target)}" has no hit bounds.`);
  target.eventMode = 'static';
  target.cursor = 'pointer';
  target.hitArea = new Rectangle(x, y, width, height);
  const open = () => show(target, words);
  openers.set(target, open);
  target.on('pointertap', open);
  target.once('destroyed', () => {
    if (openTooltip?.target === target) openTooltip.hide();
  });
}

function show(target: Container, text: string): void {
  openTooltip?.hide();
  const uiRoot = findUiRootContainer(target);
  const tooltip = createOfferItemTooltip(text);
  const { root } = tooltip;
  const panelBounds = placeOfferItemTooltip(tooltip, target, uiRoot);
  const popIn = new DialogOpenAnimation({
    panel: root,
    panelBounds,
    startScale: 0.72,
    peakScale: 1.08,
    durationMs: 250,
  });
  const hide = () => {
    openTooltip = null;
    popIn.stop();
    catcher.destroy();
    root.destroy({ children: true });
  };
  const catcher = createTooltipOutsideCatcher((event) => {
    hide();
    const next = findTooltipTarget(event);
    if (next && next !== target) openers.get(next)?.();
  });
  catcher.on('wheel', hide);
  closeOnBack(catcher, hide);
  uiRoot.addChild(catcher, root);
  openTooltip = { target, hide };
  popIn.play();
}

/** Returns the item under a touch, if it has a tooltip of its own. */
function findTooltipTarget({ manager, global }: FederatedPointerEvent): Container | null {
  let touched: Container | null = manager.hitTest(global.x, global.y);
  while (touched && !openers.has(touched)) touched = touched.parent;
  return touched;
}

export function createOfferItemTooltip(text: string): OfferItemTooltipBubble {
  const bubble = createLayout('tooltip');
  const words = createGameText(text, {
    size: OFFER_TOOLTIP_FONT_SIZE,
    outline: { color: 0x21150d, width: 8 },
    align: 'center',
    wordWrap: true,
    wordWrapWidth: OFFER_TOOLTIP_WRAP_WIDTH,
    anchor: 0.5,
  });
  const textWidth = words.width + 2 * OFFER_TOOLTIP_PADDING_X;
  const panelWidth = Math.ceil(clamp(textWidth, LEAST_WIDTH, OFFER_TOOLTIP_MAX_WIDTH));
  const panelHeight = Math.ceil(words.height + OFFER_TOOLTIP_PADDING_TOP + OFFER_TOOLTIP_PADDING_BOTTOM);
  bubble.get('tooltip-bg').setSize(panelWidth, panelHeight);
  words.position.set(panelWidth / 2, panelHeight / 2 - 2);
  bubble.addChild(words);
  bubble.scale.set(LAYOUT_SCALE);
  // A tap on the bubble changes nothing.
  const root = new Container({ label: 'offer-item-tooltip', zIndex: OFFER_TOOLTIP_Z_INDEX, eventMode: 'static' });
  root.addChild(bubble);
  return { root, bubble, panelWidth, panelHeight };
}

/** Places the bubble above its target, or below if there is no room. Returns the area of the bubble and its notch. */
export function placeOfferItemTooltip(tooltip: OfferItemTooltipBubble, target: Container, uiRoot: Container): Rect {
  const { root, bubble, panelWidth, panelHeight } = tooltip;
  const { x: left, y: top, width: targetWidth, height: targetHeight } = boundsInContainer(target, uiRoot);
  if (!(targetWidth > 0 && targetHeight > 0)) {
    throw new Error(`Offer item tooltip target "${nameOf(target)}" has no display bounds.`);
  }
  const width = panelWidth * LAYOUT_SCALE;
  const notchHeight = (Math.abs(bubble.get('tooltip-notch').height) - NOTCH_OVERLAP) * LAYOUT_SCALE;
  const height = panelHeight * LAYOUT_SCALE + notchHeight;
  const middle = left + targetWidth / 2;
  const bottom = top + targetHeight;
  const reach = OFFER_TOOLTIP_TARGET_GAP + height;
  const fitsAbove = top - reach >= OFFER_TOOLTIP_SCREEN_MARGIN;
  const isAbove = fitsAbove || bottom + reach > DESIGN_HEIGHT - OFFER_TOOLTIP_SCREEN_MARGIN;
  const farthest = DESIGN_WIDTH - OFFER_TOOLTIP_SCREEN_MARGIN - width;
  root.x = clamp(middle - width / 2, OFFER_TOOLTIP_SCREEN_MARGIN, farthest);
  root.y = isAbove
    ? Math.max(OFFER_TOOLTIP_SCREEN_MARGIN, top - reach)
    : bottom + OFFER_TOOLTIP_TARGET_GAP + notchHeight;

  placeTooltipNotch(tooltip, middle - root.x, isAbove ? 'above' : 'below');
  const area = new Rectangle(0, isAbove ? 0 : -notchHeight, width, height);
  root.hitArea = area;
  return area;
}

/**
 * Makes the notch point at the target. `anchorX` is the middle of the target in design pixels from the bubble's left edge,
 * and `side` is where the bubble lies.
 */
function placeTooltipNotch(
  { bubble, panelWidth, panelHeight }: OfferItemTooltipBubble,
  anchorX: number,
  side: 'above' | 'below',
): void {
  const notch = bubble.get('tooltip-notch');
  const margin = OFFER_TOOLTIP_NOTCH_EDGE_MARGIN + notch.width / 2;
  notch.x = clamp(anchorX / LAYOUT_SCALE, margin, panelWidth - margin) - notch.width / 2;
  notch.scale.y = (side === 'above' ? 1 : -1) * Math.abs(notch.scale.y);
  notch.y = side === 'above' ? panelHeight - NOTCH_OVERLAP : NOTCH_OVERLAP;
}

/** Covers the screen below the bubble, so that the tap that closes it presses nothing else. */
export function createTooltipOutsideCatcher(onClose: (event: FederatedPointerEvent) => void): Container {
  const catcher = new Container({
    label: 'offer-item-tooltip-outside-catcher',
    zIndex: OFFER_TOOLTIP_Z_INDEX - 1,
    eventMode: 'static',
    hitArea: new Rectangle(0, 0, DESIGN_WIDTH, DESIGN_HEIGHT),
  });
  return catcher.on('pointertap', onClose);
}

/** Returns the parent of all screens and dialogs, above which the bubble is drawn. */
export function findUiRootContainer(node: Container): Container {
  let root: Container | null = node;
  while (root && root.label !== UI_ROOT_LABEL) root = root.parent;
  if (!root) throw new Error(`Offer item tooltip target "${nameOf(node)}" is not under ${UI_ROOT_LABEL}.`);
  return root;
}

function boundsInContainer(node: Container, container: Container): Rect {
  const bounds = node.getBounds();
  const { x, y } = container.toLocal({ x: bounds.left, y: bounds.top });
  const corner = container.toLocal({ x: bounds.right, y: bounds.bottom });
  return { x, y, width: corner.x - x, height: corner.y - y };
}

function nameOf({ label }: Container): string {
  return label || '(unlabeled)';
}
