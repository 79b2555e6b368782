import type { Point, Rect } from '../../../core/Geometry.ts';
import { distanceBetween } from '../../../core/Geometry.ts';
import { hashToUnit } from '../../../core/Hashing.ts';
import { PointGrid } from '../../../core/PointGrid.ts';
import { isTreePlacement } from '../../../levels/CropPlacements.ts';
import { computeFtueCropPositions } from '../../../levels/FtueCropPositions.ts';
import type { LevelDefinition } from '../../../levels/LevelDefinition.ts';
import type { RoadGrid } from '../../../levels/LevelGrid.ts';
import { createRoadGrid, roadCellCenter, sortRoadCells } from '../../../levels/LevelGrid.ts';

/** Minimum distances of plants from the edge of the world, the gate, the centres of road tiles, and obstacles. */
const CLEARANCE = { worldEdge: 28, gate: 92, road: 54, obstacle: 18 };

export interface ForestSpot extends Point {
  /** Index of the spot's first random number. The look of the plant uses later ones. */
  draw: number;
}

export interface ForestScatter {
  seed: number;
  /** Number of plants per tree, and number of places that are tried per plant. */
  perTree: number;
  triesEach: number;
  /** Minimum distance from any crop. */
  cropClearance: number;
  firstDraw: number;
  drawsPerTry: number;
}

/** Finds places for grass, flowers and rocks around the trees of a level; the same places in every run. */
export class ForestFloor {
  private readonly trees: readonly Readonly<Point>[];
  private readonly crops = new PointGrid<Readonly<Point>>(CLEARANCE.gate);
  private readonly cropsNearby: Readonly<Point>[] = [];
  private readonly roadPoints: readonly Readonly<Point>[];

  constructor(
    private readonly level: Readonly<LevelDefinition>,
    private readonly world: Readonly<{ worldWidth: number; worldHeight: number }>,
  ) {
    const { cropPlacements, isTutorial, gate, roadCells } = level;
    this.trees = cropPlacements.filter(isTreePlacement);
    const crops = isTutorial
      ? [...cropPlacements, ...Object.values(computeFtueCropPositions(gate)).flat()]
      : cropPlacements;
    for (const crop of crops) this.crops.add(crop);
    this.roadPoints = getRoadSamplePoints(createRoadGrid(world.worldWidth, world.worldHeight, roadCells));
  }

  scatter({ seed, perTree, triesEach, cropClearance, firstDraw, drawsPerTry }: Readonly<ForestScatter>): ForestSpot[] {
    const spots: ForestSpot[] = [];
    const wanted = Math.round(this.trees.length * perTree);
    for (let attempt = 0; attempt < wanted * triesEach && spots.length < wanted; attempt++) {
      const draw = firstDraw + attempt * drawsPerTry;
      const spot = { ...this.getTreeCropForestScatterPosition(seed, draw), draw };
      if (this.canPlaceTreeCropForestFloorDetail(spot, cropClearance)) spots.push(spot);
    }
    return spots;
  }

  /** Returns a random point on a flattened ring around one of the trees. */
  private getTreeCropForestScatterPosition(seed: number, draw: number): Point {
    const tree = this.trees[Math.floor(hashToUnit(seed, draw) * this.trees.length)] ?? { x: 0, y: 0 };
    const angle = hashToUnit(seed, draw + 1) * 2 * Math.PI;
    const distance = 38 + hashToUnit(seed, draw + 2) * 48;
    const aside = (hashToUnit(seed, draw + 3) - 0.5) * 18;
    return {
      x: tree.x + Math.cos(angle) * distance - Math.sin(angle) * aside,
      y: tree.y + Math.sin(angle) * distance * 0.78 + Math.cos(angle) * aside * 0.35,
    };
  }

  private canPlaceTreeCropForestFloorDetail(spot: Readonly<Point>, cropClearance: number): boolean {
    const { worldWidth, worldHeight } = this.world;
    const { gate, obstacles } = this.level;
    const edgeDistance = Math.min(spot.x, spot.y, worldWidth - spot.x, worldHeight - spot.y);
    return (
      edgeDistance >= CLEARANCE.worldEdge &&
      !isPointInsideExpandedRect(spot, gate, CLEARANCE.gate) &&
      this.crops
        .findAround(spot, cropClearance, this.cropsNearby)
        .every((crop) => distanceBetween(spot, crop) >= cropClearance) &&
      this.roadPoints.every((point) => distanceBetween(spot, point) >= CLEARANCE.road) &&
      !obstacles.some((obstacle) => isPointInsideExpandedRect(spot, obstacle, CLEARANCE.obstacle))
    );
  }
}

/** Returns the centre of every road tile. */
function getRoadSamplePoints(grid: Readonly<RoadGrid>): Point[] {
  return sortRoadCells(grid.cells).map(({ column, row }) => roadCellCenter(grid, column, row));
}

/** Points on the edge count as inside. */
export function isPointInsideExpandedRect({ x, y }: Readonly<Point>, rect: Readonly<Rect>, margin: number): boolean {
  return (
    x >= rect.x - margin &&
    x <= rect.x + rect.width + margin &&
    y >= rect.y - margin &&
    y <= rect.y + rect.height + margin
  );
}
