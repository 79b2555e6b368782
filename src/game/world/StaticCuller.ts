import type { Container, Sprite } from 'pixi.js';
import type { CullBounds, CullViewport } from './DepthSorter.ts';
import { isInView } from './DepthSorter.ts';

interface StaticCullItem {
  view: Container;
  bounds: Readonly<CullBounds>;
}

/** Hides the flat and fixed things of a field while the camera does not see them. */
export class StaticCuller {
  private readonly items: StaticCullItem[] = [];

  /** A view that is not renderable now stays hidden for good. */
  add(view: Container, bounds: Readonly<CullBounds>): void {
    if (view.renderable) this.items.push({ view, bounds });
  }

  update(viewport: Readonly<CullViewport>): void {
    for (let i = 0; i < this.items.length; i++) {
      const item = this.items[i];
      if (!item) continue;
      const isSeen = isInView(item.view, item.bounds, viewport);
      if (item.view.renderable !== isSeen) item.view.renderable = isSeen;
    }
  }
}

/** The box of a sprite's picture around its position, however the sprite is mirrored. */
export function getSpriteCullBounds({ texture, scale, anchor }: Sprite): CullBounds {
  const width = texture.width * Math.abs(scale.x);
  const height = texture.height * Math.abs(scale.y);
  return {
    left: -width * anchor.x,
    right: width * (1 - anchor.x),
    top: -height * anchor.y,
    bottom: height * (1 - anchor.y),
  };
}
