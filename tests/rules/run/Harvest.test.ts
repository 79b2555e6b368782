/*
 * Checks which crop the worker harvests, how a crop left half harvested grows back, and when a
 * full backpack loses something. A simple crop with a circular pool stands in for the real node.
 * Time passes only through update, and chance comes from a mocked Math.random, so each result can
 * be worked out by hand. The spies are undone after each test, since otherwise a fixed random
 * number would leak into the next.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import type { Point } from '../../../src/game/core/Geometry.ts';
import type { CropPoolNode } from '../../../src/game/entities/crops/CropPoolNode.ts';
import { BackpackSpill } from '../../../src/game/screens/run/harvest/BackpackSpill.ts';
import { CropFinder } from '../../../src/game/screens/run/harvest/CropFinder.ts';
import { CropRegrowth } from '../../../src/game/screens/run/harvest/CropRegrowth.ts';

afterEach(() => vi.restoreAllMocks());

/** A crop of four plants, some of which are harvested. Its pool is centred on its position. */
class TestCrop {
  readonly spawn: { id: string; crop: { type: string } };
  harvested = 0;
  glow = 0;

  /**
   * The crops differ only in position, type and pool radius. The id is made from the position.
   */
  constructor(
    readonly x: number,
    readonly y: number,
    type = 'Carrot',
    private readonly radius = 58,
  ) {
    this.spawn = { id: `${x}:${y}`, crop: { type } };
  }

  /**
   * The cast is needed because the class has only the members that these tests use, not all of a
   * CropPoolNode.
   */
  static at(x: number, y: number, type?: string, radius?: number): CropPoolNode & TestCrop {
    return new TestCrop(x, y, type, radius) as CropPoolNode & TestCrop;
  }

  isFullyHarvested = () => this.harvested === 4;
  getPoolRadius = () => this.radius;
  resetHarvestedPieces = () => {
    this.harvested = 0;
    return 0;
  };
  /**
   * Keeps the last value it was given, so tests can read what the regrowth has shown.
   */
  setAbandonedCooldownProgress = (fraction: number) => {
    this.glow = fraction;
  };
  /**
   * Writes into the object of the caller and returns the same one.
   */
  writePoolCenter = <T extends Point>(out: T): T => {
    out.x = this.x;
    out.y = this.y;
    return out;
  };
}

describe('the choice of a crop', () => {
  // The set names crops to be passed over; most calls pass over none.
  const NONE = new Set<CropPoolNode>();

  function createField(...crops: CropPoolNode[]): CropFinder {
    const finder = new CropFinder();
    for (const crop of crops) finder.add(crop);
    return finder;
  }

  it('is the nearest in whose pool the worker stands, and of equals the older', () => {
    const [left, right, far] = [TestCrop.at(0, 0), TestCrop.at(40, 0), TestCrop.at(400, 0)];
    const finder = createField(left, right, far);
    // At x = 21 the right crop is 19 away and the left 21. At x = 20 both are 20 away, and the one
    // added first wins, unless it is passed over or fully harvested.
    expect(finder.findHarvestable({ x: 21, y: 0 }, NONE)).toBe(right);
    expect(finder.findHarvestable({ x: 20, y: 0 }, NONE)).toBe(left);
    expect(finder.findHarvestable({ x: 20, y: 0 }, new Set([left]))).toBe(right);
    left.harvested = 4;
    expect(finder.findHarvestable({ x: 20, y: 0 }, NONE)).toBe(right);
    // The edge of the pool counts as inside: 400 - 342 = 58 is exactly the radius, and 58.1 is too
    // far.
    expect(finder.findHarvestable({ x: 342, y: 0 }, NONE)).toBe(far);
    expect(finder.findHarvestable({ x: 341.9, y: 0 }, NONE)).toBeNull();
  });

  it('shows beforehand what the worker is about to reach', () => {
    const crop = TestCrop.at(0, 0);
    const finder = createField(crop);
    // The preview covers a ring of 20 beyond the pool. At 58 the worker already stands in the
    // pool, so nothing is announced.
    expect([58, 58.1, 78, 78.1].map((x) => finder.findPreview({ x, y: 0 }))).toEqual([null, crop, crop, null]);
  });

  it('finds rare crops across the whole field, until they are gone', () => {
    const [near, far] = [TestCrop.at(500, 0, 'Diamond'), TestCrop.at(-900, 0, 'Diamond')];
    const finder = createField(TestCrop.at(0, 0), far, near);
    // The carrot is nearer than both diamonds but is not rare, and neither distance, 500 or 900,
    // is too far.
    expect(finder.findRare({ x: 0, y: 0 })).toBe(near);
    finder.remove(near);
    expect(finder.findRare({ x: 0, y: 0 })).toBe(far);
  });

  it('misses none on a crowded field', () => {
    // The multiplications spread 400 crops over the field without chance, so a failure can be
    // repeated.
    const crops = Array.from({ length: 400 }, (_, i) => TestCrop.at((i * 149) % 1100, (i * 331) % 1100, 'Tree', 71));
    const finder = createField(...crops);
    for (let i = 0; i < 100; i++) {
      const worker = { x: (i * 257) % 1100, y: (i * 71) % 1100 };
      const distance = ({ x, y }: Point) => Math.hypot(x - worker.x, y - worker.y);
      // The finder is compared with a plain search over all crops. The sort is stable, so of two
      // equally near crops the older comes first, which is the rule of the finder too.
      const nearest = crops.toSorted((a, b) => distance(a) - distance(b))[0];
      expect(finder.findHarvestable(worker, NONE)).toBe(nearest && distance(nearest) <= 71 ? nearest : null);
    }
  });
});

describe('a crop that is half harvested', () => {
  const INSIDE = { x: 10, y: 0 };
  const OUTSIDE = { x: 60, y: 0 };

  function createCrop() {
    const crop = TestCrop.at(0, 0);
    const regrown: CropPoolNode[] = [];
    const regrowth = new CropRegrowth((node) => regrown.push(node));
    crop.harvested = 1;
    // The crop is watched after one of its four plants is taken, as only a partly harvested crop
    // has something to grow back.
    regrowth.watch(crop);
    return { crop, regrowth, regrown };
  }

  it('grows back once the worker has been away for a second', () => {
    const { crop, regrowth, regrown } = createCrop();
    // Time spent within the pool does not count, however long it is.
    regrowth.update(5, INSIDE);
    regrowth.update(0.75, OUTSIDE);
    // The glow is the part of the second that remains: 1 - 0.75 = 0.25.
    expect(crop).toMatchObject({ harvested: 1, glow: 0.25 });
    regrowth.update(0.1, INSIDE);
    expect(crop.glow).toBe(0);
    // Coming back has reset the time. Had the earlier 0.75 been kept, the total would be 1.5 and
    // the crop would have grown back here.
    regrowth.update(0.75, OUTSIDE);
    expect(crop.harvested).toBe(1);
    regrowth.update(0.25, OUTSIDE);
    expect(crop.harvested).toBe(0);
    regrowth.update(2, OUTSIDE);
    // The callback came once, although two more seconds passed after the crop had grown back.
    expect(regrown).toEqual([crop]);
  });

  it('stays gone once all of it is harvested', () => {
    const { crop, regrowth, regrown } = createCrop();
    // The rest is taken while the crop is already watched, so the regrowth has to look at its
    // state again instead of trusting the one at the start.
    crop.harvested = 4;
    regrowth.update(2, OUTSIDE);
    expect(crop.harvested).toBe(4);
    expect(regrown).toEqual([]);
  });
});

describe('a backpack that is nearly full', () => {
  /** Returns the seconds, in steps of 0.5, at which something falls out of the backpack. */
  function walk(seconds: number, { fullness = 1, isMoving = true, roll = 0 }): number[] {
    // A roll of 0 lets every chance succeed, which leaves only the timing to be tested. A roll of
    // 0.25 is already too high for a spill.
    vi.spyOn(Math, 'random').mockReturnValue(roll);
    const spill = new BackpackSpill(1);
    const steps = Array.from({ length: seconds * 2 }, (_, i) => (i + 1) / 2);
    // The filter calls update once for each step and in order, and the spill keeps its time
    // between the calls. In 20 seconds the losses come at 4.5, 10.5 and 16.5; the next would be at
    // 22.5.
    return steps.filter(() => spill.update(0.5, fullness, isMoving));
  }

  it.each([
    ['after 4.5 seconds of walking, then every 6', {}, [4.5, 10.5, 16.5]],
    ['never while he stands', { isMoving: false }, []],
    ['never below three quarters', { fullness: 0.74 }, []],
    ['only by chance', { roll: 0.25 }, []],
  ])('loses something %s', (_, walking, expected) => {
    expect(walk(20, walking)).toEqual(expected);
  });

  it('holds what it has with the upgrade that rules spills out', () => {
    vi.spyOn(Math, 'random').mockReturnValue(0);
    // The other conditions are as favourable to a loss as they can be: a full backpack, a moving
    // worker, a long time and a roll of 0.
    expect(new BackpackSpill(0).update(100, 1, true)).toBe(false);
  });
});
