/*
 * Checks the profiler against a real WebGL renderer: what it counts in a frame, what it finds
 * outside the screen, and that it removes its hooks when it stops. All tests share one application
 * and pipeline and run in order, so each one that adds sprites has to clear the world root again.
 * Nothing draws by itself, because the application does not start its ticker; a test renders or
 * moves the ticker on by hand.
 */
import type { WebGLRenderer } from 'pixi.js';
import { Application, Graphics, GraphicsContext, Sprite, Texture } from 'pixi.js';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { startSectionTimer } from '../../../src/game/core/ProfilerHooks.ts';
import { GlCallCounter } from '../../../src/game/devtools/profiler/GlCallCounter.ts';
import { OffscreenNodeScanner } from '../../../src/game/devtools/profiler/OffscreenNodeScanner.ts';
import { PerformanceInstrumentation } from '../../../src/game/devtools/profiler/PerformanceInstrumentation.ts';
import { RenderPipeline } from '../../../src/game/engine/rendering/RenderPipeline.ts';

const INDICES = 6;
/** Vertex data of one sprite: four corners of six 4-byte numbers. */
const BYTES = 4 * 6 * 4;

const application = new Application<WebGLRenderer>();
let pipeline: RenderPipeline;

beforeAll(async () => {
  await application.init({ width: 390, height: 844, preference: ['webgl'], autoStart: false });
  pipeline = new RenderPipeline(application);
  pipeline.install();
});
afterAll(() => {
  pipeline.destroy();
  application.destroy(true);
});

function addSprite(label: string, x = 0): Sprite {
  return pipeline.worldRoot.addChild(new Sprite({ texture: Texture.WHITE, label, x, width: 10, height: 10 }));
}

/** Lists the members of all objects that the profiler hooks into. */
function listOwnMembers(): string[][] {
  // A method laid over an inherited one adds a name to the object's own members. Equal lists
  // before and after therefore show that no such hook stayed behind.
  const { renderer } = application;
  const { batch, graphics, mesh, particle, tilingSprite } = renderer.renderPipes;
  return [renderer, renderer.gl, batch, graphics, mesh, particle, tilingSprite].map(Object.getOwnPropertyNames);
}

it('counts a scene of known size, and leaves no trace', () => {
  const [carrot] = [addSprite('carrot'), addSprite('carrot'), addSprite('carrot')];
  addSprite('lamp').blendMode = 'add';
  const pond = new GraphicsContext().rect(0, 0, 10, 10).fill(0x3399ff);
  // Keeps the pond out of the sprite batches, so that it needs a draw call of its own.
  pond.batchMode = 'no-batch';
  pipeline.worldRoot.addChild(new Graphics({ context: pond, label: 'pond' }));
  // The first frame creates and uploads what later frames reuse, such as the pond's shape. It is
  // drawn before counting starts, so that this does not add to the numbers.
  pipeline.render();

  const membersBefore = listOwnMembers();
  const counter = new GlCallCounter();
  counter.start(application.renderer);
  // One moved sprite is enough to send the vertex data of all four again: 4 * 96 = 384 bytes.
  carrot.x = 5;
  pipeline.render();
  const frame = counter.snapshotAndReset();
  // The indices are 6 for each of the four sprites, 6 for the pond and 6 for drawing the world to
  // the screen, 36 in all.
  expect(frame).toMatchObject({
    renderSubmissions: 4,
    // Three in the world, and one that draws the world to the screen.
    drawCalls: 4,
    drawElementIndices: 6 * INDICES,
    bufferUploadBytes: 4 * BYTES,
    clearCalls: 3,
  });
  const [world] = frame.renderPasses;
  expect(world).toMatchObject({ label: 'world', drawCalls: 3, unbatchedDrawCalls: 1, bufferUploadBytes: 4 * BYTES });
  const batches = world?.batchBreakdown.map((batch) => [batch.breakReason, batch.elementCount, ...batch.owners]);
  // The three carrots share a batch. The lamp's blend mode breaks it and starts a second one.
  expect(batches).toEqual([
    ['first', 3, 'burrowlark-render-world-root/carrot:3'],
    ['blend', 1, 'burrowlark-render-world-root/lamp:1'],
  ]);
  expect(world?.unbatchedBreakdown).toMatchObject([{ pipe: 'graphics', owner: 'burrowlark-render-world-root/pond' }]);

  counter.stop();
  pipeline.render();
  expect(counter.snapshotAndReset().drawCalls).toBe(0);
  expect(listOwnMembers()).toEqual(membersBefore);
  pipeline.worldRoot.removeChildren();
});

it('finds what is drawn outside the screen', () => {
  addSprite('seen', 100);
  // The sprites are 10 by 10 on a screen 390 wide. This one has 4 of its 10 columns outside, which
  // makes 40 square pixels, while the one at 500 is outside with all 100. The hidden one must not
  // count at all.
  addSprite('edge', -4);
  addSprite('lost', 500);
  addSprite('hidden', 500).visible = false;
  pipeline.render();
  const scan = new OffscreenNodeScanner(application).scan();
  expect(scan).toMatchObject({ outsideNodes: 1, partialOutsideNodes: 1 });
  expect(scan.topOffenders.map(({ label, areaOutside }) => [label, Math.round(areaOutside)])).toEqual([
    ['lost', 100],
    ['edge', 40],
  ]);
  pipeline.worldRoot.removeChildren();
});

it('shows itself and hooks into the game only while it is on', () => {
  const lines = vi.spyOn(console, 'info').mockImplementation(() => {});
  const profiler = new PerformanceInstrumentation(application, pipeline.uiRoot);
  const { ticker } = application;
  const callbacks = ticker.count;
  profiler.toggle();
  // A second start only answers with a notice and leaves the running measurement alone.
  expect(profiler.start()).toEqual(['perf already running (manual)']);
  const shown = pipeline.uiRoot.children.length;
  // Two steps of 20 ms each give the 2 frames and 0.04 seconds expected in the last line.
  ticker.update(ticker.lastTime + 20);
  ticker.update(ticker.lastTime + 20);
  profiler.toggle();
  // One child is shown while the profiler is on and none afterwards, the ticker has its old number
  // of callbacks, and the section timer returns 0 again.
  expect([shown, pipeline.uiRoot.children.length, ticker.count, startSectionTimer()]).toEqual([1, 0, callbacks, 0]);
  const stopped = lines.mock.calls.map(([line]) => String(line)).find((line) => line.includes('stopped'));
  expect(stopped).toContain('"label":"manual","frames":2,"seconds":0.04,');
});

it('goes on timing the graphics card after its context was lost', async () => {
  const { renderer } = application;
  const counter = new GlCallCounter();
  counter.start(renderer);
  // The graphics card answers some frames later, so this renders and looks again until a time
  // arrives.
  const waitForTimes = () =>
    vi.waitFor(() => {
      pipeline.render();
      expect(counter.snapshotAndReset().gpuPasses).not.toEqual([]);
    }, 60_000);
  await waitForTimes();
  // Must be fetched before the loss, because a lost context returns no extensions.
  const graphics = renderer.gl.getExtension('WEBGL_lose_context');
  const isBack = new Promise((resolve) => renderer.canvas.addEventListener('webglcontextrestored', resolve));
  // A context can be restored only after its loss was reported.
  renderer.canvas.addEventListener('webglcontextlost', () => setTimeout(() => graphics?.restoreContext()));
  graphics?.loseContext();
  await isBack;
  await waitForTimes();
  counter.stop();
});
