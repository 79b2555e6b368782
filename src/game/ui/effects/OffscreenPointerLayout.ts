import { DESIGN_WIDTH, GAMEPLAY_VIEW_HEIGHT } from '../../core/GameConstants.ts';
import { clamp } from '../../core/Numbers.ts';

/** A target this far inside the view needs no pointer. */
const OFFSCREEN_POINTER_MARGIN = 34;
/** How much farther in the badge stays, from the view's edges and from the HUD. */
const OFFSCREEN_POINTER_INSET = 64;
/** From the middle of the badge. */
const OFFSCREEN_POINTER_ARROW_DISTANCE = 42;
const HUD_GAP = 10;
const PIXELS_PER_METER = 50;

/** Where things are in the world, how the camera shows it, and what of the HUD lies over it. */
export interface OffscreenPointerInput {
  targetX: number;
  targetY: number;
  playerX: number;
  playerY: number;
  cameraZoom: number;
  cameraX: number;
  cameraY: number;
  tasksY: number;
  taskCardHeight: number;
  pauseY: number;
  pauseHeight: number;
  hasGoalHud: boolean;
}

export interface OffscreenPointerLayout {
  visible: boolean;
  x: number;
  y: number;
  /** Of the arrow, from the badge. */
  graphicX: number;
  graphicY: number;
  rotation: number;
  distanceMeters: number;
}

/** The numbers of the input; `hasGoalHud` is the only other field. */
const INPUT_NUMBERS = [
  'targetX',
  'targetY',
  'playerX',
  'playerY',
  'cameraZoom',
  'cameraX',
  'cameraY',
  'tasksY',
  'taskCardHeight',
  'pauseY',
  'pauseHeight',
] as const satisfies (keyof OffscreenPointerInput)[];

/** Puts the badge where the target would be, pulled into the free part of the view; the arrow points the worker's way. */
export function layoutOffscreenPointer(
  input: Readonly<OffscreenPointerInput>,
  out: OffscreenPointerLayout,
): OffscreenPointerLayout {
  validateOffscreenPointerInput(input);
  const { targetX, targetY, playerX, playerY, cameraZoom } = input;
  const screenX = targetX * cameraZoom + input.cameraX;
  const screenY = targetY * cameraZoom + input.cameraY;
  out.visible = !isInside(screenX, DESIGN_WIDTH) || !isInside(screenY, GAMEPLAY_VIEW_HEIGHT);
  if (!out.visible) return out;

  const border = OFFSCREEN_POINTER_MARGIN + OFFSCREEN_POINTER_INSET;
  const goalsBottom = input.hasGoalHud ? input.tasksY + input.taskCardHeight + HUD_GAP : 0;
  const hudBottom = Math.max(goalsBottom, input.pauseY + input.pauseHeight + HUD_GAP);
  const top = hudBottom + OFFSCREEN_POINTER_INSET;
  const angle = Math.atan2(targetY - playerY, targetX - playerX);
  const distance = Math.hypot(targetX - playerX, targetY - playerY);
  out.x = clamp(screenX, border, DESIGN_WIDTH - border);
  out.y = Math.max(top, Math.min(screenY, GAMEPLAY_VIEW_HEIGHT - border));
  out.graphicX = Math.cos(angle) * OFFSCREEN_POINTER_ARROW_DISTANCE;
  out.graphicY = Math.sin(angle) * OFFSCREEN_POINTER_ARROW_DISTANCE;
  out.rotation = angle + Math.PI / 2;
  out.distanceMeters = Math.max(1, Math.round(distance / PIXELS_PER_METER));
  return out;
}

function isInside(position: number, size: number): boolean {
  return position >= OFFSCREEN_POINTER_MARGIN && position <= size - OFFSCREEN_POINTER_MARGIN;
}

function validateOffscreenPointerInput(input: Readonly<OffscreenPointerInput>): void {
  for (const field of INPUT_NUMBERS) {
    if (!Number.isFinite(input[field])) throw new Error(`Run offscreen pointer ${field} must be finite.`);
  }
}
