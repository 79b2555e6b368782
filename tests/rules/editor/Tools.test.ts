import { expect, test } from 'vitest';
import { undoLastEdit } from '../../../src/editor/history/UndoCommand.ts';
import { deleteSelection } from '../../../src/editor/selection/SelectionEdits.ts';
import { fillTerrain } from '../../../src/editor/terrain/TerrainBrush.ts';
import { resizeWorld } from '../../../src/editor/terrain/WorldResize.ts';
import { createRoadGrid, isOnGridCell } from '../../../src/game/levels/LevelGrid.ts';
import { normalizeLevelDefinition } from '../../../src/game/levels/LevelNormalizer.ts';
import { TestEditor } from './TestEditor.ts';

const WINDMILL = { id: 'mill', x: 520, y: 732 };

test('every tool places something that the game accepts', () => {
  const editor = new TestEditor({ roadCells: [] });
  editor.use('obstacle', [200, 200]);
  editor.use('crop', [400, 200]);
  editor.use('enemy', [600, 200]);
  editor.use('region', [800, 200]);
  editor.use('decor', [200, 400]);
  editor.use('lantern', [400, 400]);
  editor.use('gate', [600, 600]);
  editor.use('windmill', [600, 1000]);
  editor.use('road', [300, 1500]);
  editor.use('water', [600, 1500]);
  editor.use('grass', [900, 900], [900, 950]);
  editor.use('boundary', [100, 1700], [900, 1700]);
  editor.obstacleKind = 'fence';
  editor.use('obstacle', [100, 1300], [250, 1300]);
  const level = normalizeLevelDefinition(editor.currentLevel, editor.currentLevelId);
  const { obstacles, cropPlacements, enemies, groundRegions, groundDecor, lanterns, gate, windmill } = level;
  expect([obstacles, cropPlacements, enemies, groundRegions, groundDecor, lanterns].map((list) => list.length)).toEqual(
    [2, 1, 1, 1, 1, 1],
  );
  expect([gate.x, windmill?.id]).toEqual([534, 'level-1-farming-windmill']);
  expect(
    [level.roadCells, level.waterCells, level.grassStrokes, level.boundaryStrokes].map((list) => list?.length),
  ).toEqual([1, 1, 1, 1]);
  expect(editor.undoHistory).toHaveLength(13);
  for (let edit = 0; edit < 13; edit++) undoLastEdit(editor);
  expect(editor.currentLevel).toEqual(new TestEditor().currentLevel);
});

test('a tool takes hold of what it could have placed, and works on top of everything else', () => {
  const editor = new TestEditor();
  editor.use('region', [300, 300]);
  editor.use('crop', [300, 300]);
  editor.use('enemy', [310, 300]);
  editor.use('crop', [310, 300], [510, 300]);
  expect(editor.currentLevel.groundRegions).toMatchObject([{ x: 200, y: 260, width: 200, height: 80 }]);
  expect(editor.currentLevel.cropPlacements).toMatchObject([{ x: 500, y: 300 }]);
  expect(editor.currentLevel.enemies).toMatchObject([{ x: 310, y: 300 }]);
  // The bed's own tool and "Select" move the bed, even if they grab it near its edge.
  editor.use('region', [395, 265], [405, 265]);
  editor.use('select', [405, 335], [405, 345]);
  expect(editor.currentLevel.groundRegions).toMatchObject([{ x: 210, y: 270, width: 200, height: 80 }]);

  editor.use('crop', [5000, 900]);
  expect(editor.currentLevel.cropPlacements[1]).toMatchObject({ x: 1185, y: 900 });
  editor.useRightButton('select', [500, 300]);
  expect(editor.currentLevel.cropPlacements).toHaveLength(1);
  editor.useRightButton('select', [600, 900]);
  expect(editor.toasts).toContain('Gate cannot be deleted — move it instead.');
});

test('what the preview hides is neither moved nor deleted', () => {
  const editor = new TestEditor();
  editor.previewTier = 50;
  editor.use('enemy', [300, 300]);
  editor.previewTier = 0;
  editor.use('select', [300, 300], [600, 600]);
  editor.useRightButton('enemy', [300, 300]);
  expect(editor.currentLevel.enemies).toMatchObject([{ x: 300, y: 300, awakeningTier: 50 }]);
});

test.each([
  { handle: [516, 900], to: [900, 900], gate: { x: 646, width: 20 } },
  { handle: [684, 945], to: [718, 1018], gate: { x: 534, width: 166, height: 127 } },
  { handle: [600, 855], to: [600, -50], gate: { y: 0, height: 927 } },
] as const)('the gate is resized by its handle at $handle', ({ handle, to, gate }) => {
  const editor = new TestEditor();
  editor.selection = { kind: 'gate' };
  editor.use('select', handle, to);
  expect(editor.currentLevel.gate).toMatchObject(gate);
});

test("the windmill's zones and the water are kept clear", () => {
  const editor = new TestEditor({ windmill: WINDMILL, waterCells: [{ column: 1, row: 1 }] });
  // Rectangles may touch a zone, but round objects may not.
  editor.use('obstacle', [344 - 53, 740]);
  editor.use('crop', [322, 790]);
  expect(editor.currentLevel.cropPlacements).toEqual([]);
  expect(editor.currentLevel.obstacles).toHaveLength(1);
  expect(editor.toasts).toEqual(['Wheat drop zone must stay clear.']);

  const dry = new TestEditor({ waterCells: [{ column: 1, row: 1 }] });
  dry.use('crop', [200, 330]);
  dry.use('crop', [200, 330], [200, 300], [100, 130]);
  expect(dry.currentLevel.cropPlacements).toMatchObject([{ x: 200, y: 300 }]);
  expect(dry.toasts).toContain('Crops cannot be placed on water.');
  dry.use('water', [200, 300]);
  expect(dry.currentLevel.waterCells).toHaveLength(1);
});

test('a windmill dropped on something goes back, and one outside the world moves in', () => {
  const editor = new TestEditor({ windmill: WINDMILL });
  editor.use('crop', [900, 300]);
  const { length } = editor.undoHistory;
  editor.use('select', [520, 740], [850, 300]);
  expect(editor.currentLevel.windmill).toEqual(WINDMILL);
  expect(editor.undoHistory).toHaveLength(length);
  editor.use('select', [520, 740], [0, 0]);
  expect(editor.currentLevel.windmill).toMatchObject({ x: 176, y: 20 });
});

test('a brush paints every cell on its way as road or water, never as both', () => {
  const editor = new TestEditor();
  editor.use('road', [600, 500], [860, 500]);
  editor.use('water', [600, 500]);
  expect([editor.currentLevel.roadCells, editor.currentLevel.waterCells]).toEqual([
    [
      { column: 6, row: 4 },
      { column: 7, row: 4 },
    ],
    [{ column: 5, row: 4 }],
  ]);
  deleteSelection(editor);
  expect(editor.currentLevel.waterCells).toEqual([]);
  expect(editor.undoHistory).toHaveLength(3);
});

test('the gate stays out of the water, whichever of them comes first', () => {
  const editor = new TestEditor();
  editor.use('water', [600, 900]);
  editor.use('water', [600, 500]);
  editor.use('gate', [600, 500]);
  fillTerrain(editor, 'water');
  expect(editor.toasts).toEqual(['Water cannot be placed under the gate.', 'The gate cannot be placed on water.']);
  expect(() => normalizeLevelDefinition(editor.currentLevel, 'level-1')).not.toThrow();
});

test('the gate stays clear of all that would block it, whichever of them comes first', () => {
  const editor = new TestEditor();
  for (const tool of ['crop', 'enemy', 'obstacle'] as const) {
    editor.use(tool, [540, 940]);
    editor.use(tool, [300, 300], [600, 870]);
  }
  const { cropPlacements, enemies, obstacles, gate } = editor.currentLevel;
  expect([cropPlacements, enemies, obstacles].map(({ length }) => length)).toEqual([1, 1, 1]);
  editor.use('gate', [300, 300]);
  expect(editor.currentLevel.gate).toEqual(gate);
  expect(new Set(editor.toasts)).toContain('The gate must stay clear. In the way: enemy.');
});

test('in a world of another size all things keep their places on the grid, and none is left outside', () => {
  const editor = new TestEditor();
  editor.use('road', [600, 500]);
  editor.use('crop', [600, 500]);
  editor.use('boundary', [100, 1700], [900, 1700]);
  const level = structuredClone(editor.currentLevel);
  expect([...resizeWorld(level, { worldHeight: 1300 })].filter(([, count]) => count > 0)).toEqual([['boundary', 1]]);
  const [crop] = level.cropPlacements;
  const { cells, ...grid } = createRoadGrid(level.worldWidth, level.worldHeight, level.roadCells);
  expect(isOnGridCell({ ...grid, cells }, crop?.x ?? 0, crop?.y ?? 0)).toBe(true);
  expect(crop?.y).toBe(506);
  expect(level.boundaryStrokes[0]?.points.map(({ y }) => y)).toEqual([1300, 1300]);
  resizeWorld(level, { worldHeight: 1800 });
  expect([level.cropPlacements, level.roadCells]).toEqual([
    editor.currentLevel.cropPlacements,
    editor.currentLevel.roadCells,
  ]);
});

test('lines skip near points, and are gone when they have but one', () => {
  const editor = new TestEditor();
  editor.use('grass', [100, 100], [110, 100], [120, 100], [120, 130]);
  expect(editor.currentLevel.grassStrokes[0]?.points).toEqual([
    { x: 100, y: 100 },
    { x: 120, y: 100 },
    { x: 120, y: 130 },
  ]);
  editor.selection = null;
  editor.use('boundary', [400, 400]);
  expect(editor.currentLevel.boundaryStrokes).toEqual([]);
  expect(editor.undoHistory).toHaveLength(1);
  // The line lies between two positions of a fast pointer.
  editor.useRightButton('grass', [0, 110], [600, 110]);
  expect(editor.currentLevel.grassStrokes).toEqual([]);
});

test.each([
  { to: [300, 300], rect: { x: 200, y: 300, width: 143.52, height: 24 } },
  { to: [200, 400], rect: { x: 188, y: 300, width: 24, height: 155.52 } },
  { to: [200, 300], rect: { x: 200, y: 300, width: 49.44, height: 24 } },
  { to: [90, 300], rect: { x: 56.48, y: 300, width: 143.52, height: 24 } },
] as const)('a fence from 200, 300 to $to has whole pieces', ({ to, rect }) => {
  const editor = new TestEditor();
  editor.obstacleKind = 'fence';
  editor.use('obstacle', [200, 300], to);
  expect(editor.currentLevel.obstacles).toMatchObject([rect]);
});

test('a fence keeps whole pieces when it is resized, and ends before water', () => {
  const editor = new TestEditor({ waterCells: [{ column: 4, row: 2 }] });
  editor.obstacleKind = 'fence';
  editor.use('obstacle', [100, 260], [380, 260], [500, 260]);
  expect(editor.currentLevel.obstacles).toMatchObject([{ x: 100, width: 284.64 }]);
  editor.obstacleKind = 'tree';
  // The handles of a fence are 18 px beyond its ends.
  editor.use('select', [402.64, 272], [272, 272]);
  expect(editor.currentLevel.obstacles).toMatchObject([{ x: 100, width: 190.56, height: 24 }]);
  editor.use('select', [82, 272], [152, 272]);
  expect(editor.currentLevel.obstacles).toMatchObject([{ x: 147.04, width: 143.52, height: 24 }]);
});

test('fences join at their corners, and give way to the windmill', () => {
  const editor = new TestEditor({ windmill: WINDMILL });
  editor.obstacleKind = 'fence';
  editor.use('obstacle', [200, 300], [240, 300]);
  editor.use('obstacle', [235, 345], [235, 450]);
  // The second fence is centred on the right post of the first one and begins at the foot of that post.
  expect(editor.currentLevel.obstacles[1]).toMatchObject({ x: 237.44, y: 324, width: 24 });
  editor.use('obstacle', [390, 500], [390, 800]);
  expect(editor.currentLevel.obstacles).toHaveLength(2);
});
