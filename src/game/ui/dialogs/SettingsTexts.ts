import type { Text } from 'pixi.js';
import { createGameText } from '../widgets/GameText.ts';

/** By default, the text's position is the middle of its left edge. */
export function createSettingsDialogText(text: string, size: number, fill: number, anchorX = 0): Text {
  return createGameText(text, { size, fill, anchor: { x: anchorX, y: 0.5 } });
}

export function abbreviateIdentifier(id: string): string {
  return id.length > 24 ? `${id.slice(0, 12)}...${id.slice(-8)}` : id;
}

/** Keeps undefined, for an id that is still being loaded. A missing or blank id gives null. */
export function normalizeUserId(id: string | null | undefined): string | null | undefined {
  return id === undefined ? undefined : id?.trim() || null;
}
