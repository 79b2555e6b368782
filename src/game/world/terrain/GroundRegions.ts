import { Graphics } from 'pixi.js';
import { lerpColor } from '../../core/Colors.ts';
import type { GroundRegion } from '../../levels/LevelDefinition.ts';

const DEFAULT_CORNER_RADIUS = 16;

const SOIL_SHADE = 0x4a2a2e;
const SOIL_LIGHT = 0xffd9a0;

/**
 * How a bed rises from the ground, from its shadow to its crest: each layer lies inside the last one by `inset` and
 * towards the light by `shift`, and blends the bed's colour with another.
 */
const BED_LAYERS = [
  { inset: -2.5, shift: -1, blend: SOIL_SHADE, amount: 0.75, alpha: 0.34 },
  { inset: 0, shift: 0, blend: SOIL_SHADE, amount: 0.3, alpha: 1 },
  { inset: 2.5, shift: 1.5, blend: SOIL_LIGHT, amount: 0.05, alpha: 1 },
  { inset: 7, shift: 2.5, blend: SOIL_LIGHT, amount: 0.2, alpha: 0.5 },
];

/** The tinted areas on a level's ground, drawn as beds of raised soil. */
export function createGroundRegions(regions: readonly GroundRegion[] = []): Graphics {
  const view = new Graphics({ label: 'ground-regions', eventMode: 'none' });
  for (const region of regions) drawBed(view, region);
  return view;
}

function drawBed(view: Graphics, region: Readonly<GroundRegion>): void {
  const { x, y, width, height, cornerRadius = DEFAULT_CORNER_RADIUS, color, alpha = 1 } = region;
  for (const layer of BED_LAYERS) {
    const { inset, shift } = layer;
    const [w, h] = [width - 2 * inset, height - 2 * inset];
    if (w <= 0 || h <= 0) return;
    view
      .roundRect(x + inset + shift, y + inset - shift, w, h, Math.max(2, cornerRadius - inset))
      .fill({ color: lerpColor(color, layer.blend, layer.amount), alpha: alpha * layer.alpha });
  }
}
