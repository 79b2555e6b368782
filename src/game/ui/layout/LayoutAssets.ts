import { Cache } from 'pixi.js';
import { loadGeneratedUiFrames, REBUILD_UI_ATLAS_HINT } from '../../engine/pictures/GeneratedUiAtlas.ts';
import { generatedUiFrameName } from '../../engine/pictures/PicturePaths.ts';
import type { LayoutExport } from './LayoutExport.ts';
import { isAtlasImageAsset } from './LayoutRules.ts';
import { withDescendants } from './LayoutTree.ts';

/** Puts the export's pictures into the renderer's texture cache under their ids. `label` names the export in errors. */
export async function registerPanelithAssets({ assets }: LayoutExport, label = 'Panelith'): Promise<void> {
  const frames = await loadGeneratedUiFrames();
  for (const { id, src } of assets.filter(isAtlasImageAsset)) {
    const frame = generatedUiFrameName(src);
    const texture = frames.find(frame);
    if (!texture) {
      throw new Error(
        `${label} asset "${id}" is missing from generated UI atlas frame "${frame}". ${REBUILD_UI_ATLAS_HINT}`,
      );
    }
    // Without this, the renderer warns of a picture that has changed.
    if (Cache.has(id)) Cache.remove(id);
    Cache.set(id, texture);
  }
}

/**
 * Returns a copy of the export whose picture ids begin with the scope. Otherwise equal ids of two exports would mean the
 * same entry of the renderer's texture cache.
 */
export function scopePanelithLayout(layout: LayoutExport, scope: string): LayoutExport {
  const copy = structuredClone(layout);
  for (const asset of copy.assets) asset.id = `${scope}:${asset.id}`;
  for (const node of withDescendants(copy.children)) if (node.assetId) node.assetId = `${scope}:${node.assetId}`;
  return copy;
}
