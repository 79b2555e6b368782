import {
  isTreeOrBushPlacement,
  isTreePlacement,
  setPlacementBlocksMovement,
} from '../../game/levels/CropPlacements.ts';
import type { CropPlacement } from '../../game/levels/LevelDefinition.ts';
import { isDarkTreeSkin } from '../../game/levels/TreeCrops.ts';
import { DEFAULT_TREE_SKIN } from './EditorCatalogs.ts';

// What is off or standard is stored by leaving the field out.

export function setGardenBedStyle(crop: CropPlacement, isOn: boolean): void {
  if (isOn) crop.gardenBedStyle = true;
  else delete crop.gardenBedStyle;
}

export function getTreeSkinValue(crop: Readonly<CropPlacement>): string {
  return crop.treeSkin ?? DEFAULT_TREE_SKIN;
}

/** Only a Tree has a skin of its own. */
export function setTreeCropSkin(crop: CropPlacement, skin: string): void {
  if (!isTreePlacement(crop) || skin === DEFAULT_TREE_SKIN) delete crop.treeSkin;
  else if (isDarkTreeSkin(skin)) crop.treeSkin = skin;
  else throw new Error(`Unknown tree crop skin "${skin}".`);
}

export function applyCropToolOptions(crop: CropPlacement, skin: string, blocksMovement: boolean): void {
  setTreeCropSkin(crop, skin);
  setPlacementBlocksMovement(crop, blocksMovement);
}

/** After the crop has become another one. */
export function clearTreeOnlyCropFields(crop: CropPlacement): void {
  if (!isTreePlacement(crop)) delete crop.treeSkin;
  if (!isTreeOrBushPlacement(crop)) delete crop.blocksMovementUntilCut;
}
