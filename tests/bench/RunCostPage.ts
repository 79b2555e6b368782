import type { WebGLRenderer } from 'pixi.js';
import { Application } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../src/game/core/GameConstants.ts';
import { GlCallCounter } from '../../src/game/devtools/profiler/GlCallCounter.ts';
import { MovementInput } from '../../src/game/engine/input/MovementInput.ts';
import { RenderPipeline } from '../../src/game/engine/rendering/RenderPipeline.ts';
import { RunScreen } from '../../src/game/screens/RunScreen.ts';
import { preloadGameAssets } from '../../src/game/startup/AssetPreload.ts';
import { loadGameFont } from '../../src/game/startup/GameFont.ts';
import { createDefaultSaveData } from '../../src/game/systems/SaveData.ts';
import { getRunModifiers } from '../../src/game/systems/Upgrades.ts';
import { findLevel } from '../FindLevel.ts';

/** Averages per frame. */
export interface RunCost {
  stepMs: number;
  drawMs: number;
  /** The highest number in any frame. */
  drawCalls: number;
  /** Garbage from the run's own step, mostly numbers that the engine stores on the heap. */
  garbageBytes: number;
  /** Memory that is not freed again. */
  growthBytes: number;
}

declare global {
  interface Window {
    measureRun: (levelId: string) => Promise<RunCost>;
    /** `gc` and the exact `memory` exist only in Chromium with the switches of `launchBenchBrowser`. */
    gc?: () => void;
  }
  interface Performance {
    memory?: { usedJSHeapSize: number };
  }
}

const FRAME_SECONDS = 1 / 60;
/** Before the measurement, the page still compiles the script and the worker reaches new parts of the field. */
const WARM_UP_FRAMES = 6000;
const FRAMES = 1000;
/** Before the measurement, only one of this many frames is drawn. */
const WARM_UP_DRAWING = 20;
/** Low, because only the script's work is measured, not that of the software renderer in place of a graphics card. */
const RESOLUTION = 0.25;

const application = new Application<WebGLRenderer>();
const isReady = prepare();

async function prepare(): Promise<RenderPipeline> {
  const size = { width: DESIGN_WIDTH, height: DESIGN_HEIGHT, resolution: RESOLUTION };
  await application.init({ ...size, preference: ['webgl'], autoStart: false });
  await loadGameFont();
  await preloadGameAssets();
  const pipeline = new RenderPipeline(application);
  pipeline.install();
  application.ticker.stop();
  return pipeline;
}

window.measureRun = async (levelId) => {
  const pipeline = await isReady;
  const level = findLevel(levelId);
  const run = new RunScreen({
    input: new MovementInput(),
    level,
    // The backpack has room for the whole harvest, because crops that do not fit would pile up on the field.
    modifiers: { ...getRunModifiers(createDefaultSaveData()), bonusBackpackCells: 600 },
    onRunComplete: () => {},
  });
  pipeline.uiRoot.addChild(run);
  run.attachRenderPipelineRoots(pipeline.worldRoot, pipeline.lightRoot);
  // It is night and every enemy hunts, but neither the enemies nor the timer can end the measurement.
  const { awakening, health, state, driver } = run.parts;
  awakening.add(100);
  health.startHitCooldown(Number.POSITIVE_INFINITY);
  state.secondsRemaining = WARM_UP_FRAMES + FRAMES;
  driver.startPerformanceCollectionDriver();

  const { gl } = application.renderer;
  const counter = new GlCallCounter();
  counter.start(application.renderer);
  const pixel = new Uint8Array(4);
  const lookBytes = measureLook();
  const cost: RunCost = { stepMs: 0, drawMs: 0, drawCalls: 0, garbageBytes: 0, growthBytes: 0 };
  for (let frame = -WARM_UP_FRAMES; frame < FRAMES; frame++) {
    // The counter leaves traces in memory, so it stops long before memory is measured.
    if (frame === -WARM_UP_FRAMES / 2) counter.stop();
    if (frame === 0) {
      Object.assign(cost, { stepMs: 0, drawMs: 0, garbageBytes: 0 });
      cost.growthBytes = -measureKept();
    }
    const bytesBefore = usedBytes();
    const start = performance.now();
    run.update(FRAME_SECONDS);
    cost.stepMs += (performance.now() - start) / FRAMES;
    cost.garbageBytes += Math.max(0, usedBytes() - bytesBefore - lookBytes) / FRAMES;
    if (frame < 0 && frame % WARM_UP_DRAWING !== 0) continue;

    run.writeRenderPipelinePostProcessState(pipeline.postProcessState);
    const drawStart = performance.now();
    pipeline.render();
    cost.drawMs += (performance.now() - drawStart) / FRAMES;
    cost.drawCalls = Math.max(cost.drawCalls, counter.snapshotAndReset().drawCalls);
    // Reading a pixel waits until everything is drawn. Otherwise the commands pile up and delay a later frame.
    gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
    if (frame % (5 * WARM_UP_DRAWING) === 0) await new Promise((resolve) => setTimeout(resolve));
  }
  cost.growthBytes = (cost.growthBytes + measureKept()) / FRAMES;
  run.destroy({ children: true });
  return cost;
};

function measureKept(): number {
  window.gc?.();
  return usedBytes();
}

function usedBytes(): number {
  return performance.memory?.usedJSHeapSize ?? 0;
}

/** Returns the memory that reading the memory use takes up itself. */
function measureLook(): number {
  const looks = Array.from({ length: 100 }, () => -usedBytes() + usedBytes());
  return looks.toSorted((a, b) => a - b)[50] ?? 0;
}
