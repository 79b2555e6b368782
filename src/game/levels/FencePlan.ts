import type { Rect, Size } from '../core/Geometry.ts';
import type { ObstaclePlacement } from './LevelDefinition.ts';

/** Sizes of the fence pictures in their own pixels; they are drawn scaled by `FENCE_SCALE`. */
export const FENCE_ASSET_SIZES = {
  horizontalLeft: { width: 103, height: 116 },
  horizontalMid: { width: 98, height: 116 },
  horizontalRight: { width: 103, height: 116 },
  verticalTop: { width: 28, height: 175 },
  verticalMid: { width: 28, height: 150 },
  verticalBottom: { width: 28, height: 149 },
};
export const FENCE_SCALE = 0.48;

const FENCE_CULL_MARGIN = 12;

/** How a vertical fence joins a horizontal one. */
export const FENCE_CONNECTION = {
  /** A vertical fence that begins at a horizontal one starts this much lower. */
  connectedVerticalTopOffset: 42,
  /** Longest horizontal distance between the fences' ends. */
  endpointTolerance: 48,
  /** Longest vertical distance between the fences' edges. */
  edgeTolerance: 56,
};
/** Distance from the middle of a horizontal fence down to the foot of its posts. */
const POST_FOOT = 26;

export type FencePieceKey = keyof typeof FENCE_ASSET_SIZES;
export type FencePieceSizes = Readonly<Record<FencePieceKey, Readonly<Size>>>;

/** One picture of a fence, relative to the centre of the fence's rectangle; its size is already scaled. */
export interface FencePiece extends Rect {
  assetKey: FencePieceKey;
  anchorX: number;
  anchorY: number;
}

export interface FenceBounds {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** A fence as it is drawn, piece by piece. */
export interface FencePlan {
  orientation: 'horizontal' | 'vertical';
  length: number;
  pieces: FencePiece[];
  /** Top of the rail that connects this fence to the horizontal fence above it; null without one. */
  railTop: number | null;
  visualWidth: number;
  visualHeight: number;
  localBounds: FenceBounds;
  cullBounds: FenceBounds;
}

/** How a vertical fence joins horizontal ones: it is shifted sideways to their end, and its top is lowered. */
interface FenceConnection {
  offsetX: number;
  topOffset: number;
  /** World y of the foot of the fence posts above; null without a fence above. */
  upperFoot: number | null;
}
const UNCONNECTED: Readonly<FenceConnection> = { offsetX: 0, topOffset: 0, upperFoot: null };

/** `id` keeps a fence of the level from joining itself. */
type FenceRect = Readonly<Rect & { id?: string }>;

/** Plans the pictures that draw a fence obstacle. With the level's obstacles, fences are joined at their ends. */
export function planFenceObstacle(
  fence: FenceRect,
  sizes: FencePieceSizes = FENCE_ASSET_SIZES,
  obstacles: readonly ObstaclePlacement[] = [],
): FencePlan {
  const isVertical = fence.height > fence.width;
  const connection = isVertical ? findFenceConnection(fence, sizes, obstacles) : UNCONNECTED;
  const pieces = isVertical
    ? planVerticalFence(fence.height, sizes, connection)
    : planHorizontalFence(fence.width, sizes);
  const bounds = fencePiecesBounds(pieces);
  return {
    orientation: isVertical ? 'vertical' : 'horizontal',
    length: isVertical ? fence.height : fence.width,
    pieces,
    railTop: connection.upperFoot === null ? null : connection.upperFoot - fence.y - fence.height / 2,
    visualWidth: bounds.right - bounds.left,
    visualHeight: bounds.bottom - bounds.top,
    localBounds: bounds,
    cullBounds: {
      left: bounds.left - FENCE_CULL_MARGIN,
      right: bounds.right + FENCE_CULL_MARGIN,
      top: bounds.top - FENCE_CULL_MARGIN,
      bottom: bounds.bottom + FENCE_CULL_MARGIN,
    },
  };
}

/** Uses at least both end pieces, and as many middle pieces as the length needs. */
export function planHorizontalFence(length: number, sizes: FencePieceSizes): FencePiece[] {
  const midWidth = sizes.horizontalMid.width * FENCE_SCALE;
  if (midWidth <= 0) throw new Error('Fence obstacle horizontal middle asset must have a positive rendered width.');
  const midCount = Math.max(0, Math.ceil(length / midWidth) - 2);
  const pieces = scaledPieces(['horizontalLeft', 'horizontalMid', 'horizontalRight'], midCount, sizes);
  let x = -pieces.reduce((sum, { width }) => sum + width, 0) / 2;
  return pieces.map((piece) => {
    const placed = { ...piece, x, y: 0, anchorX: 0, anchorY: 0.5 };
    x += piece.width;
    return placed;
  });
}

export function planVerticalFence(length: number, sizes: FencePieceSizes, connection: FenceConnection): FencePiece[] {
  const { offsetX, topOffset } = connection;
  const midHeight = sizes.verticalMid.height * FENCE_SCALE;
  if (midHeight <= 0) throw new Error('Fence obstacle middle asset must have a positive rendered size.');
  const rest = length - topOffset - (sizes.verticalTop.height + sizes.verticalBottom.height) * FENCE_SCALE;
  const midCount = rest <= 0 ? 0 : Math.max(1, Math.round(rest / midHeight));
  const pieces = scaledPieces(['verticalTop', 'verticalMid', 'verticalBottom'], midCount, sizes);
  let y = (topOffset - pieces.reduce((sum, { height }) => sum + height, 0)) / 2;
  return pieces.map((piece) => {
    const placed = { ...piece, x: offsetX, y, anchorX: 0.5, anchorY: 0 };
    y += piece.height;
    return placed;
  });
}

/** Joins a vertical fence to the nearest end of the horizontal fences at its top or bottom. */
export function findFenceConnection(
  fence: FenceRect,
  sizes: FencePieceSizes,
  obstacles: readonly ObstaclePlacement[],
): FenceConnection {
  const centerX = fence.x + fence.width / 2;
  let offsetX = 0;
  let nearest = Infinity;
  let upperFoot: number | null = null;
  for (const other of obstacles) {
    if (other.kind !== 'fence' || other.height > other.width || other.id === fence.id) continue;
    const touchesTop = isNearEdge(fence.y, other);
    if (!touchesTop && !isNearEdge(fence.y + fence.height, other)) continue;
    for (const endX of horizontalFenceEndpoints(other, sizes)) {
      const distance = Math.abs(endX - centerX);
      if (distance > FENCE_CONNECTION.endpointTolerance) continue;
      if (touchesTop) upperFoot = other.y + other.height / 2 + POST_FOOT;
      if (distance >= nearest) continue;
      nearest = distance;
      offsetX = endX - centerX;
    }
  }
  // A fence that is too short to start lower is drawn unconnected.
  const topOffset = upperFoot === null ? 0 : FENCE_CONNECTION.connectedVerticalTopOffset;
  return fence.height > topOffset ? { offsetX, topOffset, upperFoot } : UNCONNECTED;
}

function isNearEdge(y: number, fence: Readonly<Rect>): boolean {
  return Math.min(Math.abs(y - fence.y), Math.abs(y - fence.y - fence.height)) <= FENCE_CONNECTION.edgeTolerance;
}

/** Returns the world x of the centres of a horizontal fence's first and last piece. */
export function horizontalFenceEndpoints(fence: Readonly<Rect>, sizes: FencePieceSizes): [number, number] {
  const { left, right } = fencePiecesBounds(planHorizontalFence(fence.width, sizes));
  const centerX = fence.x + fence.width / 2;
  return [
    centerX + left + (sizes.horizontalLeft.width * FENCE_SCALE) / 2,
    centerX + right - (sizes.horizontalRight.width * FENCE_SCALE) / 2,
  ];
}

export function fencePiecesBounds(pieces: readonly FencePiece[]): FenceBounds {
  const bounds = { left: Infinity, right: -Infinity, top: Infinity, bottom: -Infinity };
  for (const { x, y, width, height, anchorX, anchorY } of pieces) {
    const left = x - width * anchorX;
    const top = y - height * anchorY;
    bounds.left = Math.min(bounds.left, left);
    bounds.right = Math.max(bounds.right, left + width);
    bounds.top = Math.min(bounds.top, top);
    bounds.bottom = Math.max(bounds.bottom, top + height);
  }
  return bounds;
}

/** Returns both end pieces with the middle pieces between them, in the size in which they are drawn. */
function scaledPieces(
  [first, middle, last]: readonly [FencePieceKey, FencePieceKey, FencePieceKey],
  middleCount: number,
  sizes: FencePieceSizes,
): Pick<FencePiece, 'assetKey' | 'width' | 'height'>[] {
  const keys = [first, ...Array<FencePieceKey>(middleCount).fill(middle), last];
  return keys.map((assetKey) => ({
    assetKey,
    width: sizes[assetKey].width * FENCE_SCALE,
    height: sizes[assetKey].height * FENCE_SCALE,
  }));
}
