import type { CropType } from './CropCatalog.ts';
import type { GardenBedMode } from './GardenBeds.ts';
import type { AwakeningTier, CropPlacement, CropStyle } from './LevelDefinition.ts';

/** Garden-bed crops are drawn slightly above their position. */
export const GARDEN_BED_CROP_OFFSET_Y = -4;

export function isTreePlacement(placement: Readonly<CropPlacement>): boolean {
  return placement.cropType === 'Tree';
}

export function isTreeOrBushPlacement(placement: Readonly<CropPlacement>): boolean {
  return placement.cropType === 'Tree' || placement.cropType === 'Bush';
}

export function placementBlocksMovement(placement: Readonly<CropPlacement>): boolean {
  return isTreeOrBushPlacement(placement) && placement.blocksMovementUntilCut === true;
}

/** Stores false by leaving the field out. */
export function setPlacementBlocksMovement(placement: CropPlacement, blocks: boolean): void {
  if (blocks && isTreeOrBushPlacement(placement)) placement.blocksMovementUntilCut = true;
  else delete placement.blocksMovementUntilCut;
}

export function gardenBedCropStyle(mode: Readonly<GardenBedMode>): CropStyle {
  return {
    poolCount: mode.poolCount,
    cropScale: mode.cropScale,
    cropVisualOffsetY: GARDEN_BED_CROP_OFFSET_Y,
    harvestSpeedMultiplier: mode.harvestSpeedMultiplier,
    progressColor: mode.progressColor,
  };
}

export function copyCropStyle(style: Readonly<CropStyle> | undefined): CropStyle | undefined {
  return style && { ...style };
}

/** Returns the crop's own style. In a garden-bed crop the bed's style overrides it, even if the mode is off. */
export function resolvePlacementCropStyle(
  placement: Readonly<CropPlacement>,
  mode: Readonly<GardenBedMode>,
): CropStyle | undefined {
  if (placement.gardenBedStyle !== true) return copyCropStyle(placement.cropStyle);
  return { ...placement.cropStyle, ...gardenBedCropStyle(mode) };
}

export interface CropGridOptions {
  cropType: CropType;
  startX: number;
  startY: number;
  rows: number;
  cropsPerRow: number;
  rowSpacingX: number;
  cropSpacingY: number;
  idPrefix?: string;
  awakeningTier?: AwakeningTier;
  cropStyle?: CropStyle;
}

/** Creates crops in garden-bed rows. Each row is vertical, and the next one is to its right. */
export function gridCropPlacements(options: CropGridOptions): CropPlacement[] {
  const { cropType, startX, startY, rows, cropsPerRow, rowSpacingX, cropSpacingY, cropStyle } = options;
  const { idPrefix = 'grid-crop', awakeningTier = 0 } = options;
  return Array.from({ length: rows * cropsPerRow }, (_, index) => ({
    id: `${idPrefix}-${index + 1}`,
    cropType,
    x: startX + Math.floor(index / cropsPerRow) * rowSpacingX,
    y: startY + (index % cropsPerRow) * cropSpacingY,
    awakeningTier,
    ...(cropStyle && { cropStyle: { ...cropStyle } }),
  }));
}
