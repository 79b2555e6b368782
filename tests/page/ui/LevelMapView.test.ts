/*
 * Checks how a map on screen changes from the things of one level to those of another. The first
 * test builds a map for the menu level, applies one move, lets three seconds pass and counts the
 * views under 'level-map-visuals', both all of them and those that were there before the move. The
 * expected counts come from the keys that `createDescriptors` lists for the two levels. The second
 * test compares the road after a transition with that of a map built for the new level from the
 * start.
 */
import { Sprite } from 'pixi.js';
import { beforeAll, expect, it } from 'vitest';
import { loadPictures } from '../../../src/game/engine/pictures/Pictures.ts';
import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { MENU_LEVEL } from '../../../src/game/levels/MenuLevel.ts';
import { createDescriptors } from '../../../src/game/ui/home/LevelMapItems.ts';
import { LevelMapView } from '../../../src/game/ui/home/LevelMapView.ts';
import { findNode } from './TestStage.ts';

beforeAll(loadPictures);

/** A level with one thing of each kind, of which some are also on the menu's map. */
const NEXT_LEVEL: LevelDefinition = {
  ...MENU_LEVEL,
  id: 'next',
  boundaryStrokes: [],
  obstacles: [{ id: 'oak', kind: 'tree', x: 300, y: 300, width: 100, height: 60, awakeningTier: 0 }],
  groundRegions: [{ id: 'bed', x: 700, y: 700, width: 120, height: 80, color: 0x7a4a2a }],
  roadCells: MENU_LEVEL.roadCells?.slice(0, 3),
  grassClumps: [{ id: 'menu-grass-1', x: 286, y: 642 }],
};

const keysOf = (level: Readonly<LevelDefinition>) => createDescriptors(level).map(({ key }) => key);
const sharedKeys = () => keysOf(MENU_LEVEL).filter((key) => keysOf(NEXT_LEVEL).includes(key));

const ROAD_Z = 12;

/** Returns the position and the picture of each road tile. */
function roadTiles(map: LevelMapView): string[] {
  const { children } = findNode(map, 'level-map-visuals');
  const tiles = children.filter((view) => view instanceof Sprite).filter(({ zIndex }) => zIndex === ROAD_Z);
  // Sorted, because a map that has changed levels may hold its tiles in another order than a new
  // one.
  return tiles.map(({ position, texture }) => `${position} ${texture.frame}`).sort();
}

function pass(map: LevelMapView, seconds: number): void {
  // Small steps, as from frame to frame: 3 seconds make about 60 updates.
  for (let t = 0; t < seconds; t += 0.05) map.update(0.05);
}

interface Move {
  move: (map: LevelMapView) => void;
  /** Keys of all things on the map afterwards, and of those that never left it. */
  left: () => readonly string[];
  /**
   * Left out where the move brings nothing new: every view that remains must then be one of the
   * first ones.
   */
  kept?: () => readonly string[];
}

it.each<[string, Move]>([
  ['to the same level', { move: (map) => map.transitionTo(MENU_LEVEL), left: () => keysOf(MENU_LEVEL) }],
  [
    'to another level',
    { move: (map) => map.transitionTo(NEXT_LEVEL), left: () => keysOf(NEXT_LEVEL), kept: sharedKeys },
  ],
  [
    'back, before all things have come and gone',
    {
      move: (map) => {
        map.transitionTo(NEXT_LEVEL);
        // Turns back in the middle of the change. Only the views of shared keys may survive this;
        // the menu's other things must return as new views.
        pass(map, 0.6);
        map.transitionTo(MENU_LEVEL);
      },
      left: () => keysOf(MENU_LEVEL),
      kept: sharedKeys,
    },
  ],
  [
    'out of the way of a run',
    { move: (map) => map.animateOutMenuWorldItems(1), left: () => ['ground:menu', 'entrance:menu:main'] },
  ],
  [
    'out, except for what lies flat',
    {
      move: (map) => map.animateOutMenuDecor(1),
      left: () => keysOf(MENU_LEVEL).filter((key) => !/^(decor|grass):/.test(key)),
    },
  ],
  [
    'on without the entrance that a run has taken',
    {
      move: (map) => map.takeMainEntrance()?.destroy({ children: true }),
      left: () => keysOf(MENU_LEVEL).filter((key) => !key.startsWith('entrance:')),
    },
  ],
])('moves %s', (_name, { move, left, kept = left }) => {
  const map = new LevelMapView(MENU_LEVEL);
  const visuals = findNode(map, 'level-map-visuals');
  const before = new Set(visuals.children);
  expect(before.size).toBe(new Set(keysOf(MENU_LEVEL)).size);
  move(map);
  pass(map, 3);
  expect(map.transitionActive).toBe(false);
  expect(visuals.children).toHaveLength(left().length);
  expect(visuals.children.filter((view) => before.has(view))).toHaveLength(kept().length);
  // No view may stay half faded once the transition is over.
  expect(Math.min(...visuals.children.map(({ alpha }) => alpha))).toBeGreaterThan(0.9);
  map.destroy({ children: true });
});

it.each([
  ['in a wider world', { ...MENU_LEVEL, id: 'wide', worldWidth: 1456 }],
  ['that is shorter', NEXT_LEVEL],
])('shows the whole road of a level %s', (_name, level) => {
  const map = new LevelMapView(MENU_LEVEL);
  map.transitionTo(level);
  pass(map, 3);
  expect(roadTiles(map)).toEqual(roadTiles(new LevelMapView(level)));
});
