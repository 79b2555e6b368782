import { mkdirSync, writeFileSync } from 'node:fs';
import { basename, dirname } from 'node:path';
import { MaxRectsPacker, Rectangle } from 'maxrects-packer/dist/maxrects-packer.mjs';
import type { Picture } from './Raster.ts';
import { readPixels, writePixels } from './Raster.ts';

/** The parts of a nine-slice that keep their size, in picture pixels. */
export interface Borders {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

export interface AtlasPiece extends Picture {
  /** The frame's name, exactly as the game asks for it. */
  name: string;
  borders?: Borders;
}

export interface AtlasPage {
  /** The description's file; the page lies beside it under the same name, ending ".png". */
  file: string;
  maxWidth: number;
  maxHeight: number;
}

/** Empty pixels round each frame, so that no neighbour bleeds in when the page is scaled. */
const GAP = 2;

/**
 * Packs pictures onto one page and writes it with its JSON-hash description. Frames are neither turned nor trimmed:
 * tile sheets and slices are cut from a frame's own corner.
 */
export async function writeAtlas(
  { file, maxWidth, maxHeight }: AtlasPage,
  pieces: readonly AtlasPiece[],
): Promise<void> {
  const names = new Set<string>();
  for (const { name } of pieces) {
    if (names.has(name)) throw new Error(`Two pictures of ${file} are named "${name}".`);
    names.add(name);
  }

  const packer = new MaxRectsPacker<PlacedPiece>(maxWidth, maxHeight, GAP, { border: GAP, pot: false });
  packer.addArray(pieces.map((piece) => new PlacedPiece(piece)));
  const [bin, ...rest] = packer.bins;
  if (!bin) throw new Error(`${file} has no pictures.`);
  const left = rest.flatMap((overfull) => overfull.rects.map(({ piece }) => piece.name));
  if (left.length > 0)
    throw new Error(`${file}: one page of ${maxWidth} x ${maxHeight} has no room for ${left.join(', ')}.`);

  const page = { width: bin.width, height: bin.height, rgba: Buffer.alloc(bin.width * bin.height * 4) };
  const placed = bin.rects.sort((a, b) => (a.piece.name < b.piece.name ? -1 : 1));
  await Promise.all(
    placed.map(async ({ piece, x, y }) => {
      const { rgba, width, height } = await readPixels(piece.png);
      for (let row = 0; row < height; row++) {
        rgba.copy(page.rgba, ((y + row) * page.width + x) * 4, row * width * 4, (row + 1) * width * 4);
      }
    }),
  );

  const image = `${basename(file, '.json')}.png`;
  const description = {
    frames: Object.fromEntries(placed.map((rect) => [rect.piece.name, frameOf(rect)])),
    meta: { image, format: 'RGBA8888', size: { w: page.width, h: page.height }, scale: '1' },
  };
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(`${dirname(file)}/${image}`, await writePixels(page));
  writeFileSync(file, JSON.stringify(description));
}

class PlacedPiece extends Rectangle {
  constructor(readonly piece: AtlasPiece) {
    super(piece.width, piece.height);
  }
}

function frameOf({ piece: { width: w, height: h, borders }, x, y }: PlacedPiece): object {
  return {
    frame: { x, y, w, h },
    rotated: false,
    trimmed: false,
    spriteSourceSize: { x: 0, y: 0, w, h },
    sourceSize: { w, h },
    ...(borders && { borders }),
  };
}
