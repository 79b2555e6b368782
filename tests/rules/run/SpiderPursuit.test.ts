import { describe, expect, it } from 'vitest';
import { DEFAULT_GARDEN_BED_MODE } from '../../../src/game/levels/GardenBeds.ts';
import { PlayerTrail } from '../../../src/game/screens/run/threats/PlayerTrail.ts';
import {
  getOffscreenSpiderReinforcementPoints,
  rebuildGardenBedCropRowIndex,
} from '../../../src/game/screens/run/threats/SpiderReinforcements.ts';

const BEDS = DEFAULT_GARDEN_BED_MODE;

describe('the trail', () => {
  const sample = (trail: PlayerTrail, seconds: number) => trail.samplePlayerTrail(seconds, { x: 0, y: 0 });

  it('tells where the worker was, and nothing where there is none', () => {
    const trail = new PlayerTrail(BEDS);
    expect(sample(trail, 1)).toBeNull();
    for (const x of [0, 10, 20]) trail.record(0.1, { x, y: 5 });
    expect(sample(trail, -1)).toEqual({ x: 0, y: 5 });
    expect(sample(trail, 0.25)).toEqual({ x: expect.closeTo(15), y: 5 });
    expect(sample(trail, 9)).toEqual({ x: 20, y: 5 });
  });

  it('does not creep where the worker stood about', () => {
    const trail = new PlayerTrail(BEDS);
    trail.record(1, { x: 0, y: 0 });
    for (let i = 0; i < 40; i++) trail.record(0.1, { x: 1, y: 0 });
    trail.record(0, { x: 100, y: 0 });
    expect(sample(trail, 2)).toEqual({ x: 100, y: 0 });
  });

  it('forgets what is too long ago', () => {
    const trail = new PlayerTrail({ ...BEDS, maxTrailHistorySeconds: 2 });
    for (let x = 0; x <= 100; x += 10) trail.record(1, { x, y: 0 });
    expect(sample(trail, 0)).toEqual({ x: 80, y: 0 });
  });
});

describe('reinforcements', () => {
  const view = { left: 400, right: 790, top: 600, bottom: 1280 };
  const place = { row: 0, view, world: { width: 1200, height: 1800 }, player: { x: 600, y: 900 }, crowd: null };

  it('count bed rows from the left, however crooked', () => {
    const crops = [300, 100, 120, 310, 90].map((x, i) => ({ id: `${i}`, cropType: 'Carrot' as const, x, y: i }));
    expect(Object.fromEntries(rebuildGardenBedCropRowIndex(crops, 28))).toEqual({ 4: 0, 1: 0, 2: 0, 0: 1, 3: 1 });
  });

  it.each([
    ['below the view for the first row', place, { x: 583, y: 1352 }],
    ['above it for the next', { ...place, row: 1 }, { x: 582, y: 528 }],
    ['from where the others are', { ...place, crowd: { x: 500, y: 910 } }, { x: 328, y: 893 }],
    [
      'from the other side where the field ends',
      { ...place, view: { ...view, top: 1060, bottom: 1740 } },
      { x: 583, y: 988 },
    ],
  ])('come %s', (_, where, first) => {
    expect(getOffscreenSpiderReinforcementPoints(where, BEDS)[0]).toEqual(first);
  });
});
