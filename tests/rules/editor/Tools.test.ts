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

test('every tool takes hold of what it hits, but places things on a bed', () => {
  const editor = new TestEditor();
  editor.use('region', [300, 300]);
  editor.use('crop', [300, 300]);
  editor.use('enemy', [300, 300], [500, 300]);
  expect(editor.currentLevel.groundRegions).toMatchObject([{ x: 200, y: 260, width: 200, height: 80 }]);
  expect(editor.currentLevel.cropPlacements).toMatchObject([{ x: 500, y: 300 }]);
  expect(editor.currentLevel.enemies).toEqual([]);
  // The bed's own tool and "Select" move the bed, even if they grab it near its edge.
  editor.use('region', [395, 265], [405, 265]);
  editor.use('select', [405, 335], [405, 345]);
  expect(editor.currentLevel.groundRegions).toMatchObject([{ x: 210, y: 270, width: 200, height: 80 }]);
  // Its handles work with any tool that does not paint.
  editor.use('crop', [428, 310], [448, 310]);
  editor.use('grass', [448, 310], [468, 310]);
  expect(editor.currentLevel.groundRegions).toMatchObject([{ x: 210, width: 220 }]);

  editor.use('crop', [5000, 900]);
  expect(editor.currentLevel.cropPlacements[1]).toMatchObject({ x: 1185, y: 900 });
  editor.useRightButton('lantern', [500, 300]);
  editor.useRightButton('lantern', [300, 300]);
  expect(editor.currentLevel.cropPlacements).toHaveLength(1);
  expect(editor.currentLevel.groundRegions).toHaveLength(1);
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

test('a refused windmill names the road before the grass that grows over it', () => {
  const editor = new TestEditor({ roadCells: [{ column: 2, row: 4 }] });
  editor.use('grass', [200, 300], [200, 520]);
  editor.use('windmill', [300, 500]);
  editor.use('windmill', [300, 350]);
  expect(editor.toasts).toEqual([
    'Wheat drop zone must stay clear. In the way: road cell.',
    'Wheat drop zone must stay clear. In the way: grass.',
  ]);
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

test('everything but crops may stand on water, and everything across the gate', () => {
  const editor = new TestEditor({ waterCells: [{ column: 1, row: 1 }] });
  editor.use('enemy', [50, 100]);
  editor.use('obstacle', [100, 170]);
  editor.use('lantern', [130, 90]);
  editor.use('crop', [540, 940]);
  editor.use('enemy', [600, 940]);
  expect(editor.toasts).toEqual([]);
  editor.use('obstacle', [660, 950]);
  expect(editor.toasts).toEqual(['Tree overlap allowed; watch future pathing/collision.']);
  editor.use('gate', [540, 880], [560, 880]);
  // A tree that covers the gate can still be dragged away.
  editor.use('select', [640, 924], [640, 1124]);
  const { enemies, obstacles, lanterns, cropPlacements, gate } = editor.currentLevel;
  expect([enemies, obstacles, lanterns, cropPlacements].map(({ length }) => length)).toEqual([2, 2, 1, 1]);
  expect([gate.x, gate.y, obstacles[1]?.y]).toEqual([554, 873, 1119]);
});

test('in a world of another size all things keep their places on the grid, and none is left outside', () => {
  const editor = new TestEditor();
  editor.use('road', [600, 500]);
  editor.use('crop', [600, 500]);
  editor.use('boundary', [100, 1700], [900, 1700]);
  const level = structuredClone(editor.currentLevel);
  const outside = resizeWorld(level, { worldWidth: 1500, worldHeight: 1300 });
  expect([...outside].filter(([, count]) => count > 0)).toEqual([['boundary', 1]]);
  const [crop] = level.cropPlacements;
  const { cells, ...grid } = createRoadGrid(level.worldWidth, level.worldHeight, level.roadCells);
  expect(isOnGridCell({ ...grid, cells }, crop?.x ?? 0, crop?.y ?? 0)).toBe(true);
  expect([crop?.x, crop?.y]).toEqual([622, 506]);
  expect(level.boundaryStrokes[0]?.points.map(({ y }) => y)).toEqual([1300, 1300]);
  resizeWorld(level, { worldWidth: 1200, worldHeight: 1800 });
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

test('a fence can be resized to any size', () => {
  const editor = new TestEditor();
  editor.obstacleKind = 'fence';
  editor.use('obstacle', [100, 260], [380, 260]);
  // The handles are 18 px beyond its edges.
  editor.use('select', [402.64, 272], [372.64, 272]);
  editor.use('select', [227, 302], [227, 298]);
  expect(editor.currentLevel.obstacles).toMatchObject([{ x: 100, y: 260, width: 255, height: 20 }]);
});

test('fences join at their corners, and give way to the windmill', () => {
  const editor = new TestEditor({ windmill: WINDMILL });
  editor.obstacleKind = 'fence';
  editor.use('obstacle', [200, 300], [240, 300]);
  // The second fence is centred on the right post of the first one and begins at the foot of that post, although the
  // press hits the first fence.
  editor.use('obstacle', [235, 315], [235, 450]);
  expect(editor.currentLevel.obstacles[1]).toMatchObject({ x: 237.44, y: 324, width: 24 });
  editor.use('obstacle', [390, 500], [390, 800]);
  expect(editor.currentLevel.obstacles).toHaveLength(2);
});
