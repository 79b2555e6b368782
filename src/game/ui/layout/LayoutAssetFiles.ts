import { Assets, Cache, Texture } from 'pixi.js';
import { registerPanelithAssets } from './GeneratedUiAtlas.ts';
import type { LayoutExport, LayoutNode } from './LayoutExport.ts';

const PICTURE_TYPES: ReadonlySet<string> = new Set(['raster', 'image', 'nineSlice']);
const ATLAS_SOURCE = /^(\/?generated-ui\/|(\.\.\/)?)assets\/ui\//;

/**
 * Loads an export's pictures into the renderer's texture cache: from the shared atlas when they are packed there, else
 * each from its own file. Gives the path that each id came from.
 */
export async function loadLayoutAssets(layout: LayoutExport, basePath = ''): Promise<Map<string, string>> {
  const usedIds = collectPictureIds(layout.children);
  const listedIds = new Set(layout.assets.map(({ id }) => id));
  const paths = new Map(layout.assets.map(({ id, src }) => [id, resolveAssetPath(src, basePath)]));

  if (isPackedInAtlas(layout, basePath)) {
    const unlisted = usedIds.find((id) => !listedIds.has(id));
    if (unlisted) throw new Error(`[UIFactory] Panelith node references missing atlas asset "${unlisted}".`);
    await registerPanelithAssets(layout, `${layout.name} Panelith`);
    return paths;
  }

  for (const id of usedIds) if (!listedIds.has(id)) paths.set(id, resolveAssetPath(id, basePath));
  const tried = new Map<string, Texture | null>();
  for (const [id, path] of paths) {
    const found = await loadFirst(assetPathCandidates(path), tried);
    if (!found) {
      console.warn(
        listedIds.has(id)
          ? `[UIFactory] Failed to load asset path "${path}"`
          : `[UIFactory] Missing asset in manifest and failed preload: id="${id}" path="${path}"`,
      );
      continue;
    }
    if (found.path !== path) console.warn(`[UIFactory] Resolved asset "${id}" from fallback path "${found.path}"`);
    paths.set(id, found.path);
    Cache.set(id, found.texture);
  }
  return paths;
}

function resolveAssetPath(path: string, basePath = ''): string {
  return basePath && !isAbsoluteAssetPath(path) ? `${basePath.replace(/\/$/, '')}/${path.replace(/^\.\//, '')}` : path;
}

function isAbsoluteAssetPath(path: string): boolean {
  return /^([a-z][a-z0-9+.-]*:\/\/|\/|[a-z]:[\\/])/i.test(path);
}

/** Exports may name folders that the server does not have: each candidate leaves one of them out, deepest first. */
function assetPathCandidates(path: string): string[] {
  const [, pathname = path, suffix = ''] = /^([^?#]*)(.*)$/s.exec(path) ?? [];
  const root = pathname.startsWith('/') ? '/' : '';
  const segments = pathname.split('/').filter(Boolean);
  const candidates = new Set([path]);
  for (let skipped = segments.length - 2; skipped >= 2; skipped--) {
    candidates.add(root + segments.toSpliced(skipped, 1).join('/') + suffix);
  }
  return [...candidates];
}

async function loadFirst(
  candidates: readonly string[],
  tried: Map<string, Texture | null>,
): Promise<{ path: string; texture: Texture } | null> {
  for (const path of candidates) {
    let texture = tried.get(path);
    if (texture === undefined) {
      texture = await Assets.load<Texture>(path).catch(() => null);
      tried.set(path, texture);
    }
    if (texture instanceof Texture) return { path, texture };
  }
  return null;
}

function isPackedInAtlas({ assets }: LayoutExport, basePath: string): boolean {
  const isGeneratedBase = basePath.replace(/\/+$/, '') === '/generated-ui';
  return isGeneratedBase || assets.some(({ src }) => ATLAS_SOURCE.test(src.replaceAll('\\', '/')));
}

function collectPictureIds(nodes: readonly LayoutNode[] = []): string[] {
  return nodes.flatMap(({ type, assetId, children }) => [
    ...(assetId && PICTURE_TYPES.has(type) ? [assetId] : []),
    ...collectPictureIds(children),
  ]);
}
