import { DESIGN_WIDTH, GAMEPLAY_VIEW_HEIGHT } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import { clamp } from '../../core/Numbers.ts';
import { keepClearOfHud } from './ClearOfHud.ts';

/** A target at least this far inside the view needs no pointer. */
const OFFSCREEN_POINTER_MARGIN = 34;
/** Distance of the badge from the HUD. From the edges of the view, it keeps the margin as well. */
const OFFSCREEN_POINTER_INSET = 64;
const BADGE_REACH = { side: OFFSCREEN_POINTER_INSET, up: OFFSCREEN_POINTER_INSET, down: OFFSCREEN_POINTER_INSET };
/** Distance from the middle of the badge to the arrow. */
const OFFSCREEN_POINTER_ARROW_DISTANCE = 42;
const PIXELS_PER_METER = 50;

/** The positions of target and player are in world pixels. */
export interface OffscreenPointerInput {
  targetX: number;
  targetY: number;
  playerX: number;
  playerY: number;
  cameraZoom: number;
  cameraX: number;
  cameraY: number;
  /** Areas of the view that the HUD covers, ordered from top to bottom. */
  covered: readonly Readonly<Rect>[];
  /** Whether to point to the target even while it is in view. */
  pointsIntoView?: boolean;
}

export interface OffscreenPointerLayout {
  visible: boolean;
  isTargetInView: boolean;
  x: number;
  y: number;
  /** Position of the arrow relative to the badge. */
  graphicX: number;
  graphicY: number;
  rotation: number;
  distanceMeters: number;
}

const INPUT_NUMBERS = [
  'targetX',
  'targetY',
  'playerX',
  'playerY',
  'cameraZoom',
  'cameraX',
  'cameraY',
] as const satisfies (keyof OffscreenPointerInput)[];

/** Places the badge in the free part of the view, near the target. The arrow points from the player to the target. */
export function layoutOffscreenPointer(
  input: Readonly<OffscreenPointerInput>,
  out: OffscreenPointerLayout,
): OffscreenPointerLayout {
  validateOffscreenPointerInput(input);
  const { targetX, targetY, playerX, playerY, cameraZoom } = input;
  const screenX = targetX * cameraZoom + input.cameraX;
  const screenY = targetY * cameraZoom + input.cameraY;
  out.isTargetInView = isInside(screenX, DESIGN_WIDTH) && isInside(screenY, GAMEPLAY_VIEW_HEIGHT);
  out.visible = !out.isTargetInView || input.pointsIntoView === true;
  if (!out.visible) return out;

  const border = OFFSCREEN_POINTER_MARGIN + OFFSCREEN_POINTER_INSET;
  const angle = Math.atan2(targetY - playerY, targetX - playerX);
  const distance = Math.hypot(targetX - playerX, targetY - playerY);
  out.x = clamp(screenX, border, DESIGN_WIDTH - border);
  out.y = clamp(screenY, border, GAMEPLAY_VIEW_HEIGHT - border);
  keepClearOfHud(out, BADGE_REACH, input.covered);
  out.graphicX = Math.cos(angle) * OFFSCREEN_POINTER_ARROW_DISTANCE;
  out.graphicY = Math.sin(angle) * OFFSCREEN_POINTER_ARROW_DISTANCE;
  out.rotation = angle + Math.PI / 2;
  out.distanceMeters = Math.max(1, Math.round(distance / PIXELS_PER_METER));
  return out;
}

function isInside(position: number, size: number): boolean {
  return position >= OFFSCREEN_POINTER_MARGIN && position <= size - OFFSCREEN_POINTER_MARGIN;
}

export function validateOffscreenPointerInput(input: Readonly<OffscreenPointerInput>): void {
  for (const field of INPUT_NUMBERS) {
    if (!Number.isFinite(input[field])) throw new Error(`Run offscreen pointer ${field} must be finite.`);
  }
}
