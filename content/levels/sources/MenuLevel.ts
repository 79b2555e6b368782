import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { DEFAULT_STAR_THRESHOLDS } from '../../../src/game/levels/StarThresholds.ts';
import { openFrame } from '../Frames.ts';
import { placeLanterns } from '../PlacedThings.ts';
import { fieldDecor } from '../SharedDecor.ts';
import { readTerrain } from '../TerrainMap.ts';

/** The farmyard behind the home screen: a cross of roads through the burrow, with nothing to harvest. */
export function menuLevel(): LevelDefinition {
  const { roadCells } = readTerrain(TERRAIN);
  return {
    id: 'menu',
    name: 'Main Menu',
    isTutorial: false,
    durationSeconds: 999,
    starThresholds: { ...DEFAULT_STAR_THRESHOLDS },
    groundColor: 0x94aa62,
    gate: { x: 534, y: 873, width: 132, height: 54 },
    obstacles: [],
    cropPlacements: [],
    enemies: [],
    groundRegions: [],
    groundDecor: fieldDecor('menu'),
    grassClumps: [
      { id: 'menu-grass-1', x: 286, y: 642 },
      { id: 'menu-grass-2', x: 904, y: 676 },
      { id: 'menu-grass-3', x: 334, y: 922 },
      { id: 'menu-grass-4', x: 864, y: 982 },
      { id: 'menu-grass-5', x: 468, y: 1118 },
      { id: 'menu-grass-6', x: 736, y: 1192 },
    ],
    lanterns: placeLanterns('menu', [
      ['mpvmhvgl-1', 511.1438160211267, 801.7358054577464, 2.81],
      ['mpvmhwa5-2', 693.873789612676, 805.8538732394366, 4.7],
      ['mpvmhxo8-3', 693.5601892605633, 994.0718529929577, 4.44],
      ['mpvmhypz-4', 511.28411091549293, 987.7420774647886, 2.14],
    ]),
    roadCells,
    boundaryStrokes: openFrame('menu'),
    goal: [],
  };
}

const TERRAIN = `
  ...........
  ...........
  ...........
  ...........
  .....=.....
  .....=.....
  =....=.....
  ..=======..
  .....=.....
  .....=.....
  .....=.....
`;
