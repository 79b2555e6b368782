import { expect, test } from 'vitest';
import { planFenceObstacle } from '../../../src/game/levels/FencePlan.ts';
import type { ObstaclePlacement } from '../../../src/game/levels/LevelDefinition.ts';

function fence(id: string, x: number, y: number, width: number, height: number): ObstaclePlacement {
  return { id, kind: 'fence', x, y, width, height };
}

const row = fence('row', 100, 100, 200, 24);
/** Centre of the row's last piece. */
const ROW_END = 200 + 120 - 49.44 / 2;

test('a horizontal fence covers its length with whole pieces', () => {
  const plan = planFenceObstacle(row);
  expect(plan.pieces.map((piece) => piece.assetKey)).toEqual([
    'horizontalLeft',
    'horizontalMid',
    'horizontalMid',
    'horizontalMid',
    'horizontalRight',
  ]);
  expect(plan.localBounds.left).toBeCloseTo(-120);
  expect(plan.localBounds.right).toBeCloseTo(120);
  expect(plan.cullBounds.right).toBeCloseTo(132);
});

test.each([
  { name: 'alone', post: fence('post', 280, 500, 24, 300), mids: 2, top: -149.76, x: 0 },
  { name: 'hanging from the row', post: fence('post', 280, 120, 24, 300), mids: 1, top: -92.76, x: ROW_END - 292 },
  { name: 'standing on the row', post: fence('post', 280, -200, 24, 300), mids: 2, top: -149.76, x: ROW_END - 292 },
  { name: 'beside the row', post: fence('post', 400, 120, 24, 300), mids: 2, top: -149.76, x: 0 },
  { name: 'too short to hang', post: fence('post', 280, 120, 24, 40), mids: 0, top: -77.76, x: 0 },
])('a vertical fence $name', ({ post, mids, top, x }) => {
  const { pieces } = planFenceObstacle(post, undefined, [row, post, fence('other', 280, 120, 24, 300)]);
  expect(pieces).toHaveLength(mids + 2);
  expect(pieces[0]?.y).toBeCloseTo(top);
  expect(pieces[0]?.x).toBeCloseTo(x);
});
