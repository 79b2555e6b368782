import {
  isTreeOrBushPlacement,
  isTreePlacement,
  setPlacementBlocksMovement,
} from '../../game/levels/CropPlacements.ts';
import type { CropPlacement } from '../../game/levels/LevelDefinition.ts';
import { isDarkTreeSkin } from '../../game/levels/TreeCrops.ts';
import { DEFAULT_TREE_SKIN } from './EditorCatalogs.ts';

// Default values are stored by leaving the field out.

export function isGardenBedStyle(crop: Readonly<CropPlacement>): boolean {
  return crop.gardenBedStyle === true;
}

export function setGardenBedStyle(crop: CropPlacement, isOn: boolean): void {
  if (isOn) crop.gardenBedStyle = true;
  else delete crop.gardenBedStyle;
}

export function getTreeSkinValue(crop: Readonly<CropPlacement>): string {
  return crop.treeSkin ?? DEFAULT_TREE_SKIN;
}

/** Only trees have a skin; for other crops the field is removed. */
export function setTreeCropSkin(crop: CropPlacement, skin: string): void {
  if (!isTreePlacement(crop) || skin === DEFAULT_TREE_SKIN) delete crop.treeSkin;
  else if (isDarkTreeSkin(skin)) crop.treeSkin = skin;
  else throw new Error(`Unknown tree crop skin "${skin}".`);
}

export function applyCropToolOptions(crop: CropPlacement, skin: string, blocksMovement: boolean): void {
  setTreeCropSkin(crop, skin);
  setPlacementBlocksMovement(crop, blocksMovement);
}

/** Call this after the crop's type has changed. */
export function clearTreeOnlyCropFields(crop: CropPlacement): void {
  if (!isTreePlacement(crop)) delete crop.treeSkin;
  if (!isTreeOrBushPlacement(crop)) delete crop.blocksMovementUntilCut;
}
