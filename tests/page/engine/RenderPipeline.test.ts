import type { WebGLRenderer } from 'pixi.js';
import { Application, Graphics } from 'pixi.js';
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { setSectionTimingSink } from '../../../src/game/core/ProfilerHooks.ts';
import type { PostProcessState } from '../../../src/game/engine/rendering/PostProcessState.ts';
import { RenderPipeline } from '../../../src/game/engine/rendering/RenderPipeline.ts';

const FIELD = [140, 160, 100];
const NIGHT: Partial<PostProcessState> = { nightStrength: 1, brightness: 0.6, vignetteAlpha: 1 };
const CENTER = { x: 195, y: 422 };
const CORNER = { x: 2, y: 2 };

const application = new Application<WebGLRenderer>();
let pipeline: RenderPipeline;

const square = (color: number, alpha = 1): Graphics => new Graphics().rect(0, 0, 390, 844).fill({ color, alpha });

/** Draws one frame and reads a pixel before the browser clears the canvas. */
function pixelAt({ x, y }: { x: number; y: number }): number[] {
  pipeline.render();
  const { gl } = application.renderer;
  const pixel = new Uint8Array(4);
  gl.readPixels(x, 843 - y, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
  return [...pixel.slice(0, 3)];
}

const brightness = (pixel: number[]): number => pixel.reduce((sum, channel) => sum + channel, 0);

beforeAll(async () => {
  await application.init({ width: 390, height: 844, preference: ['webgl'], autoStart: false });
  application.canvas.style.cssText = 'position: fixed; left: 0; top: 0';
  document.body.append(application.canvas);
  pipeline = new RenderPipeline(application);
  pipeline.install();
});
beforeEach(() => {
  for (const root of [pipeline.worldRoot, pipeline.lightRoot, pipeline.uiRoot]) root.removeChildren();
  pipeline.resetPostProcessState();
  pipeline.worldRoot.addChild(square(0x8ca064));
});
afterAll(() => {
  pipeline.destroy();
  application.destroy(true);
});

it('shows the world as it is by day, even under a lamp that is out', () => {
  expect(pixelAt(CENTER)).toEqual(FIELD);
  pipeline.lightRoot.addChild(square(0xffffff, 0));
  const graded = pixelAt(CENTER);
  graded.forEach((channel, i) => {
    expect(Math.abs(channel - (FIELD[i] ?? 0))).toBeLessThanOrEqual(1);
  });
  pipeline.worldRoot.removeChildren();
  pipeline.lightRoot.removeChildren();
  expect(pixelAt(CENTER)).toEqual([0x0d, 0x15, 0x12]);
});

it('darkens the night, most of all in the corners, and gives the colours back under a lamp', () => {
  Object.assign(pipeline.postProcessState, NIGHT);
  const dark = pixelAt(CENTER);
  const darkCorner = pixelAt(CORNER);
  pipeline.lightRoot.addChild(square(0xffd27a));
  const lit = pixelAt(CENTER);
  expect(brightness(dark)).toBeLessThan(0.8 * brightness(FIELD));
  expect(dark[2]).toBeGreaterThan(((dark[0] ?? 0) * 100) / 140);
  expect(brightness(darkCorner)).toBeLessThan(0.2 * brightness(dark));
  expect(brightness(lit)).toBeGreaterThan(1.2 * brightness(dark));
});

it('leaves figures the colours of the day, except where scenery hides them', () => {
  const figure = new Graphics().rect(100, 300, 200, 200).fill(0xc86432);
  const tree = new Graphics({ roundPixels: true }).rect(100, 300, 50, 200).fill(0xc86432);
  pipeline.worldRoot.addChild(figure, tree);
  Object.assign(pipeline.postProcessState, { ...NIGHT, figureColors: 1 });
  const [red = 0, green = 0, blue = 0] = pixelAt(CENTER);
  expect([red / 200, green / 100, blue / 50].every((share) => share > 0.9 && share < 1.1)).toBe(true);
  expect(brightness(pixelAt({ x: 125, y: 400 }))).toBeLessThan(0.8 * (200 + 100 + 50));
});

it('draws the UI ungraded on top, and taps reach it', () => {
  Object.assign(pipeline.postProcessState, NIGHT);
  const onTap = vi.fn();
  const button = new Graphics({ eventMode: 'static' }).rect(150, 400, 90, 50).fill(0xff8040);
  button.on('pointertap', onTap);
  pipeline.uiRoot.addChild(button);
  expect(pixelAt(CENTER)).toEqual([0xff, 0x80, 0x40]);

  for (const type of ['pointerdown', 'pointerup']) {
    const tap = { pointerId: 1, isPrimary: true, bubbles: true, clientX: CENTER.x, clientY: CENTER.y };
    application.canvas.dispatchEvent(new PointerEvent(type, tap));
  }
  expect(onTap).toHaveBeenCalledOnce();
});

it('reports its four passes in order', () => {
  const passes: string[] = [];
  setSectionTimingSink((label) => passes.push(label));
  pipeline.render();
  setSectionTimingSink(null);
  expect(passes).toEqual(['render-world', 'render-light', 'render-post', 'render-ui']);
  expect(() => pipeline.install()).toThrow('Burrowlark render pipeline is already installed.');
});
