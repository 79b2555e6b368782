import type { Container, Sprite } from 'pixi.js';
import type { CullBounds, CullViewport } from './DepthSorter.ts';
import { isInView } from './DepthSorter.ts';

interface StaticCullItem {
  view: Container;
  bounds: Readonly<CullBounds>;
}

/** Hides flat, fixed things of a field while they are out of view. */
export class StaticCuller {
  private readonly items: StaticCullItem[] = [];

  /** Ignores views that are not renderable, so those stay hidden. */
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

/** `overrides` sets the distances outside the view at which the sprite is still drawn. */
export function getSpriteCullBounds(
  { texture, scale, anchor }: Sprite,
  overrides: Readonly<Partial<CullBounds>> = {},
): CullBounds {
  const width = texture.width * Math.abs(scale.x);
  const height = texture.height * Math.abs(scale.y);
  return {
    left: -width * anchor.x,
    right: width * (1 - anchor.x),
    top: -height * anchor.y,
    bottom: height * (1 - anchor.y),
    ...overrides,
  };
}
