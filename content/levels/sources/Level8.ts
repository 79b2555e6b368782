import type { LevelDefinition } from '../../../src/game/levels/LevelDefinition.ts';
import { bedsUnder, byColumn, evenSteps, readPicture } from '../CropPicture.ts';
import { parsePoints } from '../Frames.ts';
import { BED_COLOR, GROUND_COLOR } from '../GridLevel.ts';
import { levelHead } from '../LevelHead.ts';
import { placeEnemies } from '../PlacedThings.ts';
import { twoDigits } from '../SharedDecor.ts';

/** The largest picture: 16 Carrots in its four corners, as far from the gate as can be. */
export function level8(): LevelDefinition {
  const cells = readPicture(PICTURE, { x: evenSteps(180, 90, 17), y: evenSteps(150, 55, 29) });
  return {
    ...levelHead(8, 115),
    groundColor: GROUND_COLOR,
    worldWidth: 1800,
    worldHeight: 1800,
    gate: { x: 834, y: 948, width: 132, height: 54 },
    obstacles: [],
    cropPlacements: byColumn(cells).map(({ cropType, x, y, isOnBed }, index) => ({
      id: `level-19-crop-${String(index + 1).padStart(3, '0')}`,
      cropType,
      x: x + stepAside(x, y),
      y,
      awakeningTier: 0,
      ...(isOnBed && { gardenBedStyle: true }),
    })),
    enemies: placeEnemies('level-8', [
      ['mqj6x6yh-1', 'chomp', 50, 169.0358231707317, 110.12766768292683],
      ['mqj6x8rr-2', 'furrball', 50, 1635.594512195122, 98.17073170731707],
      ['mqj6xdyr-3', 'chomp', 50, 1647.046493902439, 1707.9363567073171],
      ['mqj6xm6n-4', 'furrball', 50, 153.77286585365854, 1715.2534298780488],
    ]),
    groundRegions: bedsUnder(cells, { width: 56, reach: 28 }).map((bed, index) => ({
      id: `level-19-bed-${twoDigits(index + 1)}`,
      ...bed,
      cornerRadius: 18,
      color: BED_COLOR,
      alpha: 0.86,
    })),
    groundDecor: [],
    grassClumps: [],
    boundaryStrokes: [
      { id: 'level-19-boundary-top-outer', points: parsePoints('50,45 1750,45'), density: 5 },
      { id: 'level-19-boundary-bottom-outer', points: parsePoints('50,1755 1750,1755'), density: 5 },
      { id: 'level-19-boundary-left-outer', points: parsePoints('45,50 45,1750'), density: 5 },
      { id: 'level-19-boundary-right-outer', points: parsePoints('1755,50 1755,1750'), density: 5 },
    ],
    goal: [{ cropType: 'Carrot', count: 16 }],
    pickupPlacements: [],
    grassStrokes: [],
    lanterns: [],
    roadCells: [],
    waterCells: [],
  };
}

/** The Mushrooms at both ends of the burrow's sill stand at the far side of their beds, so that they hide none of it. */
const stepAside = (x: number, y: number): number => (y === 1030 && Math.abs(x - 900) === 90 ? (x < 900 ? -14 : 14) : 0);

const PICTURE = `
  WWWWWWWmmmWWWWWWW
  WWrWWWmmmmmWWWrWW
  WtrtWmtttttmWtrtW
  WtrtWtccccctWtrtW
  WWrWtccccccctWrWW
  WWWtccccccccctWWW
  WWWtccpppppcctWWW
  WptccpppppppcctpW
  WptccpppppppcctpW
  WptccppptpppcctpW
  WttccpptmtppccttW
  WttccpttmttpccttW
  WttccptmmmtpccttW
  WttccppmmmppccttW
  Wtccctpm.mptccctW
  Wtccctp...ptccctW
  Wtccctpm.mptccctW
  WttcctpmmmptccttW
  WttccttmmmttccttW
  WptccpttmttpcctpW
  WptccpptmtppcctpW
  WptccppptpppcctpW
  WWWtcpppppppctWWW
  WWWtcpppppppctWWW
  WWrWtccccccctWrWW
  WtrtWtccccctWtrtW
  WtrtWctttttcWtrtW
  WWrWWWcctccWWWrWW
  WWWWWWWtttWWWWWWW
`;
