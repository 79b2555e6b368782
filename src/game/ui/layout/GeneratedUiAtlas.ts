import type { Spritesheet, Texture } from 'pixi.js';
import { Assets, Cache } from 'pixi.js';
import { loadOnce } from '../../core/LoadOnce.ts';
import type { LayoutAsset, LayoutExport, LayoutNode } from './LayoutExport.ts';

const GENERATED_UI_ATLAS_ALIAS = 'burrowlark-panelith-ui-atlas';
const GENERATED_UI_ATLAS_URL = '/generated-ui/assets/ui/atlas.json';

const REBUILD_HINT = 'Run "npm run content" to rebuild the UI atlas.';

/** The one sheet of all pictures that layout exports show. One failure is final until the page reloads. */
export const loadGeneratedUiAtlas = loadOnce(
  () => {
    Assets.add({ alias: GENERATED_UI_ATLAS_ALIAS, src: GENERATED_UI_ATLAS_URL });
    return Assets.load<Spritesheet>(GENERATED_UI_ATLAS_ALIAS);
  },
  { keepFailure: true },
);

export async function getGeneratedUiTexture(path: string): Promise<Texture> {
  const { textures } = await loadGeneratedUiAtlas();
  const frame = generatedUiFrameKey(path);
  const texture = textures[frame];
  if (!texture)
    throw new Error(`Generated UI atlas texture missing for "${path}" as frame "${frame}". ${REBUILD_HINT}`);
  return texture;
}

/** Frames are named by their path below "/generated-ui/". */
export function generatedUiFrameKey(path: string): string {
  return path
    .trim()
    .replaceAll('\\', '/')
    .replace(/^(\/?generated-ui\/|\/)/, '');
}

/**
 * A copy of the export whose picture ids begin with the scope, so that equal ids of two exports never meet in the
 * renderer's texture cache.
 */
export function scopePanelithLayout(layout: LayoutExport, scope: string): LayoutExport {
  const scoped = structuredClone(layout);
  for (const asset of scoped.assets) asset.id = `${scope}:${asset.id}`;
  const scopeNodes = (nodes: readonly LayoutNode[] = []) => {
    for (const node of nodes) {
      if (node.assetId) node.assetId = `${scope}:${node.assetId}`;
      scopeNodes(node.children);
    }
  };
  scopeNodes(scoped.children);
  return scoped;
}

/** Puts the export's pictures into the renderer's texture cache under their ids. The label names it in errors. */
export async function registerPanelithAssets(layout: LayoutExport, label = 'Panelith'): Promise<void> {
  const { textures } = await loadGeneratedUiAtlas();
  for (const asset of layout.assets.filter(isAtlasImageAsset)) {
    const frame = generatedUiFrameKey(asset.src);
    const texture = textures[frame];
    if (!texture) {
      throw new Error(
        `${label} asset "${asset.id}" is missing from generated UI atlas frame "${frame}". ${REBUILD_HINT}`,
      );
    }
    Cache.set(asset.id, texture);
  }
}

function isAtlasImageAsset({ type, mimeType, src }: LayoutAsset): boolean {
  if (type) return type === 'image' || type === 'atlas';
  return mimeType === 'image/png' && /\.png$/i.test(src);
}
