import type { Point, Rect, Size } from '../../game/core/Geometry.ts';
import { randomBetween, roundToHundredths } from '../../game/core/Numbers.ts';
import type { CatalogLevel, WindmillPlacement } from '../../game/levels/LevelDefinition.ts';
import type { EditorContext } from '../EditorContext.ts';
import { mutateLevel } from '../history/LevelEdits.ts';
import type { ItemOf } from '../LevelItems.ts';
import { itemLists } from '../LevelItems.ts';
import { canPlaceItem, changeItem, trySetFarmingWindmillPlacement } from '../rules/PlacementRules.ts';
import { placeInWorld } from '../rules/WorldBounds.ts';
import { applyCropToolOptions, setGardenBedStyle } from './CropToolOptions.ts';
import { DEFAULT_REGION_SIZE, EDITOR_OBSTACLES, LANTERN_SCALE } from './EditorCatalogs.ts';
import { nextEditorUid } from './EditorUids.ts';

/** Kinds that are placed by one press with the tool of the same name. */
export type PlacedKind = 'obstacle' | 'crop' | 'enemy' | 'region' | 'decor' | 'lantern';

interface Placing<Kind extends PlacedKind> {
  idWord: string;
  create: (id: string, point: Readonly<Point>, editor: EditorContext) => ItemOf[Kind];
}

const PLACINGS: { readonly [Kind in PlacedKind]: Placing<Kind> } = {
  obstacle: {
    idWord: 'obs',
    create: (id, point, { obstacleKind: kind, previewTier, currentLevel }) => {
      const rect = rectFromCenter(currentLevel, point, EDITOR_OBSTACLES[kind]);
      return { id, kind, ...rect, awakeningTier: previewTier };
    },
  },
  crop: {
    idWord: 'crop',
    create: (id, { x, y }, editor) => {
      const crop: ItemOf['crop'] = { id, cropType: editor.cropType, x, y, awakeningTier: editor.previewTier };
      setGardenBedStyle(crop, editor.cropGardenBedStyle);
      applyCropToolOptions(crop, editor.cropTreeSkin, editor.cropBlocksMovementUntilCut);
      return crop;
    },
  },
  enemy: {
    idWord: 'enemy',
    create: (id, { x, y }, { enemyKind, previewTier }) => ({ id, kind: enemyKind, x, y, awakeningTier: previewTier }),
  },
  region: {
    idWord: 'region',
    create: (id, point, { regionRadius, regionColor }) => {
      const { width, height } = DEFAULT_REGION_SIZE;
      const x = roundToHundredths(point.x - width / 2);
      const y = roundToHundredths(point.y - height / 2);
      return { id, x, y, width, height, cornerRadius: regionRadius, color: regionColor };
    },
  },
  decor: {
    idWord: 'decor',
    create: (id, { x, y }, { decorKind, decorScale }) => ({
      id,
      kind: decorKind,
      x,
      y,
      scale: roundToHundredths(decorScale),
    }),
  },
  lantern: {
    idWord: 'lantern',
    create: (id, { x, y }) => ({
      id,
      x,
      y,
      scale: LANTERN_SCALE,
      phase: roundToHundredths(randomBetween(0, 2 * Math.PI)),
    }),
  },
};

export function placeItem<Kind extends PlacedKind>(editor: EditorContext, kind: Kind, point: Readonly<Point>): void {
  const { idWord, create } = PLACINGS[kind];
  mutateLevel(
    editor,
    (level) => {
      const id = `${level.id}-${idWord}-${nextEditorUid()}`;
      const item = create(id, point, editor);
      if (!canPlaceItem(editor, level, kind, item)) return;
      itemLists(level)[kind].push(item);
      editor.selection = { kind, id };
    },
    { canvas: 'entities' },
  );
}

/** Selects the gate even if it cannot be moved there. */
export function moveGateTo(editor: EditorContext, center: Readonly<Point>): void {
  mutateLevel(
    editor,
    (level) => {
      changeItem(editor, level, 'gate', level.gate, rectFromCenter(level, center, level.gate));
      editor.selection = { kind: 'gate' };
    },
    { canvas: 'entities' },
  );
}

export function centerGate(editor: EditorContext): void {
  const { worldWidth, worldHeight } = editor.currentLevel;
  moveGateTo(editor, { x: worldWidth / 2, y: worldHeight / 2 });
}

/** Selects the windmill if the level has one, because there can be only one. */
export function placeOrSelectFarmingWindmill(editor: EditorContext, point: Readonly<Point>): void {
  const { windmill } = editor.currentLevel;
  if (windmill) {
    editor.selection = { kind: 'windmill', id: windmill.id };
    editor.renderAll('selection');
    return;
  }
  mutateLevel(
    editor,
    (level) => {
      const placed = createFarmingWindmillPlacement(level, point);
      if (!trySetFarmingWindmillPlacement(editor, level, placed)) return;
      editor.selection = { kind: 'windmill', id: placed.id };
    },
    { canvas: 'entities' },
  );
}

export function createFarmingWindmillPlacement(level: CatalogLevel, { x, y }: Readonly<Point>): WindmillPlacement {
  return { id: `${level.id}-farming-windmill`, x: Math.round(x), y: Math.round(y) };
}

/** Returns the rectangle of this size around the point, in whole pixels and moved inside the world. */
export function rectFromCenter(level: CatalogLevel, center: Readonly<Point>, { width, height }: Readonly<Size>): Rect {
  const rect = { x: Math.round(center.x - width / 2), y: Math.round(center.y - height / 2), width, height };
  return { ...rect, ...placeInWorld(level, rect) };
}
