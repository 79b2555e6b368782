import type { Point, Size } from '../../game/core/Geometry.ts';
import { randomBetween, roundToHundredths } from '../../game/core/Numbers.ts';
import type { CatalogLevel, GateRect } from '../../game/levels/LevelDefinition.ts';
import { clampWithMargin } from '../../game/levels/WorldSize.ts';
import type { EditorContext } from '../EditorContext.ts';
import { mutateLevel } from '../history/LevelEdits.ts';
import type { ItemOf } from '../LevelItems.ts';
import { itemLists } from '../LevelItems.ts';
import { canPlaceItem, changeItem, trySetFarmingWindmillPlacement } from '../rules/PlacementRules.ts';
import { applyCropToolOptions, setGardenBedStyle } from './CropToolOptions.ts';
import { DEFAULT_GATE_RECT, DEFAULT_REGION_SIZE, EDITOR_OBSTACLES, LANTERN_SCALE } from './EditorCatalogs.ts';
import { nextEditorUid } from './EditorUids.ts';

/** What a press with a tool of this name puts into the level. */
export type PlacedKind = 'obstacle' | 'crop' | 'enemy' | 'region' | 'decor' | 'lantern';

interface Placing<Kind extends PlacedKind> {
  idWord: string;
  /** The new thing, made with the tool's options. */
  create: (id: string, point: Readonly<Point>, editor: EditorContext) => ItemOf[Kind];
}

const PLACINGS: { readonly [Kind in PlacedKind]: Placing<Kind> } = {
  obstacle: {
    idWord: 'obs',
    create: (id, point, { obstacleKind: kind, previewTier, currentLevel }) => {
      const { width, height } = EDITOR_OBSTACLES[kind];
      const corner = cornerFromCenter(currentLevel, point, { width, height });
      return { id, kind, ...corner, width, height, awakeningTier: previewTier };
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
    create: (id, { x, y }, { regionRadius, regionColor }) => {
      const { width, height } = DEFAULT_REGION_SIZE;
      const corner = { x: x - width / 2, y: y - height / 2 };
      return { id, ...corner, width, height, cornerRadius: regionRadius, color: regionColor };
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

export function moveGateTo(editor: EditorContext, center: Readonly<Point>): void {
  const { width, height } = editor.currentLevel.gate;
  setGate(editor, { x: center.x - width / 2, y: center.y - height / 2, width, height });
}

export function centerGate(editor: EditorContext): void {
  setGate(editor, DEFAULT_GATE_RECT);
}

/** The gate is selected even where it may not go. */
function setGate(editor: EditorContext, rect: Readonly<GateRect>): void {
  mutateLevel(
    editor,
    (level) => {
      changeItem(editor, level, 'gate', level.gate, rect);
      editor.selection = { kind: 'gate' };
    },
    { canvas: 'entities' },
  );
}

/** A level has one windmill at most. */
export function placeOrSelectFarmingWindmill(editor: EditorContext, { x, y }: Readonly<Point>): void {
  const { windmill } = editor.currentLevel;
  if (windmill) {
    editor.selection = { kind: 'windmill', id: windmill.id };
    editor.renderCanvas('selection');
    editor.renderSidebar();
    return;
  }
  mutateLevel(
    editor,
    (level) => {
      const id = `${level.id}-farming-windmill`;
      if (trySetFarmingWindmillPlacement(editor, level, { id, x, y })) editor.selection = { kind: 'windmill', id };
    },
    { canvas: 'entities' },
  );
}

/** Whole pixels, inside the world. */
function cornerFromCenter({ worldWidth, worldHeight }: CatalogLevel, center: Readonly<Point>, size: Size): Point {
  return {
    x: clampWithMargin(Math.round(center.x - size.width / 2), worldWidth - size.width),
    y: clampWithMargin(Math.round(center.y - size.height / 2), worldHeight - size.height),
  };
}
