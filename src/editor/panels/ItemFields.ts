/*
 * Defines the input fields with which each kind of item is edited in the inspector. A field reads
 * its value from the item and writes the typed one back, with the level and the editor at hand for
 * checks. Tier, position and size fields come from shared makers, which differ only by kind.
 * Position and size writes go through changeItem and those of the windmill through a function of
 * its own, instead of being assigned here. Some writes also set a value on the editor itself, such
 * as the density or the decor kind.
 */
import { roundToHundredths } from '../../game/core/Numbers.ts';
import {
  isTreeOrBushPlacement,
  isTreePlacement,
  placementBlocksMovement,
  setPlacementBlocksMovement,
} from '../../game/levels/CropPlacements.ts';
import type { AwakeningTier } from '../../game/levels/LevelDefinition.ts';
import { AWAKENING_TIERS } from '../../game/levels/LevelDefinition.ts';
import {
  BOUNDARY_DENSITY_MAX,
  BOUNDARY_DENSITY_MIN,
  clampBoundaryDensity,
  clampGrassDensity,
  GRASS_DENSITY_MAX,
  GRASS_DENSITY_MIN,
} from '../../game/levels/Strokes.ts';
import { MAX_WORLD_SIZE } from '../../game/levels/WorldSize.ts';
import type { ItemKind, ItemOf } from '../LevelItems.ts';
import { isFence } from '../LevelItems.ts';
import { circleFootprint, lanternRadius } from '../rules/Footprints.ts';
import type { PlaceableKind } from '../rules/PlacementRules.ts';
import {
  canPlaceAwayFromFarmingWindmill,
  changeItem,
  noteTreeOverlaps,
  trySetFarmingWindmillPlacement,
} from '../rules/PlacementRules.ts';
import { placeInWorld } from '../rules/WorldBounds.ts';
import type { ResizableKind } from '../selection/DragResize.ts';
import { MIN_SIZES } from '../selection/DragResize.ts';
import { noteGeneratedBoundaryOverlaps } from '../terrain/BoundaryTrees.ts';
import {
  clearTreeOnlyCropFields,
  getTreeSkinValue,
  isGardenBedStyle,
  setGardenBedStyle,
  setTreeCropSkin,
} from '../tools/CropToolOptions.ts';
import {
  AWAKENING_TIER_LABELS,
  DEFAULT_REGION_RADIUS,
  EDITOR_CROP_TYPES,
  EDITOR_DECOR_KINDS,
  EDITOR_ENEMY_KINDS,
  EDITOR_OBSTACLE_KINDS,
  GARDEN_BED_STYLE_NOTE,
  GRASS_DENSITY_REFUSAL,
  TREE_SKIN_OPTIONS,
} from '../tools/EditorCatalogs.ts';
import type { Field } from './PanelFields.ts';
import { choicesOf, colorField, numberField, rangeField, selectField, switchField } from './PanelFields.ts';

const TIER_CHOICES = AWAKENING_TIERS.map((tier) => ({
  value: tier,
  label: `${tier} · ${AWAKENING_TIER_LABELS[tier]}`,
}));

/**
 * Pairs each axis with the matching side of an item and of the world, so that one pass over this
 * list makes both fields. The constant assertion keeps the names as literal types, which indexing
 * the items needs.
 */
const AXES = [
  { axis: 'x', side: 'width', sideLabel: 'w', worldSide: 'worldWidth' },
  { axis: 'y', side: 'height', sideLabel: 'h', worldSide: 'worldHeight' },
] as const;

/** Messages for emptied fields of a position or size. */
const EMPTY_REFUSALS: Readonly<Partial<Record<PlaceableKind, string>>> = {
  obstacle: 'Obstacle position and size must be numbers.',
};

/**
 * The type asks for a list for every kind, so a new kind does not compile without an entry. The
 * lists are built while the module loads: the maker functions below are hoisted, but the constants
 * they use, such as AXES and EMPTY_REFUSALS, must stay above this one, or loading throws.
 */
export const ITEM_FIELDS: { readonly [Kind in ItemKind]: readonly Field<ItemOf[Kind]>[] } = {
  gate: [...positionFields('gate'), ...sizeFields('gate')],

  windmill: AXES.map(({ axis }) =>
    numberField({
      id: `windmill-${axis}`,
      label: axis,
      canvas: 'entities',
      read: (windmill) => windmill[axis],
      write: (windmill, value, { editor, level }) => {
        // Hands over a copy with one coordinate replaced. The windmill itself is not changed by
        // this line, so a refused place leaves nothing to roll back here.
        trySetFarmingWindmillPlacement(editor, level, { ...windmill, [axis]: value });
      },
    }),
  ),

  obstacle: [
    selectField({
      id: 'obstacle-kind',
      label: 'Kind',
      choices: choicesOf(EDITOR_OBSTACLE_KINDS),
      canvas: 'entities',
      read: ({ kind }) => kind,
      write: (obstacle, kind, { editor, level }) => {
        obstacle.kind = kind;
        // Comes after the new kind is set, so that the overlap check is given an obstacle that is
        // already a tree. Other kinds skip it.
        if (kind === 'tree') noteTreeOverlaps(editor, level, 'obstacle', obstacle);
      },
    }),
    tierField('obstacle'),
    ...positionFields('obstacle'),
    ...sizeFields('obstacle'),
  ],

  crop: [
    selectField({
      id: 'crop-type',
      label: 'Type',
      choices: choicesOf(EDITOR_CROP_TYPES),
      canvas: 'entities',
      read: ({ cropType }) => cropType,
      write: (crop, cropType) => {
        crop.cropType = cropType;
        // The crop already has its new type at this point, so the clean-up can go by it.
        clearTreeOnlyCropFields(crop);
      },
    }),
    tierField('crop'),
    switchField({
      id: 'crop-garden-bed',
      label: 'Garden bed style',
      note: () => GARDEN_BED_STYLE_NOTE,
      canvas: 'entities',
      read: isGardenBedStyle,
      write: setGardenBedStyle,
    }),
    selectField({
      id: 'crop-tree-skin',
      label: 'Tree skin',
      choices: TREE_SKIN_OPTIONS,
      isShown: isTreePlacement,
      canvas: 'entities',
      read: getTreeSkinValue,
      write: setTreeCropSkin,
    }),
    switchField({
      id: 'crop-blocks-movement',
      label: 'Blocks movement until cut',
      isShown: isTreeOrBushPlacement,
      canvas: 'none',
      read: placementBlocksMovement,
      write: setPlacementBlocksMovement,
    }),
    ...positionFields('crop'),
  ],

  enemy: [
    selectField({
      id: 'enemy-kind',
      label: 'Kind',
      choices: choicesOf(EDITOR_ENEMY_KINDS),
      canvas: 'entities',
      read: ({ kind }) => kind,
      write: (enemy, kind) => {
        enemy.kind = kind;
      },
    }),
    tierField('enemy'),
    ...positionFields('enemy'),
  ],

  region: [
    colorField({
      id: 'region-color',
      label: 'Color',
      canvas: 'entities',
      read: ({ color }) => color,
      write: (region, color) => {
        region.color = color;
      },
    }),
    rangeField({
      id: 'region-radius',
      label: 'Radius',
      bounds: { min: 0, max: 120, step: 1 },
      isLive: true,
      canvas: 'entities',
      // The default stands in only for a missing radius; a stored 0 stays 0. Showing it does not
      // store it.
      read: ({ cornerRadius = DEFAULT_REGION_RADIUS }) => cornerRadius,
      write: (region, radius) => {
        region.cornerRadius = radius;
      },
    }),
    ...positionFields('region'),
    ...sizeFields('region'),
  ],

  grass: [
    rangeField({
      id: 'grass-density',
      label: 'Density',
      bounds: { min: GRASS_DENSITY_MIN, max: GRASS_DENSITY_MAX, step: 1 },
      isLive: true,
      emptyRefusal: GRASS_DENSITY_REFUSAL,
      canvas: 'entities',
      // A stored density outside the range is shown at the nearest limit, so that the slider can
      // display it. The level keeps its value until the slider is moved.
      read: ({ density }) => clampGrassDensity(density),
      write: (stroke, density, { editor }) => {
        stroke.density = density;
        // The density on the editor follows the edited stroke, so one slider sets both.
        editor.grassDensity = density;
      },
      note: ({ density, points }) => `Density ${clampGrassDensity(density)} · ${points.length} points`,
    }),
  ],

  boundary: [
    rangeField({
      id: 'boundary-density',
      label: 'Density',
      bounds: { min: BOUNDARY_DENSITY_MIN, max: BOUNDARY_DENSITY_MAX, step: 1 },
      isLive: true,
      canvas: 'entities',
      read: ({ density }) => clampBoundaryDensity(density),
      write: (stroke, density, { editor, level }) => {
        stroke.density = density;
        editor.boundaryDensity = density;
        // Must follow the assignment: the check gets only the level, and would otherwise look at
        // the old density.
        noteGeneratedBoundaryOverlaps(editor, level);
      },
      note: ({ density, points }) => `Density ${clampBoundaryDensity(density)} · ${points.length} points`,
    }),
  ],

  grassClump: positionFields('grassClump'),

  decor: [
    selectField({
      id: 'decor-kind',
      label: 'Kind',
      choices: choicesOf(EDITOR_DECOR_KINDS),
      canvas: 'entities',
      read: ({ kind }) => kind,
      write: (decor, kind, { editor }) => {
        decor.kind = kind;
        // The editor's own decor kind follows the choice made for this item.
        editor.decorKind = kind;
      },
    }),
    ...positionFields('decor'),
    rangeField({
      id: 'decor-scale',
      label: 'scale',
      bounds: { min: 0.2, max: 2, step: 0.01 },
      isLive: true,
      canvas: 'entities',
      read: ({ scale }) => scale,
      write: (decor, scale, { editor, level }) => {
        // The editor takes over the scale only if changeItem reports success, so a refused scale
        // is remembered nowhere.
        if (changeItem(editor, level, 'decor', decor, { scale })) editor.decorScale = scale;
      },
    }),
    numberField({
      id: 'decor-rotation',
      label: 'rotation',
      style: 'row',
      bounds: { min: -3.14, max: 3.14, step: 0.01 },
      canvas: 'none',
      // Decor without a rotation shows 0, and stays without one until a value is written.
      read: ({ rotation = 0 }) => rotation,
      write: (decor, rotation) => {
        // Rounds to the step of the field, so a typed 1.234 is stored as 1.23.
        decor.rotation = roundToHundredths(rotation);
      },
    }),
  ],

  lantern: [
    ...positionFields('lantern'),
    rangeField({
      id: 'lantern-scale',
      label: 'scale',
      bounds: { min: 0.2, max: 1.5, step: 0.01 },
      isLive: true,
      canvas: 'entities',
      read: ({ scale }) => scale,
      write: (lantern, scale, { editor, level }) => {
        // The check is made on the footprint that the lamp would have at the new scale. The
        // lantern is changed only after it passes, and otherwise keeps its old scale.
        const lamp = circleFootprint(lantern, lanternRadius(scale));
        if (canPlaceAwayFromFarmingWindmill(editor, level, lamp)) lantern.scale = scale;
      },
    }),
    numberField({
      id: 'lantern-phase',
      label: 'phase',
      style: 'row',
      bounds: { min: 0, max: 6.28, step: 0.01 },
      canvas: 'none',
      read: ({ phase }) => phase,
      write: (lantern, phase) => {
        lantern.phase = roundToHundredths(phase);
      },
    }),
  ],
};

/**
 * Made for the three kinds that take a tier. An item without one shows tier 0 but is not given a
 * stored 0 until the designer picks a tier. The kind also starts the id, as in "crop-tier".
 */
function tierField<Kind extends 'obstacle' | 'crop' | 'enemy'>(kind: Kind): Field<ItemOf[Kind]> {
  return selectField<ItemOf[Kind], AwakeningTier>({
    id: `${kind}-tier`,
    label: 'Tier',
    choices: TIER_CHOICES,
    canvas: 'entities',
    read: ({ awakeningTier = 0 }) => awakeningTier,
    write: (item, tier) => {
      item.awakeningTier = tier;
    },
  });
}

/** Grass clumps and decor stay in the world. Other things may be typed outside it, as some levels have them. */
function positionFields<Kind extends PlaceableKind>(kind: Kind): Field<ItemOf[Kind]>[] {
  const isKeptInWorld = kind === 'grassClump' || kind === 'decor';
  return AXES.map(({ axis }) =>
    numberField<ItemOf[Kind]>({
      id: `${kind}-${axis}`,
      label: axis,
      // Worked out per item, because an obstacle may be a fence, which is placed in hundredths,
      // while other things move by whole units.
      bounds: (item) => ({ step: isFence(item) ? 0.01 : 1 }),
      emptyRefusal: EMPTY_REFUSALS[kind],
      canvas: 'entities',
      // Only the shown number is rounded: a stored 12.3456 appears as 12.35 and stays as it is
      // until the field is written.
      read: (item) => roundToHundredths(item[axis]),
      write: (item, value, { editor, level }) => {
        // Placing in the world needs the whole item, so the typed value goes into a copy. A typed
        // 10.6 becomes 11 there, or stays 10.6 for a fence.
        const typed = { ...item, [axis]: wholeUnlessFence(item, value) };
        const place = isKeptInWorld ? placeInWorld(level, typed) : typed;
        // Passes on only the axis that was typed. If placing in the world also shifted the other
        // one, that shift is dropped, so a field never moves the item along the other axis.
        changeItem(editor, level, kind, item, { [axis]: place[axis] });
      },
    }),
  );
}

function sizeFields<Kind extends ResizableKind>(kind: Kind): Field<ItemOf[Kind]>[] {
  return AXES.map(({ side, sideLabel, worldSide }) =>
    numberField<ItemOf[Kind]>({
      id: `${kind}-${side}`,
      label: sideLabel,
      // The usual maximum is the present side of the world, so it follows when the level is
      // resized. The separate typed maximum lets a number go beyond that, up to the largest world.
      bounds: (item, level) => ({
        min: MIN_SIZES[kind],
        max: level[worldSide],
        typedMax: MAX_WORLD_SIZE,
        step: isFence(item) ? 0.01 : 1,
      }),
      emptyRefusal: EMPTY_REFUSALS[kind],
      canvas: 'entities',
      // Unlike a position, a size is shown as stored, without rounding.
      read: (item) => item[side],
      write: (item, value, { editor, level }) => {
        changeItem(editor, level, kind, item, { [side]: wholeUnlessFence(item, value) });
      },
    }),
  );
}

/**
 * For example, 7.5 becomes 8 for most items and stays 7.5 for a fence. Both the position and the
 * size fields write through this, so they follow the same rule.
 */
function wholeUnlessFence(item: object, value: number): number {
  return isFence(item) ? value : Math.round(value);
}
