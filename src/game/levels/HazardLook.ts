import type { Size } from '../core/Geometry.ts';
import type { SkinOf } from '../world/spine/SpineAssets.ts';

/** Colours of an enemy that `createFallbackBody` draws. */
export type HazardHide = readonly [light: string, base: string, shade: string];

export interface HazardLook {
  /**
   * Skins from `content/skeletons/enemies/`, of which one is picked at random. Without any, the enemy is drawn by
   * `createFallbackBody`.
   */
  skins: readonly SkinOf<'enemy'>[];
  /** Another name that the skin may have in a skeleton. */
  skinAlias?: string;
  hide?: HazardHide;
  /** The enemy is drawn as large as fits into this box, in its middle. */
  box: Readonly<Size>;
  offsetY?: number;
  /** Names of the animations that no other enemy has, in place of those found by words. */
  ownAnimations?: { readonly attack: string; readonly spawn: string };
  /** Whether the enemy bites when it touches the worker. */
  hasBite?: boolean;
  hop?: { height: number; rate: number };
  shadowAlpha?: number;
}
