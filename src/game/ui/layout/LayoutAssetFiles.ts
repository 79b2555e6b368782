/*
 * Collects the picture ids of a layout's nodes and puts their textures into the cache under those
 * ids. An export of the shared atlas is handed over as a whole, and an id that its asset list
 * lacks throws. Otherwise each path is resolved against the base path and tried with its variants,
 * and a failure only logs a warning, so the other pictures still load.
 */
import { Assets, Cache, Texture } from 'pixi.js';
import { registerPanelithAssets } from './LayoutAssets.ts';
import type { LayoutExport } from './LayoutExport.ts';
import { withDescendants } from './LayoutTree.ts';

const PICTURE_TYPES: ReadonlySet<string> = new Set(['raster', 'image', 'nineSlice']);
const ATLAS_FOLDER = '/generated-ui';
const ATLAS_SOURCE = /^(\/?generated-ui\/|\.\.\/)?assets\/ui\//;

/**
 * Puts an export's pictures into the renderer's texture cache: those of the shared atlas, or else each from its own
 * file. Returns the path from which each id was loaded.
 */
export async function loadLayoutAssets(layout: LayoutExport, basePath = ''): Promise<ReadonlyMap<string, string>> {
  const pictures = withDescendants(layout.children).filter(({ type }) => PICTURE_TYPES.has(type));
  // The empty array makes `flatMap` drop nodes without an asset id.
  const usedIds = new Set(pictures.flatMap(({ assetId }) => assetId || []));
  const listedIds = new Set(layout.assets.map(({ id }) => id));
  const paths = new Map(layout.assets.map(({ id, src }) => [id, resolveAssetPath(src, basePath)]));

  if (usesGeneratedUiAtlas(layout, basePath)) {
    for (const id of usedIds) {
      if (!listedIds.has(id)) throw new Error(`[UIFactory] Panelith node references missing atlas asset "${id}".`);
    }
    await registerPanelithAssets(layout, `${layout.name} Panelith`);
    return paths;
  }

  // An id that is used but not listed is taken as a path itself.
  for (const id of usedIds) if (!listedIds.has(id)) paths.set(id, resolveAssetPath(id, basePath));
  // Shared by all ids, so a path that several of them try is loaded only once.
  const tried = new Map<string, Texture | null>();
  for (const [id, path] of paths) {
    const found = await loadFirst(assetPathCandidates(path), tried);
    if (found) {
      if (found.path !== path) console.warn(`[UIFactory] Resolved asset "${id}" from fallback path "${found.path}"`);
      // Replacing the value of an existing key does not make the loop visit it again.
      paths.set(id, found.path);
      Cache.set(id, found.texture);
    } else if (listedIds.has(id)) {
      console.warn(`[UIFactory] Failed to load asset path "${path}"`);
    } else {
      console.warn(`[UIFactory] Missing asset in manifest and failed preload: id="${id}" path="${path}"`);
    }
  }
  return paths;
}

function usesGeneratedUiAtlas({ assets }: LayoutExport, basePath: string): boolean {
  const isInAtlasFolder = basePath.replace(/\/+$/, '') === ATLAS_FOLDER;
  // A single asset with an atlas path is enough to send the whole export to the atlas.
  return isInAtlasFolder || assets.some(({ src }) => ATLAS_SOURCE.test(src.replaceAll('\\', '/')));
}

export function resolveAssetPath(path: string, basePath: string): string {
  if (!basePath || isAbsoluteAssetPath(path)) return path;
  // Exactly one slash joins the two: "/ui/" and "./a.png" give "/ui/a.png".
  return `${basePath.replace(/\/$/, '')}/${path.replace(/^\.\//, '')}`;
}

/** Absolute paths begin with a scheme, a slash or the letter of a drive. */
function isAbsoluteAssetPath(path: string): boolean {
  return /^([a-z][a-z0-9+.-]*:\/\/|\/|[a-z]:[\\/])/i.test(path);
}

/** Returns the path, and after it the same path without one of its folders, because exports may name one too many. */
function assetPathCandidates(path: string): string[] {
  // A query or hash is split off first and put back on each variant, so its slashes do not count
  // as folders.
  const [, pathname = path, query = ''] = /^([^?#]*)(.*)$/s.exec(path) ?? [];
  const root = pathname.startsWith('/') ? '/' : '';
  const segments = pathname.split('/').filter(Boolean);
  const candidates = new Set([path]);
  // Drops one folder at a time, the deepest first, but keeps the first two segments and the file
  // name. "/a/b/c/d.png" yields "/a/b/d.png"; a path of three segments has no variants.
  for (let left = segments.length - 2; left >= 2; left--) {
    candidates.add(root + segments.filter((_, index) => index !== left).join('/') + query);
  }
  return [...candidates];
}

async function loadFirst(
  candidates: readonly string[],
  tried: Map<string, Texture | null>,
): Promise<{ path: string; texture: Texture } | null> {
  for (const path of candidates) {
    let texture = tried.get(path);
    // Undefined means not tried yet, while null records a failure that is not repeated.
    if (texture === undefined) {
      const loaded: unknown = await Assets.load(path).catch(() => null);
      // Anything loaded that is not a texture counts as a failure, so the next candidate gets its
      // turn.
      texture = loaded instanceof Texture ? loaded : null;
      tried.set(path, texture);
    }
    if (texture) return { path, texture };
  }
  return null;
}
