import type { EnemyAnimation, EnemySkin } from '../../world/spine/SpineFactories.ts';
import type { HazardMotion } from './HazardBehaviour.ts';
import type { HazardHide } from './HazardDrawing.ts';

/** What a kind of enemy looks like, and what it plays. */
export interface HazardLook {
  /** One of them at random; without any it is drawn by hand. */
  skins: readonly EnemySkin[];
  /** Light, base and shade of the hide that is drawn by hand. */
  hide?: HazardHide;
  /** Side of the square in which it is drawn, around its middle. */
  size: number;
  offsetY?: number;
  animations: Partial<Record<HazardMotion | 'spawn', EnemyAnimation>>;
  hop?: { height: number; rate: number };
  shadowAlpha?: number;
}
