import type { CropDefinition } from '../../levels/CropCatalog.ts';
import type { CropStyle } from '../../levels/LevelDefinition.ts';
import type { DarkTreeSkin } from '../../levels/TreeCrops.ts';

/** One crop of a run, as it is planted. */
export interface CropSpawn {
  id: string;
  x: number;
  y: number;
  crop: Readonly<CropDefinition>;
  style?: Readonly<CropStyle>;
  treeSkin?: DarkTreeSkin;
  /** Trees before a crop that the player looks for are drawn no larger. */
  largestSize?: number;
}
