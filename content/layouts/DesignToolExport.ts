import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { errorMessage } from '../../src/game/core/ErrorMessages.ts';
import { exportPictureFile } from '../../src/game/engine/pictures/PicturePaths.ts';
import type { LayoutAsset, LayoutExport, LayoutNode } from '../../src/game/ui/layout/LayoutExport.ts';
import { isAtlasImageAsset } from '../../src/game/ui/layout/LayoutRules.ts';
import { withDescendants } from '../../src/game/ui/layout/LayoutTree.ts';
import type { LegacyLayoutExport } from '../../src/game/ui/layout/LegacyLayoutExport.ts';
import { normalizeLayoutExport } from '../../src/game/ui/layout/LegacyLayoutExport.ts';
import { embed } from '../art/Raster.ts';
import type { Insets } from '../pictures/Picture.ts';
import type { LayoutTable, UnnamedLayout } from './Layout.ts';
import { listAssets } from './Layout.ts';
import type { UiPicture } from './UiPicture.ts';
import { findUiPictureByFile, redrawUiPicture, uiPicture } from './UiPicture.ts';

/** Folder of the design tool's exports and their pictures. */
const FOLDER = 'content/layouts/exports';

/** Returns all exports in the folder, by the names of their files. */
export function readDesignToolExports(): LayoutTable {
  const files = readdirSync(FOLDER).filter((name) => name.endsWith('.json'));
  return Object.fromEntries(files.map((file) => [parse(file).name, designToolExport(readJson(join(FOLDER, file)))]));
}

function readJson(path: string): object {
  try {
    return JSON.parse(readFileSync(path, 'utf8'));
  } catch (error) {
    throw new Error(`${path} is not valid JSON: ${errorMessage(error)}`);
  }
}

/**
 * Takes an export of the design tool, in either of its forms, into the list of layouts. Its pictures are files in the
 * folder of the exports, which replace the game's pictures at the same paths, or else those of the game.
 */
export function designToolExport(file: object): UnnamedLayout {
  const layout = normalizeLayoutExport(file as LayoutExport | LegacyLayoutExport);
  const nodes = withDescendants(layout.children);
  const names = new Map(
    layout.assets.filter(isAtlasImageAsset).map((asset) => [asset.id, findPicture(layout.name, asset, nodes).name]),
  );
  const withOurPictures = (node: LayoutNode): LayoutNode => ({
    ...node,
    ...(node.assetId && { assetId: names.get(node.assetId) ?? node.assetId }),
    ...(node.children && { children: node.children.map(withOurPictures) }),
  });
  const children = layout.children.map(withOurPictures);
  return { ...layout, children, assets: listAssets(children) };
}

function findPicture(layoutName: string, { id, src }: LayoutAsset, nodes: readonly LayoutNode[]): UiPicture {
  const path = exportPictureFile(src);
  const file = join(FOLDER, path);
  const known = findUiPictureByFile(path);
  if (!existsSync(file)) {
    if (known) return known;
    throw new Error(`Layout "${layoutName}": "${src}" is neither a picture of another layout nor a file in ${FOLDER}.`);
  }
  const png = readFileSync(file);
  const [width, height] = readPngSize(file, png);
  const picture = embed(png, { x: 0, y: 0, w: width, h: height });
  const draw = (w: number, h: number): string => `<g transform="scale(${w / width} ${h / height})">${picture}</g>`;
  if (known) return redrawUiPicture(known, draw);
  return uiPicture(path.replace(/^assets\/ui\/|\.png$/gi, ''), [width, height], draw, findInsets(id, nodes));
}

/** A picture is stretched in the same way wherever it is shown. */
function findInsets(assetId: string, nodes: readonly LayoutNode[]): Insets | undefined {
  const node = nodes.find((candidate) => candidate.type === 'nineSlice' && candidate.assetId === assetId);
  const slice = node?.textureSlice ?? node?.slice;
  return slice && [slice.left, slice.top, slice.right, slice.bottom];
}

function readPngSize(file: string, png: Buffer): readonly [width: number, height: number] {
  if (png.toString('latin1', 1, 4) !== 'PNG') throw new Error(`${file} is not a PNG file.`);
  // The size stands at a fixed place.
  return [png.readUInt32BE(16), png.readUInt32BE(20)];
}
