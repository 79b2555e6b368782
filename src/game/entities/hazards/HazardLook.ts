import type { AnimationOf, SkinOf } from '../../world/spine/SpineAssets.ts';
import type { HazardMotion } from './HazardBehaviour.ts';
import type { HazardHide } from './HazardDrawing.ts';

/** What a kind of enemy looks like, and what it plays. */
export interface HazardLook {
  /** One of them at random; without any it is drawn by hand. */
  skins: readonly SkinOf<'enemy'>[];
  /** Light, base and shade of the hide that is drawn by hand. */
  hide?: HazardHide;
  /** Side of the square in which it is drawn, around its middle. */
  size: number;
  offsetY?: number;
  animations: Partial<Record<HazardMotion | 'spawn', AnimationOf<'enemy'>>>;
  hop?: { height: number; rate: number };
  shadowAlpha?: number;
}
