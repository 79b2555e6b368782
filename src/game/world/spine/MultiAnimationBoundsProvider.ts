import type { Spine, SpineBoundsProvider } from '@esotericsoftware/spine-pixi-v8';
import { SkinsAndAnimationBoundsProvider } from '@esotericsoftware/spine-pixi-v8';
import type { Rect } from '../../core/Geometry.ts';
import type { AnimationOf, SkinOf, SpineFamily } from './SpineAssets.ts';

/** Computes the bounds of a skeleton over several animations, plus a padding. */
export class MultiAnimationBoundsProvider<Family extends SpineFamily> implements SpineBoundsProvider {
  constructor(
    private readonly animations: readonly AnimationOf<Family>[],
    private readonly skins: readonly SkinOf<Family>[] = [],
    private readonly padding = 0,
  ) {}

  calculateBounds(spine: Spine): Rect {
    const boxes = this.animations.map((animation) => {
      if (!spine.skeleton.data.findAnimation(animation)) {
        throw new Error(`Worker Spine asset is missing required bounds animation "${animation}".`);
      }
      return new SkinsAndAnimationBoundsProvider(animation, [...this.skins]).calculateBounds(spine);
    });
    const left = Math.min(...boxes.map(({ x }) => x)) - this.padding;
    const top = Math.min(...boxes.map(({ y }) => y)) - this.padding;
    const right = Math.max(...boxes.map(({ x, width }) => x + width)) + this.padding;
    const bottom = Math.max(...boxes.map(({ y, height }) => y + height)) + this.padding;
    return { x: left, y: top, width: right - left, height: bottom - top };
  }
}
