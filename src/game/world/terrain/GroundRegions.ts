import { FillGradient, Graphics } from 'pixi.js';
import { lerpColor } from '../../core/Colors.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import { hashString32, hashToUnit } from '../../core/Hashing.ts';
import { clamp01, lerp } from '../../core/Numbers.ts';
import type { GroundRegion } from '../../levels/LevelDefinition.ts';

const DEFAULT_CORNER_RADIUS = 16;

/** Soil colour of every bed; a region's own colour only tints it. */
const SOIL = 0x9a6142;
const SOIL_SHARE = 0.55;
const SHADE = 0x3d1f27;
const LIGHT = 0xffcf9a;
/** Regions with at least this alpha are drawn opaque, because earth covers the grass. */
const SOLID_ALPHA = 0.7;

/**
 * The dug earth around the rows, from its shadow on the grass to its floor. Each layer extends `reach` pixels beyond
 * the region, is shifted away from the sun and mixed with `SHADE`. Beds side by side share one tray.
 */
const TRAY_LAYERS = [
  { reach: 12, shift: 1.5, shade: 0.5, alpha: 0.3 },
  { reach: 10.5, shift: 0, shade: 0.22, alpha: 1 },
  { reach: 8.5, shift: 0.75, shade: 0.42, alpha: 1 },
];

/** Maximum width of a raised row; broader regions hold several. */
const ROW_WIDTH = 76;
const ROW_GAP = 7;
/**
 * Shading across a row, from the shaded side to the sunny one. Positive tones are lighter than the soil, negative ones
 * darker.
 */
const ROW_PROFILE = [
  [0, -0.38],
  [0.12, -0.14],
  [0.4, 0],
  [0.74, 0.1],
  [0.88, 0.2],
  [0.95, 0.1],
  [1, -0.34],
] as const;

/** Pixels between two points of a row's edge, and their maximum distance from the straight line. */
const EDGE_STEP = 6;
const EDGE_WANDER = 1.5;

/**
 * Lumps on a row: broad soft patches first, then clods with a lit top. `area` is the number of square pixels per lump.
 */
const PATCHES = { area: 2400, sizes: [7, 13], corners: 11, tones: [-0.07, 0.07] } as const;
const CLODS = { area: 800, sizes: [1.5, 3.6], corners: 7, tones: [-0.3, 0.24] } as const;

const rowFills = new Map<string, FillGradient>();

export function createGroundRegionsVisual(regions: readonly GroundRegion[] = []): Graphics {
  const view = new Graphics({ label: 'ground-regions', eventMode: 'none' });
  for (const { reach, shift, shade, alpha } of TRAY_LAYERS) {
    for (const region of regions) {
      const { x, y, width, height, cornerRadius = DEFAULT_CORNER_RADIUS } = region;
      view
        .roundRect(x - reach - shift, y - reach + shift, width + 2 * reach, height + 2 * reach, cornerRadius + reach)
        .fill({ color: lerpColor(soilOf(region), SHADE, shade), alpha: alpha * opacityOf(region) });
    }
  }
  for (const region of regions) drawRows(view, region);
  return view;
}

function soilOf({ color }: GroundRegion): number {
  return lerpColor(color, SOIL, SOIL_SHARE);
}

function opacityOf({ alpha = 1 }: GroundRegion): number {
  return clamp01(alpha / SOLID_ALPHA);
}

function drawRows(view: Graphics, region: Readonly<GroundRegion>): void {
  const { id, x, y, width, height, cornerRadius = DEFAULT_CORNER_RADIUS } = region;
  const isUpright = height >= width;
  const soil = soilOf(region);
  const alpha = opacityOf(region);
  const breadth = isUpright ? width : height;
  const count = Math.ceil(breadth / ROW_WIDTH);
  const rowBreadth = (breadth + ROW_GAP) / count - ROW_GAP;
  for (let index = 0; index < count; index++) {
    const offset = index * (rowBreadth + ROW_GAP);
    const row = isUpright
      ? { x: x + offset, y, width: rowBreadth, height }
      : { x, y: y + offset, width, height: rowBreadth };
    const seed = hashString32(`${id}:${index}`);
    view.poly(rowOutline(row, cornerRadius, seed)).fill({ fill: rowFill(soil, isUpright), alpha });
    scatterEarth(view, row, { soil, alpha, seed });
  }
}

function rowOutline({ x, y, width, height }: Readonly<Rect>, cornerRadius: number, seed: number): number[] {
  const radius = Math.min(cornerRadius, width / 2, height / 2);
  const [left, right, top, bottom] = [x + radius, x + width - radius, y + radius, y + height - radius];
  // Centres of the corners, clockwise. The outline makes a quarter turn around each, then continues to the next.
  const centers = [right, top, right, bottom, left, bottom, left, top, right, top];
  const phase = hashToUnit(seed, 0) * 2 * Math.PI;
  const points: number[] = [];
  const add = (centerX: number, centerY: number, angle: number) => {
    const along = points.length;
    const reach = radius - EDGE_WANDER * (0.5 + 0.5 * Math.sin(phase + along * 0.55) * Math.cos(along * 0.23));
    points.push(centerX + Math.cos(angle) * reach, centerY + Math.sin(angle) * reach);
  };
  for (let corner = 0; corner < 4; corner++) {
    const [fromX = 0, fromY = 0, toX = 0, toY = 0] = centers.slice(2 * corner);
    const angle = (corner - 1) * (Math.PI / 2);
    const turns = Math.max(2, Math.ceil((radius * Math.PI) / 2 / EDGE_STEP));
    for (let turn = 0; turn < turns; turn++) add(fromX, fromY, angle + (turn / turns) * (Math.PI / 2));
    const steps = Math.ceil((Math.abs(toX - fromX) + Math.abs(toY - fromY)) / EDGE_STEP);
    for (let step = 0; step < steps; step++) {
      add(lerp(fromX, toX, step / steps), lerp(fromY, toY, step / steps), angle + Math.PI / 2);
    }
  }
  return points;
}

function rowFill(soil: number, isUpright: boolean): FillGradient {
  const key = `${soil}:${isUpright}`;
  let fill = rowFills.get(key);
  if (!fill) {
    fill = new FillGradient({
      start: { x: 0, y: isUpright ? 0 : 1 },
      end: { x: isUpright ? 1 : 0, y: 0 },
      colorStops: ROW_PROFILE.map(([offset, tone]) => ({ offset, color: toned(soil, tone) })),
    });
    rowFills.set(key, fill);
  }
  return fill;
}

function toned(soil: number, tone: number): number {
  return lerpColor(soil, tone < 0 ? SHADE : LIGHT, Math.abs(tone));
}

interface Earth {
  soil: number;
  alpha: number;
  seed: number;
}

function scatterEarth(view: Graphics, row: Readonly<Rect>, { soil, alpha, seed }: Readonly<Earth>): void {
  const { x, y, width, height } = row;
  let draw = 1;
  const next = () => hashToUnit(seed, draw++);
  for (const { area, sizes, corners, tones } of [PATCHES, CLODS]) {
    const lumps = Array.from({ length: Math.round((width * height) / area) }, () => {
      const size = lerp(sizes[0], sizes[1], next() ** 2);
      const margin = 3 + size * 1.3;
      return { size, x: x + margin + next() * (width - 2 * margin), y: y + margin + next() * (height - 2 * margin) };
    });
    // Lumps of one tone share a shape: thousands of separate shapes would delay the start of the level.
    for (const lump of lumps) view.poly(lumpOutline(lump, corners, 1));
    view.fill({ color: toned(soil, tones[0]), alpha });
    for (const lump of lumps) view.poly(lumpOutline(lump, corners, 0.74));
    view.fill({ color: toned(soil, tones[1]), alpha });
  }
}

/** Returns the outline of a lump or, with `part` below 1, of its top, which is shifted towards the sun. */
function lumpOutline({ x, y, size }: Readonly<Point & { size: number }>, corners: number, part: number): number[] {
  const shift = (1 - part) * size;
  const points: number[] = [];
  for (let corner = 0; corner < corners; corner++) {
    const angle = (corner / corners) * 2 * Math.PI;
    points.push(x + shift + Math.cos(angle) * size * 1.3 * part, y - shift + Math.sin(angle) * size * part);
  }
  return points;
}
