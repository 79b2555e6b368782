import { Cache } from 'pixi.js';
import { loadGeneratedUiFrames, REBUILD_UI_ATLAS_HINT } from '../../engine/GeneratedUiAtlas.ts';
import { generatedUiFrameName } from '../../engine/PicturePaths.ts';
import type { LayoutExport, LayoutNode } from './LayoutExport.ts';
import { isAtlasImageAsset } from './LayoutRules.ts';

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
  const scoped = (id: string): string => `${scope}:${id}`;
  const scopeNode = (node: LayoutNode): LayoutNode => ({
    ...node,
    ...(node.assetId && { assetId: scoped(node.assetId) }),
    ...(node.children && { children: node.children.map(scopeNode) }),
  });
  const copy = structuredClone(layout);
  return {
    ...copy,
    children: copy.children.map(scopeNode),
    assets: copy.assets.map((asset) => ({ ...asset, id: scoped(asset.id) })),
  };
}
