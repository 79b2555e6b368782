/*
 * Steps one tuft of grass with a worker on either side, then far off, and reads its lean from the
 * middle of its bounds. The wind is set to 0, so only the worker can bend it.
 */
import { Texture } from 'pixi.js';
import { expect, it } from 'vitest';
import { ReactiveGrass } from '../../../src/game/world/decor/ReactiveGrass.ts';

const HERE = { left: 0, right: 390, top: 0, bottom: 844 };
const ELSEWHERE = { left: 2000, right: 2390, top: 0, bottom: 844 };
const FAR_AWAY = { x: 1500, y: 400 };

function step(grass: ReactiveGrass, seconds: number, worker: { x: number; y: number }, view = HERE): void {
  for (let time = 0; time < seconds; time += 1 / 60) grass.update(1 / 60, worker, view);
}

it('leans away from the worker, and is a still picture again when he has gone', () => {
  const texture = new Texture({ source: Texture.WHITE.source });
  const grass = new ReactiveGrass(texture, {
    x: 200,
    y: 400,
    scale: 40,
    mirrored: false,
    windPhase: 0,
    windStrength: 0,
  });
  // Cloned because Pixi may reuse the bounds object, and the comparison would then be with itself.
  const rest = grass.getLocalBounds().clone();
  const middle = (): number => grass.getLocalBounds().x + grass.getLocalBounds().width / 2;

  // The worker stands 20 px to the left of the tuft, so it must bend to the right.
  step(grass, 0.5, { x: 180, y: 400 });
  expect(middle()).toBeGreaterThan(2);
  step(grass, 0.5, { x: 220, y: 400 });
  expect(middle()).toBeLessThan(-2);
  step(grass, 3, FAR_AWAY);
  expect(grass.getLocalBounds().rectangle).toEqual(rest.rectangle);
  expect(grass.isRenderActive()).toBe(true);

  step(grass, 0.1, FAR_AWAY, ELSEWHERE);
  expect(grass.isRenderActive()).toBe(false);
});
