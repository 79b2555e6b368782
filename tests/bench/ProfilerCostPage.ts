import { PerformanceInstrumentation } from '../../src/game/devtools/profiler/PerformanceInstrumentation.ts';
import { createSettledRun, FRAME_SECONDS } from './SettledRun.ts';
import { prepareSilentDrawing } from './SilentDrawing.ts';

declare global {
  interface Window {
    /** Returns the script time per frame that the profiler adds, in milliseconds. */
    measureProfiler: (levelId: string) => Promise<number>;
  }
}

/** Long enough to include the work that the profiler does only occasionally. */
const WALK_FRAMES = 120;
/** Pixels per frame, down the field. */
const CAMERA_STEP = 3;
const WALKS = 11;
/** Walks before the measurement, during which the page still compiles the script. */
const WARM_UP_WALKS = 3;

window.measureProfiler = async (levelId) => {
  const { application, pipeline } = await prepareSilentDrawing();
  const run = createSettledRun(levelId);
  pipeline.uiRoot.addChild(run);
  run.attachRenderPipelineRoots(pipeline.worldRoot, pipeline.lightRoot);
  const profiler = new PerformanceInstrumentation(application, pipeline.uiRoot);
  const { camera, worker } = run.parts;
  let now = performance.now();

  const walk = async (): Promise<number> => {
    let ms = 0;
    for (let frame = 0; frame < WALK_FRAMES; frame++) {
      now += FRAME_SECONDS * 1000;
      camera.target = { x: worker.x, y: worker.y + frame * CAMERA_STEP };
      const start = performance.now();
      run.update(FRAME_SECONDS);
      application.ticker.update(now);
      ms += performance.now() - start;
      // The graphics card needs time to answer between two frames, as in the game.
      await new Promise((resolve) => setTimeout(resolve));
    }
    return ms / WALK_FRAMES;
  };

  const costs: number[] = [];
  for (let round = -WARM_UP_WALKS; round < WALKS; round++) {
    profiler.start();
    const msWhileOn = await walk();
    profiler.stop();
    const cost = msWhileOn - (await walk());
    if (round >= 0) costs.push(cost);
  }
  return costs.toSorted((a, b) => a - b)[Math.floor(WALKS / 2)] ?? 0;
};
