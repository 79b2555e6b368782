import { readdirSync, readFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { errorMessage } from '../../src/game/core/ErrorMessages.ts';
import { exportPictureFile } from '../../src/game/engine/pictures/PicturePaths.ts';
import type { LayoutAsset, LayoutExport, LayoutNode } from '../../src/game/ui/layout/LayoutExport.ts';
import { isAtlasImageAsset } from '../../src/game/ui/layout/LayoutRules.ts';
import { nodeKey, withDescendants } from '../../src/game/ui/layout/LayoutTree.ts';
import type { LegacyLayoutExport } from '../../src/game/ui/layout/LegacyLayoutExport.ts';
import { normalizeLayoutExport } from '../../src/game/ui/layout/LegacyLayoutExport.ts';
import { EXPORT_FOLDER, findReplacement } from '../pictures/ExportedPictures.ts';
import type { Insets } from '../pictures/Picture.ts';
import type { LayoutTable, UnnamedLayout } from './Layout.ts';
import { listAssets } from './Layout.ts';
import type { UiPicture } from './UiPicture.ts';
import { findUiPictureByFile, uiPicture } from './UiPicture.ts';

/** Returns all exports in the folder, by the names of their files. */
export function readDesignToolExports(): LayoutTable {
  const files = readdirSync(EXPORT_FOLDER).filter((name) => name.endsWith('.json'));
  return Object.fromEntries(files.map((file) => [parse(file).name, readExport(join(EXPORT_FOLDER, file))]));
}

function readExport(path: string): UnnamedLayout {
  try {
    return designToolExport(JSON.parse(readFileSync(path, 'utf8')));
  } catch (error) {
    throw new Error(`${path}: ${errorMessage(error)}`);
  }
}

/**
 * Takes an export of the design tool, in either of its forms, into the list of layouts. Its pictures are those of the
 * game, or else files in the folder of the exports.
 */
export function designToolExport(file: object): UnnamedLayout {
  const layout = normalizeLayoutExport(file as LayoutExport | LegacyLayoutExport);
  const nodes = withDescendants(layout.children);
  const names = new Map(
    layout.assets.filter(isAtlasImageAsset).map((asset) => [asset.id, findPicture(asset, nodes).name]),
  );
  const ids = nodes.flatMap((node) => (node.id ? nodeKey(node) : []));
  const isUnique = (id: string): boolean => ids.indexOf(id) === ids.lastIndexOf(id);
  const adapt = (node: LayoutNode): LayoutNode => ({
    ...node,
    // The design tool adds a number to each id, by which code would not find the node.
    ...(node.id && isUnique(nodeKey(node)) && { id: nodeKey(node) }),
    ...(node.assetId && { assetId: names.get(node.assetId) ?? node.assetId }),
    ...(node.children && { children: node.children.map(adapt) }),
  });
  const children = layout.children.map(adapt);
  return { ...layout, children, assets: listAssets(children) };
}

function findPicture({ id, src }: LayoutAsset, nodes: readonly LayoutNode[]): UiPicture {
  const path = exportPictureFile(src);
  const known = findUiPictureByFile(path);
  if (known) return known;
  const own = findReplacement(src);
  if (!own) throw new Error(`"${src}" is neither a picture of another layout nor a file in ${EXPORT_FOLDER}.`);
  return uiPicture(path.replace(/^assets\/ui\/|\.png$/gi, ''), own.size, own.draw, findInsets(id, nodes));
}

/** A picture is stretched in the same way wherever it is shown. */
function findInsets(assetId: string, nodes: readonly LayoutNode[]): Insets | undefined {
  const node = nodes.find((candidate) => candidate.type === 'nineSlice' && candidate.assetId === assetId);
  const slice = node?.textureSlice ?? node?.slice;
  return slice && [slice.left, slice.top, slice.right, slice.bottom];
}
