/*
 * Holds the measurements, colours and small builders that give the feature dialogs a common look,
 * along with formatters that cut values down to fit the panel. Everything is stateless, and each
 * builder call returns a new display object that belongs to the caller.
 */
import type { Text, TextStyleFontWeight } from 'pixi.js';
import { Container, Graphics } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Point, Size } from '../../core/Geometry.ts';
import { createGameText } from '../../ui/widgets/GameText.ts';

export const FEATURE_PANEL_SIDE_MARGIN = 16;
export const FEATURE_PANEL_TOP_MARGIN = 56;
export const FEATURE_PANEL_WIDTH = DESIGN_WIDTH - 2 * FEATURE_PANEL_SIDE_MARGIN;
/**
 * The panel starts 56 from the top, so the extra 12 leaves 68 free below it.
 */
export const FEATURE_PANEL_HEIGHT = DESIGN_HEIGHT - 2 * FEATURE_PANEL_TOP_MARGIN - 12;
/** Width of rows and wrapped text. */
export const FEATURE_CONTENT_WIDTH = FEATURE_PANEL_WIDTH - 36;

const MAX_RESULT_LETTERS = 84;
const MAX_PAYLOAD_LETTERS = 58;
const MAX_ID_LETTERS = 12;

export interface BoxLook {
  fill: number;
  outline: number;
  outlineWidth?: number;
  radius?: number;
}

export type FeatureTone = 'primary' | 'secondary' | 'danger' | 'quiet';

export const FEATURE_TONES: Readonly<Record<FeatureTone | 'disabled' | 'close', BoxLook>> = {
  primary: { fill: 0x4f8f35, outline: 0xcdf191 },
  secondary: { fill: 0x315b4c, outline: 0x95d2b3 },
  danger: { fill: 0x704038, outline: 0xffc29a },
  quiet: { fill: 0x2c3f2a, outline: 0x718a64 },
  disabled: { fill: 0x34402f, outline: 0x53604c },
  close: { fill: 0x58312a, outline: 0xffd6af, outlineWidth: 1.2 },
};

export interface FeatureTextLook extends Point {
  size: number;
  fill?: number;
  weight?: TextStyleFontWeight;
}

export function createFeatureDialogText(text: string, look: FeatureTextLook): Text {
  const { x, y, size, fill = 0xe7f0dc, weight: fontWeight = '900' } = look;
  const outline = { color: 0x071006, width: 3 };
  // Line height follows the size: 14 gives 17.92, rounded to 18.
  const node = createGameText(text, { size, fill, fontWeight, outline, lineHeight: Math.round(size * 1.28) });
  node.position.set(x, y);
  return node;
}

export function createFeatureBox({ width, height }: Size, look: BoxLook): Container {
  const { fill, outline, outlineWidth = 1, radius = 8 } = look;
  const box = new Graphics().roundRect(0, 0, width, height, radius).fill(fill);
  // The drawing is wrapped in a plain Container because callers add texts to the box as further
  // children, which Pixi discourages on a Graphics.
  return new Container({ children: [box.stroke({ color: outline, width: outlineWidth })] });
}

/** Returns a text as it is, and anything else as JSON. */
export function formatFeatureActionResult(result: unknown): string {
  if (typeof result === 'string') return result;
  // Null and undefined both become 'done', since `JSON.stringify` returns undefined for undefined.
  // Only JSON is shortened; a string has already been returned in full.
  return shortenText(JSON.stringify(result ?? undefined) ?? 'done', MAX_RESULT_LETTERS);
}

export function formatEventBusPayload(payload: unknown): string {
  // Unlike above, a null payload is shown as "null"; only a value without a JSON form, such as
  // undefined, counts as empty.
  return shortenText(JSON.stringify(payload) ?? 'empty payload', MAX_PAYLOAD_LETTERS);
}

function shortenText(text: string, maxLetters: number): string {
  // The dots count towards the limit: 100 letters with a limit of 84 become 81 letters plus three
  // dots.
  return text.length > maxLetters ? `${text.slice(0, maxLetters - 3)}...` : text;
}

/** Keeps the beginning and the end of the id, which are enough to tell attempts apart. */
export function shortenAttemptId(id: string): string {
  // Ids of up to 12 letters stay whole; "abcdefghijklmnop" becomes "abcdef...mnop".
  return id.length > MAX_ID_LETTERS ? `${id.slice(0, 6)}...${id.slice(-4)}` : id;
}
