import { PerformanceInstrumentation } from '../../src/game/devtools/profiler/PerformanceInstrumentation.ts';
import { createSettledRun, FRAME_SECONDS } from './SettledRun.ts';
import { prepareSilentDrawing } from './SilentDrawing.ts';

declare global {
  interface Window {
    /** What the profiler adds to a frame, in milliseconds of the script's time. */
    measureProfiler: (levelId: string) => Promise<number>;
  }
}

/** Whatever the profiler does only now and then is among these. */
const WALK_FRAMES = 120;
/** Down the field, a frame. */
const CAMERA_STEP = 3;
const WALKS = 11;
/** In these the page still compiles the script. */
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
      // As in the game: the graphics card answers between two frames.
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
