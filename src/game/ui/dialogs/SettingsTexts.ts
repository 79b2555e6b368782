import type { Text } from 'pixi.js';
import { createGameText } from '../widgets/GameText.ts';

/** Placed by the middle of its left edge, unless told otherwise. */
export function createSettingsDialogText(text: string, size: number, fill: number, anchorX = 0): Text {
  return createGameText(text, { size, fill, anchor: { x: anchorX, y: 0.5 } });
}

/** Long ids keep their two ends. */
export function abbreviateIdentifier(id: string): string {
  return id.length > 24 ? `${id.slice(0, 12)}...${id.slice(-8)}` : id;
}
