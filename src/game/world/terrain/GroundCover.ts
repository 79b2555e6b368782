import type { Container } from 'pixi.js';
import { Mesh, MeshGeometry, Texture } from 'pixi.js';
import { getPicture } from '../../engine/Pictures.ts';
import type { LevelDefinition } from '../../levels/LevelDefinition.ts';
import type { GroundCoverKind, GroundCoverPiece } from './GroundCoverPlan.ts';
import { planGroundCover } from './GroundCoverPlan.ts';

/** Pictures are drawn twice as large as they lie on the field. */
const PICTURE_SCALE = 0.5;

/** Small things all over the ground, and the puddles that stand among them when it rains. */
export interface GroundCover {
  plants: Container;
  puddles: Container;
}

let coverPage: Texture | null = null;

export function createGroundCover(level: Readonly<LevelDefinition>): GroundCover {
  const { meadow, roads, puddles } = planGroundCover(level);
  const plants = createGeometry([...fromBehind(meadow), ...fromBehind(roads)]);
  const water = createGeometry(fromBehind(puddles));
  // Puddles mirror the sky and keep its colours at night: they are drawn in a batch, as figures are.
  plants.batchMode = 'no-batch';
  water.batchMode = 'batch';
  const texture = getCoverPage();
  return {
    plants: new Mesh({ geometry: plants, texture, label: 'ground-cover', eventMode: 'none' }),
    puddles: new Mesh({ geometry: water, texture, label: 'puddles', eventMode: 'none' }),
  };
}

/** The whole page on which all the pictures lie. It remembers whatever is cut out of it, so that is done but once. */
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

/** Thousands of pieces on one page are one shape, which never changes. */
function createGeometry(pieces: readonly GroundCoverPiece[]): MeshGeometry {
  return new MeshGeometry({
    positions: new Float32Array(pieces.flatMap((piece) => cornersOf(piece, pictureOf(piece.kind)))),
    uvs: new Float32Array(pieces.flatMap(({ kind }) => frameOf(pictureOf(kind)))),
    indices: new Uint32Array(pieces.flatMap((_, index) => [0, 1, 2, 0, 2, 3].map((corner) => 4 * index + corner))),
  });
}

/** Clockwise from the upper left of the picture. */
function cornersOf({ x, y, size, isMirrored }: GroundCoverPiece, { width, height }: Texture): number[] {
  const halfWidth = (width / 2) * PICTURE_SCALE * size * (isMirrored ? -1 : 1);
  const halfHeight = (height / 2) * PICTURE_SCALE * size;
  const [left, right, top, bottom] = [x - halfWidth, x + halfWidth, y - halfHeight, y + halfHeight];
  return [left, top, right, top, right, bottom, left, bottom];
}

/** The same corners on the page. */
function frameOf({ uvs: { x0, y0, x1, y1, x2, y2, x3, y3 } }: Texture): number[] {
  return [x0, y0, x1, y1, x2, y2, x3, y3];
}
