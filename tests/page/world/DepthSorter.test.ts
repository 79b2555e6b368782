/*
 * Checks which of two layers a thing lands in, in what order it is drawn there, and when it is
 * hidden because the camera cannot see it. Each test gets fresh layers and a fresh sorter,
 * registers bare containers and then calls update with the worker's depth and a view. The results
 * are read from each container's parent and its renderable flag, so nothing has to be drawn.
 */
import { Container } from 'pixi.js';
import { beforeEach, expect, it } from 'vitest';
import type { DepthItem } from '../../../src/game/world/DepthSorter.ts';
import { DepthSorter } from '../../../src/game/world/DepthSorter.ts';

/**
 * Offsets from the position of the view, not places in the world.
 */
const BOX = { left: -10, right: 10, top: -20, bottom: 0 };

let back: Container;
let front: Container;
let sorter: DepthSorter;

beforeEach(() => {
  back = new Container();
  front = new Container();
  sorter = new DepthSorter(back, front);
});

function standAt(x: number, y: number, options: Partial<DepthItem> = {}): Container {
  const view = new Container({ x, y });
  // The options are spread last, so a test can replace getDepthY. The worker stands at depth 100
  // when things register.
  sorter.register({ view, getDepthY: () => view.y, ...options }, 100);
  return view;
}

function viewFrom(left: number, top: number) {
  const paddings = { paddingLeft: 32, paddingRight: 32, paddingTop: 48, paddingBottom: 56 };
  return { left, top, right: left + 390, bottom: top + 844, ...paddings };
}

it('puts things behind the worker or in front of him, the nearest on top', () => {
  const level = standAt(0, 100);
  const near = standAt(0, 300);
  const below = standAt(0, 101);
  // A tie goes behind the worker: depth 100 is put in the back layer, 101 in the front one.
  expect([level.parent, near.parent, below.parent]).toEqual([back, front, front]);

  sorter.update(200, viewFrom(0, 0));
  expect([level.parent, near.parent, below.parent]).toEqual([back, front, back]);
  near.y = 50;
  sorter.update(200, viewFrom(0, 0));
  // Pixi sorts children when it renders, which never happens here, so the test sorts by hand. The
  // depths are then 50, 100 and 101.
  back.sortChildren();
  expect(back.children).toEqual([near, level, below]);
});

it('hides fixed things out of view, forgets about them, and finds them again', () => {
  let asked = 0;
  const tree = standAt(1000, 1000, {
    cullBounds: BOX,
    indexedCull: true,
    getDepthY: () => {
      asked++;
      return 1000;
    },
  });
  sorter.update(0, viewFrom(0, 0));
  expect(tree.renderable).toBe(false);

  // Registering and hiding may ask for the depth. From here on, a hidden thing must cost no
  // question at all.
  asked = 0;
  sorter.update(0, viewFrom(0, 0));
  expect(asked).toBe(0);

  sorter.update(0, viewFrom(800, 800));
  expect(tree.renderable).toBe(true);
  sorter.update(0, viewFrom(3000, 0));
  expect(tree.renderable).toBe(false);
});

it('reaches as far as the largest padding of a fixed thing', () => {
  const tall = standAt(100, 1400, { cullBounds: { ...BOX, paddingBottom: 600 }, indexedCull: true });
  const short = standAt(100, 1400, { cullBounds: BOX, indexedCull: true });
  // The view ends at 844 and both boxes begin at 1400 - 20 = 1380. With its padding of 600 the
  // tall one is reached at 1444, while the short one, with the view's 56, is not at 900. The index
  // must search far enough for the first and still judge the second by its own padding.
  sorter.update(0, viewFrom(0, 0));
  expect([tall.renderable, short.renderable]).toEqual([true, false]);
});

it('looks at everything without its index, and at no box without a view', () => {
  const far = standAt(5000, 5000, { cullBounds: BOX, indexedCull: true });
  sorter.update(0, viewFrom(0, 0));
  // False turns the index off, so the thing is found although the view has leapt far away.
  sorter.update(0, viewFrom(4900, 4900), false);
  expect(far.renderable).toBe(true);
  sorter.update(0, viewFrom(0, 0), false);
  expect(far.renderable).toBe(false);
  sorter.update(0, null);
  expect(far.renderable).toBe(true);
});

it('leaves what it may not cull and what hides itself', () => {
  const unbounded = standAt(9000, 0);
  // It stands within the view, so only its own answer can hide it.
  const shy = standAt(0, 0, { cullBounds: BOX, isRenderable: () => false });
  sorter.update(0, viewFrom(0, 0));
  expect([unbounded.renderable, shy.renderable]).toEqual([true, false]);
});

it('gives a removed view back as it came', () => {
  const tree = standAt(2000, 0, { cullBounds: BOX, indexedCull: true });
  sorter.update(0, viewFrom(0, 0));
  sorter.remove(tree);
  expect([tree.parent, tree.renderable]).toEqual([null, true]);
  // This view covers x 2000, so a tree that was still in the index would be put back into a layer.
  sorter.update(0, viewFrom(1900, 0));
  expect(tree.parent).toBeNull();

  const stranger = new Container();
  front.addChild(stranger);
  // It was never registered, yet it is taken out of its parent all the same.
  sorter.remove(stranger);
  expect(stranger.parent).toBeNull();
});
