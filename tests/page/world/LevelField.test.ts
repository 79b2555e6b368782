/*
 * Plays a small made-up level in a real renderer and checks what can be seen of it, by reading
 * pixels and by asking which nodes are renderable. The run is built once and shared, so the tests
 * depend on where the camera was left. lookAt moves the camera, advances one frame and renders;
 * pixelAt and isShown then read the result. A test that moves the camera brings it back to the
 * corner if a later one starts there.
 */
import type { Container } from 'pixi.js';
import { Application } from 'pixi.js';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { GAMEPLAY_VIEW_HEIGHT } from '../../../src/game/core/GameConstants.ts';
import { MovementInput } from '../../../src/game/engine/input/MovementInput.ts';
import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../../../src/game/levels/StarThresholds.ts';
import { RunScreen } from '../../../src/game/screens/RunScreen.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';
import { createDefaultSaveData } from '../../../src/game/systems/SaveData.ts';
import { getRunModifiers } from '../../../src/game/systems/Upgrades.ts';
import { createThornyBushVisual } from '../../../src/game/world/decor/ThornyBush.ts';

/** The level's grid starts 104 px left of the world and 60 px above it. */
const LEVEL: LevelDefinition = {
  id: 'pond-and-fence',
  name: 'Pond and fence',
  isTutorial: false,
  durationSeconds: 60,
  starThresholds: DEFAULT_STAR_THRESHOLDS,
  groundColor: 0x94a862,
  worldWidth: 1200,
  worldHeight: 1800,
  gate: { x: 900, y: 1600, width: 132, height: 54 },
  obstacles: [
    { id: 'behind', kind: 'tree', x: 20, y: 420, width: 106, height: 62 },
    { id: 'fence', kind: 'fence', x: 0, y: 520, width: 180, height: 20 },
    { id: 'hedge', kind: 'bush', x: 200, y: 520, width: 120, height: 30 },
    { id: 'far', kind: 'tree', x: 1000, y: 1500, width: 106, height: 62 },
    { id: 'later', kind: 'tree', x: 200, y: 600, width: 106, height: 62, awakeningTier: 50 },
  ],
  cropPlacements: [
    { id: 'carrot', cropType: 'Carrot', x: 600, y: 1100, cropStyle: { poolCount: 1 } },
    { id: 'before-it', cropType: 'Tree', x: 600, y: 1156 },
  ],
  goal: [{ cropType: 'Carrot', count: 1 }],
  waterCells: [
    { column: 2, row: 2 },
    { column: 2, row: 3 },
  ],
  roadCells: [{ column: 0, row: 5 }],
  grassStrokes: [
    {
      id: 'meadow',
      density: 3,
      points: [
        { x: 20, y: 700 },
        { x: 300, y: 700 },
      ],
    },
  ],
};

const app = new Application();
let run: RunScreen;

beforeAll(async () => {
  // Magenta has as much red as blue, so a spot that nothing has painted fails the check that land
  // is redder than it is blue.
  await app.init({ width: 390, height: 844, preference: 'webgl', background: 0xff00ff });
  await preloadGameAssets();
  const modifiers = getRunModifiers(createDefaultSaveData());
  run = new RunScreen({ input: new MovementInput(), level: LEVEL, modifiers, onRunComplete: () => {} });
  app.stage.addChild(run);
  // Two seconds of play let the level settle before anything is read.
  for (let frame = 0; frame < 120; frame++) run.update(1 / 60);
  lookAt(0, 0);
});

afterAll(() => app.destroy());

function lookAt(left: number, top: number): void {
  const { camera, layers } = run.parts;
  // The camera aims at the middle of its view, so half a view is added to the wanted corner: left
  // 405 becomes x 600.
  camera.target = { x: left + 195, y: top + GAMEPLAY_VIEW_HEIGHT / 2 };
  camera.isLocked = true;
  run.update(1 / 60);
  // Hidden after the update and before the render, so that no button covers a pixel that is read.
  layers.ui.visible = false;
  app.render();
}

function pixelAt(x: number, y: number): number[] {
  const { pixels, width } = app.renderer.extract.pixels({ target: app.stage, frame: app.screen, resolution: 1 });
  // Each pixel takes four bytes, row after row, and alpha is left out. In a picture 390 wide,
  // (170, 260) starts at byte 4 * (260 * 390 + 170) = 406280.
  return [...pixels.slice(4 * (y * width + x), 4 * (y * width + x) + 3)];
}

function isShown(label: string): boolean[] {
  // Gives one flag for each node with the label, at any depth of the tree. An empty list means
  // that there is no such node, not that it is hidden.
  return (run.parts.layers.world.getChildrenByLabel(label, true) as Container[]).map((child) => child.renderable);
}

it('fills the pond with water, up to a bank that keeps it off the meadow', () => {
  // The three points lie in one row and go from the water leftwards onto land.
  const [water, bank, meadow] = [pixelAt(170, 260), pixelAt(128, 260), pixelAt(60, 260)];
  expect(water).toEqual([0x1c, 0xa3, 0xec]);
  for (const [red = 0, , blue = 0] of [bank, meadow]) expect(red).toBeGreaterThan(blue);
});

it('draws what stands nearer over what stands behind', () => {
  const { depthBack } = run.parts.layers;
  depthBack.sortChildren();
  const order = depthBack.children.map(({ label }) => label);
  const positions = ['tree-obstacle', 'fence-obstacle', 'reactive-grass'].map((label) => order.indexOf(label));
  expect(positions).toEqual(positions.toSorted((a, b) => a - b));
  // A missing label gives -1, which could pass for sorted, so it is ruled out separately.
  expect(positions).not.toContain(-1);
});

it('draws a hedge that is shorter than its two ends with nothing between them', () => {
  const hedges = [60, 130].map((width) => createThornyBushVisual({ x: 0, y: 0, width, height: 30 }));
  // At 60 px only the two ends are left, while at 130 px three more pieces fit between them.
  expect(hedges.map(({ view }) => view.children.length)).toEqual([2, 5]);
});

it('lets no tree hide what the player looks for', () => {
  // Plants appear over several frames.
  for (let frame = 0; frame < 4; frame++) lookAt(405, 760);
  // Screen x 195 is world x 600, where the carrot stands with a tree 56 px nearer to the viewer.
  // The pixel must be orange: clearly more red than green, and more green than blue.
  const [red = 0, green = 0, blue = 0] = pixelAt(195, 349);
  expect(red).toBeGreaterThan(green + 50);
  expect(green).toBeGreaterThan(blue);
  // The next test starts by reading what is shown from the corner.
  lookAt(0, 0);
});

it('draws only what the camera sees', () => {
  // The level lists three tree obstacles but only two have nodes: the one with an awakening tier
  // of 50 is absent.
  expect(isShown('tree-obstacle')).toEqual([true, false]);
  expect(isShown('fence-obstacle')).toEqual([true]);
  expect(isShown('road-tile')).toEqual([true]);
  // The lower right corner of the world, since 810 + 390 = 1200 and 956 + 844 = 1800.
  lookAt(810, 956);
  expect(isShown('tree-obstacle').filter(Boolean)).toHaveLength(1);
  expect(isShown('fence-obstacle')).toEqual([false]);
  expect(isShown('road-tile')).toEqual([false]);
  expect(isShown('water-frog-spine')).toEqual([false]);
});
