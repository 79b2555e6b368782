import type { AnimationOf, SkinOf } from '../../world/spine/SpineAssets.ts';
import type { HazardHide } from './FallbackBody.ts';
import type { HazardMotion } from './HazardBehaviour.ts';

export interface HazardLook {
  /** One skin is picked at random; without any, the enemy is drawn by `createFallbackBody`. */
  skins: readonly SkinOf<'enemy'>[];
  hide?: HazardHide;
  /** Side of the square in which the enemy is drawn, around its centre. */
  size: number;
  offsetY?: number;
  animations: Partial<Record<HazardMotion | 'spawn', AnimationOf<'enemy'>>>;
  hop?: { height: number; rate: number };
  shadowAlpha?: number;
}
