import { Spine } from '@esotericsoftware/spine-pixi-v8';
import type { Container } from 'pixi.js';
import { beforeAll, expect, it, vi } from 'vitest';
import { CropPoolNode } from '../../../src/game/entities/crops/CropPoolNode.ts';
import { PlayerWorker } from '../../../src/game/entities/worker/PlayerWorker.ts';
import type { CropType } from '../../../src/game/levels/CropCatalog.ts';
import { getCropDefinition } from '../../../src/game/levels/CropCatalog.ts';
import { preloadGameAssets } from '../../../src/game/startup/AssetPreload.ts';

const FRAME = 1 / 60;
/** Distance from the worker's hand to the head of his tool, in the units of his skeleton. */
const TOOL_LENGTH = 66;

beforeAll(preloadGameAssets);

function plant(cropType: CropType, poolCount?: number): CropPoolNode {
  return new CropPoolNode({ id: 'crop', x: 100, y: 100, crop: getCropDefinition(cropType), style: { poolCount } });
}

function grow(node: CropPoolNode, seconds: number): void {
  for (let time = 0; time < seconds; time += FRAME) node.update(FRAME, time, null, null);
}

function plantsOf(node: CropPoolNode): Container[] {
  return node.getDepthItems().map(({ view }) => view);
}

function findSpine(view: Container): Spine | null {
  if (view instanceof Spine) return view;
  for (const child of view.children) {
    const found = findSpine(child);
    if (found) return found;
  }
  return null;
}

it('gives the plants of a pool one after another, and grows them all back when it is left', () => {
  const node = plant('Carrot', 3);
  const ring = node.getProgressOverlay();
  const shownPlants = () => plantsOf(node).filter(({ visible, alpha }) => visible && alpha > 0).length;
  expect(node.isReadyForHarvest()).toBe(false);
  grow(node, 0.05);
  expect([node.isReadyForHarvest(), shownPlants()]).toEqual([true, 1]);
  grow(node, 1);
  expect(shownPlants()).toBe(3);

  node.setHarvestProgress(0.3);
  expect(ring.visible).toBe(true);
  expect([node.harvestCurrentPiece().finalPiece, node.harvestCurrentPiece().finalPiece]).toEqual([false, false]);
  expect([ring.visible, shownPlants()]).toEqual([false, 1]);
  expect(node.getHarvestStepMs()).toBe(getCropDefinition('Carrot').harvestTimeMs / 3);
  expect(node.resetHarvestedPieces()).toBe(2);
  grow(node, 0.5);
  expect([shownPlants(), node.getCollectedPoolPieceCount(), node.getPoolPieceCount()]).toEqual([3, 0, 3]);

  for (let i = 0; i < 3; i++) expect(node.harvestCurrentPiece().finalPiece).toBe(i === 2);
  expect([node.isFullyHarvested(), shownPlants()]).toEqual([true, 0]);
  const views = plantsOf(node);
  node.destroy({ children: true });
  expect([...views, ring].every(({ destroyed }) => destroyed)).toBe(true);
});

it.each([
  ['Carrot', 3],
  ['Tree', 1],
  ['Wheat', 1],
] as const)('tells of each plant of a %s once, as it begins to appear', (cropType, count) => {
  const onPieceSpawnStart = vi.fn();
  const spawn = { id: 'crop', x: 100, y: 100, crop: getCropDefinition(cropType), style: { poolCount: 3 } };
  const node = new CropPoolNode(spawn, { onPieceSpawnStart });
  expect(onPieceSpawnStart).not.toHaveBeenCalled();
  grow(node, 1);
  node.harvestCurrentPiece({ x: 60, y: 100 });
  node.resetHarvestedPieces();
  grow(node, 1);
  expect(onPieceSpawnStart).toHaveBeenCalledTimes(count);
  node.destroy();
});

it('cuts a tree in six hits and leaves its stump', () => {
  const node = plant('Tree');
  const worker = { x: 60, y: 100 };
  const skin = () => findSpine(node.getDepthItems()[0]?.view ?? node)?.skeleton.skin?.name;
  grow(node, 0.1);
  expect(() => node.harvestCurrentPiece()).toThrow('require a player position');
  const hits = Array.from({ length: 6 }, () => {
    const { treeFirstHit, treeStateChanged, finalPiece } = node.harvestCurrentPiece(worker);
    return [skin(), treeFirstHit, treeStateChanged, finalPiece];
  });
  expect(hits).toEqual([
    ['state-1', true, false, false],
    ['state-2', false, true, false],
    ['state-2', false, false, false],
    ['state-3', false, true, false],
    ['state-3', false, false, false],
    ['state-4', false, true, true],
  ]);
  expect([node.staysVisibleAfterHarvest(), node.getTreeImpactPoint(worker)]).toEqual([true, null]);
  node.destroy();
});

it('makes the figures of a crop when it is first seen, and shows them full-grown', () => {
  const node = plant('Corn', 2);
  for (const view of [node, ...plantsOf(node)]) view.renderable = false;
  grow(node, 2);
  expect(plantsOf(node).map(({ children }) => children.length)).toEqual([0, 0]);
  for (const view of [node, ...plantsOf(node)]) view.renderable = true;
  grow(node, FRAME);
  expect(plantsOf(node).map(({ alpha, children }) => [alpha, children.length])).toEqual([
    [1, 1],
    [1, 1],
  ]);
  node.destroy();
});

it('keeps the ring of the harvest off the worker’s face', () => {
  const node = plant('Tree');
  grow(node, 0.1);
  for (const y of [60, 75, 90, 110, 130]) {
    node.setHarvestProgress(0.5, { x: 104, y });
    const { x, y: top, height, width } = node.getProgressOverlay().getBounds();
    expect(Math.hypot(x + width / 2 - 104, top + height / 2 - (y - 16)), `from ${y}`).toBeGreaterThan(33);
  }
  node.destroy();
});

it('turns the worker round in a quick squash, and back again from half way', () => {
  const worker = new PlayerWorker();
  const spine = findSpine(worker);
  const widths = (steering: number, frames: number) =>
    Array.from({ length: frames }, () => {
      worker.update(FRAME, { x: steering, y: 0 });
      return (spine?.scale.x ?? 0) / (spine?.scale.y ?? 1);
    });
  const turn = widths(1, 12);
  expect(turn.at(-1)).toBeCloseTo(-1);
  expect(Math.min(...turn.map(Math.abs))).toBeLessThan(0.6);
  const half = widths(-1, 3);
  expect(half.every((width) => width < 0)).toBe(true);
  expect(widths(1, 4).every((width) => width < 0)).toBe(true);
  worker.destroy({ children: true });
});

it('lets the worker run up to his speed, stop at once and stay in the world', () => {
  const worker = new PlayerWorker();
  worker.setWorldBounds(400, 400);
  worker.position.set(200, 200);
  for (let i = 0; i < 60; i++) worker.update(FRAME, { x: 0, y: -0.5 });
  const { y } = worker;
  expect(200 - y).toBeGreaterThan(70);
  worker.update(FRAME, { x: 0, y: 0 });
  expect(worker.y).toBe(y);
  for (let i = 0; i < 120; i++) worker.update(FRAME, { x: 1, y: 0 }, 400);
  expect(worker.x).toBe(385);
  worker.destroy({ children: true });
});

it('lets a new block jump onto the load from its very first frame', () => {
  const worker = new PlayerWorker();
  const bag = (identity: string) => ({ identity, assetKey: 'Carrot', color: 0, label: '', priority: 0, sizeCells: 1 });
  const blocks = () => worker.getChildByLabel('carried-stack', true)?.children[0]?.children ?? [];
  const alphas = () => blocks().map(({ alpha }) => alpha);
  worker.setBackpackStack([bag('old')]);
  const size = blocks()[0]?.scale.x;
  worker.setBackpackStack([bag('old'), bag('new')], true);
  expect(alphas()).toEqual([1, 0.55]);
  for (let i = 0; i < 30; i++) worker.update(FRAME, { x: 0, y: 0 });
  expect(alphas()).toEqual([1, 1]);
  expect(blocks()[0]?.scale.x, 'a block that does not jump has its size at once').toBe(size);
  worker.destroy({ children: true });
});

it('strikes once in every step of the harvest, and only with a tool in his hand', () => {
  const worker = new PlayerWorker();
  const onStrike = vi.fn();
  worker.setTreeHitEventHandler(onStrike);
  const workFor = (seconds: number) => {
    for (let i = 0; i < Math.round(seconds / FRAME); i++) findSpine(worker)?.update(FRAME);
  };
  worker.setWorkingOverlay(true, 0.35);
  workFor(1);
  expect(onStrike).not.toHaveBeenCalled();
  worker.setWorkingOverlay(false);
  workFor(0.5);

  for (let step = 1; step <= 4; step++) {
    worker.setHarvestTool('axe');
    worker.setWorkingOverlay(true, 0.35, step % 2 ? 'working' : 'working-2');
    workFor(0.35);
    expect(onStrike).toHaveBeenCalledTimes(step);
  }
  worker.playDeath();
  worker.setWorkingOverlay(true, 0.35);
  workFor(1);
  expect(onStrike).toHaveBeenCalledTimes(4);
  expect(() => new PlayerWorker().setWorkingOverlay(true, 0)).toThrow('greater than zero');
  worker.destroy({ children: true });
});

it.each([
  ['stands', 0],
  ['runs on', 1],
])('strikes at the crop and not beside it while the worker %s', (_, steering) => {
  const worker = new PlayerWorker();
  const spine = findSpine(worker);
  const tool = spine?.skeleton.findBone('tool')?.appliedPose;
  if (!spine || !tool) throw new Error('The worker has no tool.');
  const strikes: number[] = [];
  let isStriking = false;
  worker.setTreeHitEventHandler(() => {
    isStriking = true;
  });
  worker.setHarvestTool('pickaxe');
  for (const distance of [-44, -26, -10, 10, 26, 44]) {
    for (let frame = 0; frame < 72; frame++) {
      worker.turnToWork(worker.x + distance);
      worker.setWorkingOverlay(true);
      worker.update(FRAME, { x: steering, y: 0 });
      spine.update(FRAME);
      if (!isStriking) continue;
      isStriking = false;
      const head = (tool.worldX + TOOL_LENGTH * tool.b) * spine.scale.x;
      strikes.push(Math.abs(head - distance));
    }
  }
  expect(strikes).toHaveLength(12);
  expect(Math.max(...strikes)).toBeLessThan(20);
  worker.destroy({ children: true });
});
