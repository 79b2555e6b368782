/*
 * Checks the badge that points to a target outside the view. One function takes the camera, the
 * player, the target and the covered areas and fills a given record with visibility, position,
 * arrow and distance.
 */
import { expect, it } from 'vitest';
import { GAMEPLAY_VIEW_HEIGHT } from '../../../src/game/core/GameConstants.ts';
import type { OffscreenPointerInput } from '../../../src/game/ui/effects/OffscreenPointerLayout.ts';
import { layoutOffscreenPointer } from '../../../src/game/ui/effects/OffscreenPointerLayout.ts';

/**
 * Starts from a target on the player's own spot in an unmoved view, so each case names only what
 * differs.
 */
function layOut(input: Partial<OffscreenPointerInput>) {
  const place = { x: 0, y: 0, graphicX: 0, graphicY: 0, rotation: 0, distanceMeters: 0 };
  const view = { cameraZoom: 1, cameraX: 0, cameraY: 0, playerX: 200, playerY: 300, covered: [] };
  return layoutOffscreenPointer(
    { targetX: 200, targetY: 300, ...view, ...input },
    { ...place, visible: false, isTargetInView: false },
  );
}

it('shows only while the target is out of the view, as the camera has it', () => {
  expect(layOut({ targetY: 34 }).visible).toBe(false);
  expect(layOut({ targetY: 33 }).visible).toBe(true);
  expect(layOut({ targetY: 34, pointsIntoView: true }).visible).toBe(true);
  // On the field this target is far below, but zoom and camera bring it into view, so the decision
  // has to use its place on the screen.
  expect(layOut({ targetY: 2000, cameraZoom: 0.5, cameraY: -600 }).visible).toBe(false);
});

it('keeps the badge in the free part of the view, clear of what the HUD covers', () => {
  expect(layOut({ targetX: 20, targetY: 5000 })).toMatchObject({ x: 98, y: GAMEPLAY_VIEW_HEIGHT - 98 });
  expect(layOut({ targetY: -5000 }).y).toBe(98);
  const covered = [{ x: 19, y: 107, width: 67, height: 73 }];
  expect(layOut({ targetY: -5000, covered }).y).toBe(98);
  // The card ends at 107 + 73 = 180, and the badge moves down to 64 below that. Straight above the
  // player, as in the case before, the card is not in the way.
  expect(layOut({ targetX: 20, targetY: -5000, covered })).toMatchObject({ x: 98, y: 244 });
});

it('points the way from the worker and counts the metres', () => {
  const right = layOut({ targetX: 475 });
  expect(right).toMatchObject({ graphicX: 42, graphicY: 0, rotation: Math.PI / 2, distanceMeters: 6 });
  // Even a distance of 10 units reads as 1 metre, not 0.
  expect(layOut({ playerX: 400, targetX: 410 }).distanceMeters).toBe(1);
  expect(() => layOut({ cameraX: Number.NaN })).toThrow('Run offscreen pointer cameraX must be finite.');
});
