import type { Point, Rect } from '../core/Geometry.ts';

export const WINDMILL_DEFAULT_POSITION: Readonly<Point> = { x: 520, y: 732 };

/** Layout and timing of the windmill, for its default position. The zones move with the windmill. */
export const WINDMILL_LEVEL_LAYOUT = {
  wheatDropZone: { x: 344, y: 714, width: 94, height: 86 },
  flourZone: { x: 604, y: 712, width: 101, height: 91 },
  /** Offsets are relative to the windmill's position. */
  windmill: {
    ...WINDMILL_DEFAULT_POSITION,
    inputOffset: { x: -50, y: 3 },
    outputOffset: { x: 55, y: 8 },
    /** Blocks the worker's way; the offset leads to its centre. */
    baseBlocker: { offsetX: 0, offsetY: 20, width: 102, height: 57 },
    productionProgress: { offsetX: 0, offsetY: 8, radius: 12, trackWidth: 4, fillWidth: 4 },
  },
  unload: { staggerMs: 60, flyMsMin: 250, flyMsMax: 450 },
  windmillProcessing: { wheatPerFlour: 5, processIntervalMs: 500 },
  flourOutput: { flyMsMin: 300, flyMsMax: 500 },
  flourCollect: { staggerMs: 60, flyMsMin: 220, flyMsMax: 380 },
} as const;

export function windmillBaseBlocker(windmill: Readonly<Point>): Rect {
  const { offsetX, offsetY, width, height } = WINDMILL_LEVEL_LAYOUT.windmill.baseBlocker;
  return { x: windmill.x + offsetX - width / 2, y: windmill.y + offsetY - height / 2, width, height };
}

/** Returns the y by which the windmill is depth-sorted: the lower edge of its base. */
export function windmillDepthY(windmill: Readonly<Point>): number {
  const base = windmillBaseBlocker(windmill);
  return base.y + base.height;
}

/** A place in the pile of flour sacks, relative to the pile's position. */
export interface FlourStackSlot {
  layer: number;
  row: number;
  column: number;
  localX: number;
  localY: number;
  zIndex: number;
}

const STACK_SIDE = 4;
const SLOTS_PER_LAYER = STACK_SIDE * STACK_SIDE;

/** Each layer has four rows of four sacks; every other row is shifted slightly. */
export function flourStackSlot(index: number): FlourStackSlot {
  if (!Number.isInteger(index) || index < 0) {
    throw new Error(`Flour stack slot index must be a non-negative integer. Received: ${index}`);
  }
  const layer = Math.floor(index / SLOTS_PER_LAYER);
  const row = Math.floor((index % SLOTS_PER_LAYER) / STACK_SIDE);
  const column = index % STACK_SIDE;
  const shift = row % 2 === 0 ? -2.5 : 2.5;
  return {
    layer,
    row,
    column,
    localX: (column - 1.5) * 18 + shift,
    localY: -27 + row * 13 - layer * 11,
    zIndex: 100 + layer * 100 + row * STACK_SIDE + column,
  };
}
