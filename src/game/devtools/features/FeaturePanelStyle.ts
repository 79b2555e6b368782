import type { Text } from 'pixi.js';
import { Container, Graphics } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Point, Size } from '../../core/Geometry.ts';
import { createGameText } from '../../ui/widgets/GameText.ts';

export const FEATURE_PANEL_LEFT = 16;
export const FEATURE_PANEL_TOP = 56;
export const FEATURE_PANEL_WIDTH = DESIGN_WIDTH - 2 * FEATURE_PANEL_LEFT;
export const FEATURE_PANEL_HEIGHT = DESIGN_HEIGHT - 2 * FEATURE_PANEL_TOP - 12;
/** Width of rows and wrapped text. */
export const FEATURE_CONTENT_WIDTH = FEATURE_PANEL_WIDTH - 36;

const MAX_PAYLOAD_LETTERS = 58;
const MAX_ID_LETTERS = 12;

export interface BoxLook {
  fill: number;
  outline: number;
  outlineWidth?: number;
  radius?: number;
}

export type FeatureTone = 'primary' | 'secondary' | 'danger';

export const FEATURE_TONES: Readonly<Record<FeatureTone | 'disabled' | 'close', BoxLook>> = {
  primary: { fill: 0x4f8f35, outline: 0xcdf191 },
  secondary: { fill: 0x315b4c, outline: 0x95d2b3 },
  danger: { fill: 0x704038, outline: 0xffc29a },
  disabled: { fill: 0x34402f, outline: 0x53604c },
  close: { fill: 0x58312a, outline: 0xffd6af, outlineWidth: 1.2 },
};

export interface FeatureTextLook extends Point {
  size: number;
  fill?: number;
}

export function createFeatureDialogText(text: string, { x, y, size, fill = 0xe7f0dc }: FeatureTextLook): Text {
  const outline = { color: 0x071006, width: 3 };
  const node = createGameText(text, { size, fill, outline, lineHeight: Math.round(size * 1.28) });
  node.position.set(x, y);
  return node;
}

export function createFeatureBox({ width, height }: Size, look: BoxLook): Container {
  const { fill, outline, outlineWidth = 1, radius = 8 } = look;
  const box = new Graphics().roundRect(0, 0, width, height, radius).fill(fill);
  return new Container({ children: [box.stroke({ color: outline, width: outlineWidth })] });
}

export function formatEventBusPayload(payload: unknown): string {
  const text = JSON.stringify(payload) ?? 'empty payload';
  return text.length > MAX_PAYLOAD_LETTERS ? `${text.slice(0, MAX_PAYLOAD_LETTERS - 3)}...` : text;
}

/** Keeps the beginning and the end of the id, which are enough to tell attempts apart. */
export function shortenAttemptId(id: string): string {
  return id.length > MAX_ID_LETTERS ? `${id.slice(0, 6)}...${id.slice(-4)}` : id;
}
