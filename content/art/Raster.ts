import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join, resolve } from 'node:path';
import { replaceFile } from '../../scripts/ReplaceFile.ts';
import { definitionsFor, num, reuse } from './Svg.ts';

const require = createRequire(import.meta.url);
const packageFolder = (name: string): string => dirname(require.resolve(`${name}/package.json`));

const CACHE = resolve('.cache/art');
const FONT_PACKAGE = packageFolder('@expo-google-fonts/lilita-one');
const FONT_FOLDER = join(FONT_PACKAGE, '400Regular');
export const GAME_FONT = {
  file: join(FONT_FOLDER, 'LilitaOne_400Regular.ttf'),
  licence: join(FONT_PACKAGE, 'LICENSE_FONT'),
} as const;
const EMOJI_FOLDER = join(packageFolder('@lobehub/fluent-emoji-3d'), 'assets');
/** Extra border that is drawn and then cropped: filters ignore everything outside the image. */
const MARGIN = 40;

mkdirSync(CACHE, { recursive: true });
useGameFont();
const { default: sharp } = await import('sharp');

/** Fontconfig reads its settings when sharp loads, so the game's font must be named before that. */
function useGameFont(): void {
  const config = join(CACHE, 'fonts.conf');
  writeFileSync(
    config,
    `<?xml version="1.0"?><!DOCTYPE fontconfig SYSTEM "fonts.dtd"><fontconfig><dir>${FONT_FOLDER}</dir><cachedir>${join(CACHE, 'fonts')}</cachedir></fontconfig>`,
  );
  process.env.FONTCONFIG_FILE = config;
}

/** A rectangle, such as the part of a drawing that is rendered. */
export interface Frame {
  x: number;
  y: number;
  w: number;
  h: number;
}

/**
 * Renders the frame of an SVG drawing as a PNG with straight alpha; `scale` is in pixels per unit. Filters are slow, so
 * results are cached on disk by a hash of the SVG.
 */
export async function rasterise(svg: string, frame: Frame, scale = 1): Promise<Buffer> {
  const width = Math.round(frame.w * scale);
  const height = Math.round(frame.h * scale);
  const margin = Math.round(MARGIN * scale);
  const view = [
    frame.x - margin / scale,
    frame.y - margin / scale,
    frame.w + (2 * margin) / scale,
    frame.h + (2 * margin) / scale,
  ];
  const text = `<svg xmlns="http://www.w3.org/2000/svg" width="${width + 2 * margin}" height="${height + 2 * margin}" viewBox="${view.map(num).join(' ')}" preserveAspectRatio="none"><defs>${definitionsFor(svg)}</defs>${svg}</svg>`;
  const file = join(CACHE, `${createHash('sha1').update(text).digest('hex')}.png`);
  if (!existsSync(file)) {
    const png = await sharp(Buffer.from(text), { unlimited: true, limitInputPixels: false })
      .extract({ left: margin, top: margin, width, height })
      .png({ compressionLevel: 9 })
      .toBuffer();
    replaceFile(file, png);
  }
  return readFileSync(file);
}

/** Decoded pixels: red, green, blue and straight alpha, one byte each. */
export interface Pixels {
  rgba: Buffer;
  width: number;
  height: number;
}

export async function readPixels(png: Buffer): Promise<Pixels> {
  const { data, info } = await sharp(png).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  return { rgba: data, width: info.width, height: info.height };
}

/** Returns the bounds of the pixels with at least `faintest` alpha; `right` and `bottom` are exclusive, 0 if empty. */
export function findFilledPart(
  { rgba, width, height }: Pixels,
  faintest: number,
): Record<'left' | 'top' | 'right' | 'bottom', number> {
  let [left, top, right, bottom] = [width, height, 0, 0];
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      if ((rgba[(y * width + x) * 4 + 3] ?? 0) < faintest) continue;
      left = Math.min(left, x);
      right = Math.max(right, x + 1);
      top = Math.min(top, y);
      bottom = Math.max(bottom, y + 1);
    }
  }
  return { left, top, right, bottom };
}

/** Encodes a PNG with a dithered palette of 256 colours, for the few pictures that cannot be WebP. */
export const writePng = ({ rgba, width, height }: Pixels): Promise<Buffer> =>
  sharp(rgba, { raw: { width, height, channels: 4 } })
    .png({ palette: true, quality: 100, effort: 10, dither: 1 })
    .toBuffer();

/** Nearly lossless, for pictures that are tiled or stretched. All others use the lossy `PAINTED`. */
const EXACT = { nearLossless: true, quality: 60, effort: 6 } as const;
const PAINTED = { quality: 85, alphaQuality: 76, smartSubsample: true, exact: true, effort: 6 } as const;
/** Distance in pixels by which edge colours spread into the transparent area. */
const COLOUR_RUN = 4;

export const writeWebp = (pixels: Pixels, { isExact = false } = {}): Promise<Buffer> =>
  sharp(isExact ? pixels.rgba : runColoursOut(pixels), {
    raw: { width: pixels.width, height: pixels.height, channels: 4 },
  })
    .webp(isExact ? EXACT : PAINTED)
    .toBuffer();

/**
 * Spreads the edge colours of a drawing into the transparent pixels around it. Lossy compression mixes neighbouring
 * pixels, which would darken the edge.
 */
function runColoursOut({ rgba, width, height }: Pixels): Buffer {
  const run = Buffer.from(rgba);
  const isColoured = new Uint8Array(width * height);
  let edge: number[] = [];
  for (let pixel = 0; pixel < isColoured.length; pixel++) {
    if (rgba[pixel * 4 + 3] === 0) continue;
    isColoured[pixel] = 1;
    edge.push(pixel);
  }
  for (let step = 0; step < COLOUR_RUN; step++) {
    const next: number[] = [];
    for (const from of edge) {
      for (const to of [from - 1, from + 1, from - width, from + width]) {
        if (isColoured[to] !== 0) continue;
        isColoured[to] = 1;
        run.copyWithin(to * 4, from * 4, from * 4 + 3);
        next.push(to);
      }
    }
    edge = next;
  }
  return run;
}

/** Returns SVG that shows a finished picture in the given frame. */
export const embed = (png: Buffer, { x, y, w, h }: Frame): string =>
  reuse(
    `<image x="${num(x)}" y="${num(y)}" width="${num(w)}" height="${num(h)}" href="data:image/png;base64,${png.toString('base64')}"/>`,
  );

/** Renders a costly drawing once, so that it can be placed many times; its origin stays the same. */
export async function bake(svg: string, frame: Frame, scale = 2): Promise<string> {
  const png = await rasterise(svg, frame, scale);
  return embed(png, frame);
}

/** Returns a 3D emoji by its code point ("1f955"), `size` units wide and centred on the origin. */
export async function emoji(code: string, size = 100): Promise<string> {
  const file = [code, `${code}-fe0f`]
    .map((name) => join(EMOJI_FOLDER, `${name}.webp`))
    .find((name) => existsSync(name));
  if (!file) throw new Error(`The emoji set has no picture "${code}".`);
  const png = await sharp(file).resize(256, 256).png().toBuffer();
  return `<g transform="scale(${num(size / 256)}) translate(-128 -128)">${embed(png, { x: 0, y: 0, w: 256, h: 256 })}</g>`;
}
