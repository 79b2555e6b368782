import { Container } from 'pixi.js';
import type { AwakeningTier } from '../../game/levels/LevelDefinition.ts';
import type { ItemKind, ItemOf } from '../LevelItems.ts';
import { findItem, isOnField, itemLists } from '../LevelItems.ts';
import type { ViewScene } from './ItemViews.ts';
import { createItemView } from './ItemViews.ts';

export interface LayerScene extends ViewScene {
  previewTier: AwakeningTier;
}

/** Shows all things of one kind, in the level's order. Each has its own view, which can be replaced alone. */
export class ItemLayer<Kind extends ItemKind> extends Container {
  private readonly views = new Map<string | undefined, Container>();

  constructor(readonly kind: Kind) {
    // As a render group, a layer keeps its prepared drawing instructions while other layers change.
    super({ label: `editor-${kind}-layer`, isRenderGroup: true });
  }

  redraw(scene: Readonly<LayerScene>): void {
    clearLayer(this);
    this.views.clear();
    for (const item of itemLists(scene.level)[this.kind]) {
      if (isOnField(item, scene.previewTier)) this.show(item, scene, this.children.length);
    }
  }

  /** Redraws one thing without touching the rest of the layer. Does nothing if the preview hides it. */
  redrawItem(id: string | undefined, scene: Readonly<LayerScene>): void {
    const item = findItem(scene.level, this.kind, id);
    if (!item || !isOnField(item, scene.previewTier)) return;
    const old = this.views.get(id);
    if (!old) throw new Error(`Cannot update editor canvas view for ${id} because it was not retained.`);
    const place = this.getChildIndex(old);
    old.destroy({ children: true });
    this.show(item, scene, place);
  }

  private show(item: ItemOf[Kind], scene: Readonly<LayerScene>, place: number): void {
    const view = this.addChildAt(createItemView(this.kind, item, scene), place);
    this.views.set(item.id, view);
  }
}

export function clearLayer(layer: Container): void {
  for (const child of layer.removeChildren()) child.destroy({ children: true });
}
