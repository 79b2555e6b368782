import type { Container } from 'pixi.js';
import { Mesh, MeshGeometry, Texture } from 'pixi.js';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { LevelDefinition } from '../../levels/LevelDefinition.ts';
import type { GroundCoverKind, GroundCoverPiece } from './GroundCoverPlan.ts';
import { planGroundCover } from './GroundCoverPlan.ts';

/** Pictures are stored at twice their size on the field. */
const PICTURE_SCALE = 0.5;

export interface GroundCover {
  plants: Container;
  puddles: Container;
}

let coverPage: Texture | null = null;

export function createGroundCover(level: Readonly<LevelDefinition>): GroundCover {
  const { meadow, roads, puddles } = planGroundCover(level);
  const plants = createGeometry([...fromBehind(meadow), ...fromBehind(roads)]);
  const water = createGeometry(fromBehind(puddles));
  // Batched meshes count as figures, which keep their colours at night. That suits puddles, which reflect the sky.
  plants.batchMode = 'no-batch';
  water.batchMode = 'batch';
  const texture = getCoverPage();
  return {
    plants: new Mesh({ geometry: plants, texture, label: 'ground-cover', eventMode: 'none' }),
    puddles: new Mesh({ geometry: water, texture, label: 'puddles', eventMode: 'none' }),
  };
}

/**
 * Returns the whole page that holds the cover pictures. Cached, because the source keeps a reference to every texture
 * cut from it.
 */
function getCoverPage(): Texture {
  coverPage ??= new Texture({ source: pictureOf('sprig-1').source });
  return coverPage;
}

function pictureOf(kind: GroundCoverKind): Texture {
  return getPicture(`ground/cover/${kind}`);
}

function fromBehind(pieces: readonly GroundCoverPiece[]): GroundCoverPiece[] {
  return [...pieces].sort((a, b) => a.y - b.y);
}

/** Merges thousands of pieces into one geometry that never changes. */
function createGeometry(pieces: readonly GroundCoverPiece[]): MeshGeometry {
  return new MeshGeometry({
    positions: new Float32Array(pieces.flatMap((piece) => cornersOf(piece, pictureOf(piece.kind)))),
    uvs: new Float32Array(pieces.flatMap(({ kind }) => frameOf(pictureOf(kind)))),
    indices: new Uint32Array(pieces.flatMap((_, index) => [0, 1, 2, 0, 2, 3].map((corner) => 4 * index + corner))),
  });
}

/** Returns the corners clockwise, starting at the picture's top left. */
function cornersOf({ x, y, size, isMirrored }: GroundCoverPiece, { width, height }: Texture): number[] {
  const halfWidth = (width / 2) * PICTURE_SCALE * size * (isMirrored ? -1 : 1);
  const halfHeight = (height / 2) * PICTURE_SCALE * size;
  const [left, right, top, bottom] = [x - halfWidth, x + halfWidth, y - halfHeight, y + halfHeight];
  return [left, top, right, top, right, bottom, left, bottom];
}

function frameOf({ uvs: { x0, y0, x1, y1, x2, y2, x3, y3 } }: Texture): number[] {
  return [x0, y0, x1, y1, x2, y2, x3, y3];
}
