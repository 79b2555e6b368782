/*
 * Builds the PixiJS view for one thing of a level, choosing the builder by the thing's kind.
 * Builders work in world pixels: areas and strokes are drawn directly at their coordinates, while
 * marker-like things are drawn around (0, 0) and then moved into position. The order of the
 * builder table also sets the order of the canvas layers. The rectangle and stroke helpers at the
 * end are shared with the selection highlight, so both trace the same shapes.
 */
import type { Texture } from 'pixi.js';
import { Container, Graphics, Sprite } from 'pixi.js';
import { PLAYER_RADIUS } from '../../game/core/GameConstants.ts';
import type { Point, Rect } from '../../game/core/Geometry.ts';
import { keysOf } from '../../game/core/Tables.ts';
import { getPoolCount, getPoolOffsets } from '../../game/entities/crops/CropPoolLayout.ts';
import { getCropDefinition, isTreeLikeCropType } from '../../game/levels/CropCatalog.ts';
import { resolvePlacementCropStyle } from '../../game/levels/CropPlacements.ts';
import { ENEMY_DEFINITIONS } from '../../game/levels/EnemyCatalog.ts';
import { resolveGardenBedMode } from '../../game/levels/GardenBeds.ts';
import type { CatalogLevel, StrokePath } from '../../game/levels/LevelDefinition.ts';
import { START_ABOVE_GATE } from '../../game/levels/LevelDefinition.ts';
import { grassSideSpread } from '../../game/levels/Strokes.ts';
import { treeCropDisplayName } from '../../game/levels/TreeCrops.ts';
import { getBiomeDecorTextures } from '../../game/world/decor/BiomeDecorTextures.ts';
import { createObstacle } from '../../game/world/decor/Obstacles.ts';
import { itemIconTexture } from '../../game/world/textures/ItemIcons.ts';
import type { ItemKind, ItemOf } from '../LevelItems.ts';
import { boundaryStrokeWidth } from '../rules/Footprints.ts';
import { getFarmingWindmillZones } from '../rules/WindmillZones.ts';
import { DEFAULT_REGION_RADIUS, EDITOR_DECOR_COLORS, EDITOR_OBSTACLES } from '../tools/EditorCatalogs.ts';
import { createMarker } from './Markers.ts';

const OUTLINE = { width: 2, color: 0x111811 };
const GATE_COLOR = 0xd9bb67;
const START_COLOR = 0xf3d36b;
/** Dark edge around the gate's marks, which would otherwise be invisible on a sandy road. */
const EDGE_ON_SAND = { color: 0x111811, width: 8, alpha: 0.55 };

const CROP_ICON_SIZE = 26;

/** What a thing's view can depend on besides the thing itself. */
export interface ViewScene {
  /**
   * The whole level, because some views depend on more than their own item: obstacles are given
   * the full obstacle list, and crops the garden bed mode.
   */
  level: CatalogLevel;
  /** Whether the windmill or its tool is selected, which highlights the windmill's zones. */
  isWindmillActive: boolean;
}

type ViewBuilder<Kind extends ItemKind> = (item: ItemOf[Kind], scene: ViewScene) => Container;

/** Creates the views of each kind. The kinds are in drawing order, lowest first. Most things are shown as markers. */
const VIEW_BUILDERS: { readonly [Kind in ItemKind]: ViewBuilder<Kind> } = {
  // What remains after taking out the style fields is passed on as the rectangle.
  region: ({ color, alpha = 1, cornerRadius = DEFAULT_REGION_RADIUS, ...rect }) =>
    drawRect(rect, cornerRadius).fill({ color, alpha }),

  // Shows the windmill as its farming zones, each with a label at its centre. Fill, outline and
  // label all become stronger while the windmill is active, so the view must be rebuilt when that
  // changes.
  windmill: (windmill, { isWindmillActive }) => {
    const zones = new Container();
    for (const { rect, color, shortLabel } of getFarmingWindmillZones(windmill)) {
      const zone = drawRect(rect, 10)
        .fill({ color, alpha: isWindmillActive ? 0.22 : 0.11 })
        .stroke({ color, width: isWindmillActive ? 3 : 2, alpha: isWindmillActive ? 0.85 : 0.48 });
      const label = createMarker({ letters: shortLabel, size: 24 });
      label.position.set(rect.x + rect.width / 2, rect.y + rect.height / 2);
      label.alpha = isWindmillActive ? 1 : 0.72;
      zones.addChild(zone, label);
    }
    return zones;
  },

  decor: ({ kind, x, y, scale }) => {
    // The constant part keeps small decor visible. Scale 1 gives a radius of 24 and an icon of
    // 40.8 pixels, which stays inside the disc's diameter of 48.
    const radius = 16 * scale + 8;
    const disc = createMarker({ radius, color: EDITOR_DECOR_COLORS[kind], alpha: 0.86 });
    return place(group(disc, createIcon(getBiomeDecorTextures()[kind], 1.7 * radius)), x, y);
  },

  boundary: (stroke) =>
    drawStroke(stroke, [
      { width: boundaryStrokeWidth(stroke.density), color: 0x3f713f, alpha: 0.44 },
      { width: 5, color: 0xf2d980, alpha: 0.88 },
    ]),

  obstacle: (obstacle, { level }) => {
    const { view } = createObstacle(obstacle, level.obstacles);
    // A fence is shown by its own view alone; other kinds get a coloured rectangle underneath.
    if (obstacle.kind === 'fence') return view;
    const { color } = EDITOR_OBSTACLES[obstacle.kind];
    return group(drawRect(obstacle, 6).fill({ color, alpha: 0.85 }).stroke(OUTLINE), view);
  },

  // The broad, faint band shows how far the grass spreads at its density, and the thin line on top
  // shows the path itself.
  grass: (stroke) =>
    drawStroke(stroke, [
      { width: grassSideSpread(stroke.density), color: 0x7fa84f, alpha: 0.24 },
      { width: 4, color: 0xd8ed8a, alpha: 0.78 },
    ]),

  grassClump: ({ x, y }) => {
    const look = { letters: 'G', size: 14, ink: 0x0c1612, radius: 10, color: 0x7fa84f, alpha: 0.85 };
    return place(createMarker(look), x, y);
  },

  lantern: ({ x, y, scale }) => {
    // Scale 1 gives a radius of 28, with a glow of radius 58.8 centred 48 pixels above the
    // lantern's position.
    const radius = 18 * scale + 10;
    const light = new Graphics()
      .circle(0, -48 * scale, 2.1 * radius)
      .fill({ color: 0xffc66b, alpha: 0.16 })
      .moveTo(0, 0)
      .lineTo(10 * scale, -88 * scale)
      .stroke({ color: 0x3b2411, width: 2, alpha: 0.8 })
      .circle(0, 0, radius)
      .fill({ color: 0xffc66b, alpha: 0.88 })
      .stroke({ color: 0x3b2411, width: 2 });
    const lantern = new Container();
    lantern.addChild(light, createMarker({ letters: 'L', size: 20, ink: 0x3b2411 }));
    return place(lantern, x, y);
  },

  crop: (placement, { level }) => {
    const { id, cropType, treeSkin, x, y } = placement;
    const crop = getCropDefinition(cropType);
    const icon = itemIconTexture(treeCropDisplayName(cropType, treeSkin));
    const spawn = { id, x, y, crop, style: resolvePlacementCropStyle(placement, resolveGardenBedMode(level)) };
    // A tree-like crop counts as one plant and skips the pool layout.
    const plantCount = isTreeLikeCropType(cropType) ? 1 : getPoolCount(spawn);
    // Offsets are relative to the crop's position, which `place` applies to the whole group. A
    // single plant needs no patch, because the icon on the disc already stands for it.
    const patch = plantCount > 1 ? getPoolOffsets(spawn, plantCount) : [];
    const plants = patch.map((offset) => createIcon(icon, CROP_ICON_SIZE, offset));
    const disc = createMarker({ radius: 14, color: crop.color, alpha: 0.95 });
    // The disc and its icon come last, so they stay readable above the plants of the patch.
    return place(group(...plants, disc, createIcon(icon, CROP_ICON_SIZE)), x, y);
  },

  enemy: ({ kind, x, y }) => {
    const { letters, color } = ENEMY_DEFINITIONS[kind].editorMarker;
    return place(createMarker({ letters, size: 19, ink: 0xffffff, radius: 18, color, alpha: 0.92 }), x, y);
  },

  gate: (gate) => {
    const { x, y, width, height } = gate;
    const startX = x + width / 2;
    // World y grows downwards, so subtracting puts the start above the gate's top edge.
    const startY = y - START_ABOVE_GATE;
    return drawRect(gate, 8)
      .circle(startX, startY, PLAYER_RADIUS)
      .stroke(EDGE_ON_SAND)
      .roundRect(x, y, width, height, 8)
      .fill({ color: GATE_COLOR, alpha: 0.34 })
      .stroke({ color: GATE_COLOR, width: 3, alpha: 0.92 })
      .circle(startX, startY, PLAYER_RADIUS)
      .stroke({ color: START_COLOR, width: 2, alpha: 0.6 });
  },
};

/**
 * Taken from the table's keys, so moving an entry there changes which things cover others.
 */
export const DRAWN_KINDS = keysOf(VIEW_BUILDERS);

export function createItemView<Kind extends ItemKind>(kind: Kind, item: ItemOf[Kind], scene: ViewScene): Container {
  return VIEW_BUILDERS[kind](item, scene);
}

export function drawRect({ x, y, width, height }: Readonly<Rect>, cornerRadius: number): Graphics {
  return new Graphics().roundRect(x, y, width, height, cornerRadius);
}

export interface LineLook {
  width: number;
  color: number;
  alpha: number;
}

/** Draws the line once per look, the first look at the bottom. A single point draws nothing. */
export function drawStroke({ points }: Readonly<StrokePath>, looks: readonly LineLook[]): Graphics {
  const graphic = new Graphics();
  // Returns an empty graphic rather than null, so callers can add the result without a check.
  if (points.length < 2) return graphic;
  for (const look of looks) {
    // The path is traced anew for each look, because `stroke` uses it up.
    points.forEach(({ x, y }, index) => {
      if (index === 0) graphic.moveTo(x, y);
      else graphic.lineTo(x, y);
    });
    graphic.stroke({ ...look, cap: 'round', join: 'round' });
  }
  return graphic;
}

function group(...views: readonly Container[]): Container {
  const container = new Container();
  container.addChild(...views);
  return container;
}

function createIcon(texture: Texture, size: number, { x, y }: Readonly<Point> = { x: 0, y: 0 }): Sprite {
  // Fits the longer side to `size` and keeps the proportions: a 64 × 32 texture at size 26 is
  // shown as 26 × 13. The anchor centres it on the given point.
  return new Sprite({ texture, x, y, anchor: 0.5, scale: size / Math.max(texture.width, texture.height) });
}

/**
 * Moves the view itself and returns it, so a builder can create and position in one expression.
 */
function place<View extends Container>(view: View, x: number, y: number): View {
  view.position.set(x, y);
  return view;
}
