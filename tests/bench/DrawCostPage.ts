import type { Renderer } from 'pixi.js';
import { Container } from 'pixi.js';
import { GlCallCounter } from '../../src/game/devtools/profiler/GlCallCounter.ts';
import type { RunScreen } from '../../src/game/screens/RunScreen.ts';
import { createSettledRun, FRAME_SECONDS } from './SettledRun.ts';
import { prepareSilentDrawing } from './SilentDrawing.ts';

/** Costs of the game's render pipeline and of a plain stage that shows the same run. */
interface BothWays {
  pipeline: number;
  plainStage: number;
}

/** Costs of one frame. Only the script's time counts. */
export interface DrawCosts {
  ms: BothWays;
  drawCalls: BothWays;
}

declare global {
  interface Window {
    measureDrawing: (levelId: string, awakeningPoints: number) => Promise<DrawCosts>;
  }
}

/** Path of the camera down the field, in pixels and pixels per frame. */
const WALK = { x: 495, y: 640, speed: 3, frames: 100 };
const WALKS = 25;
/** Walks before the measurement, during which the page still compiles the script. */
const WARM_UP_WALKS = 5;

const isReady = prepareSilentDrawing();

window.measureDrawing = async (levelId, awakeningPoints) => {
  const { application, pipeline: renderPipeline } = await isReady;
  const { worldRoot, lightRoot, uiRoot, postProcessState, render } = renderPipeline;
  const first = createSettledRun(levelId, awakeningPoints);
  const second = createSettledRun(levelId, awakeningPoints);
  const stage = new Container();
  const pipeline = new Drawing(
    (run) => {
      uiRoot.addChild(run);
      run.attachRenderPipelineRoots(worldRoot, lightRoot);
      run.writeRenderPipelinePostProcessState(postProcessState);
    },
    (run) => {
      run.detachRenderPipelineRoots();
      uiRoot.removeChild(run);
    },
    render,
  );
  const plainStage = new Drawing(
    (run) => stage.addChild(run),
    (run) => stage.removeChild(run),
    () => application.renderer.render(stage),
  );

  const times: BothWays[] = [];
  for (let walk = -WARM_UP_WALKS; walk < WALKS; walk++) {
    // Both runs are drawn in both ways, because their placement in memory affects the speed.
    for (const [run, otherRun] of [[first, second] as const, [second, first] as const]) {
      pipeline.show(run);
      plainStage.show(otherRun);
      // The two ways take turns frame by frame, so that a busy machine slows both equally.
      for (let frame = 0; frame < WALK.frames; frame++) {
        pipeline.drawFrame(frame);
        plainStage.drawFrame(frame);
      }
      pipeline.hide();
      plainStage.hide();
    }
    const ms = { pipeline: pipeline.takeMs(), plainStage: plainStage.takeMs() };
    if (walk >= 0) times.push(ms);
    await new Promise((resolve) => setTimeout(resolve));
  }
  const middle = times.toSorted((a, b) => a.pipeline / a.plainStage - b.pipeline / b.plainStage)[Math.floor(WALKS / 2)];
  if (!middle) throw new Error('Nothing was measured.');
  const drawCalls = {
    pipeline: pipeline.countDrawCalls(first, application.renderer),
    plainStage: plainStage.countDrawCalls(first, application.renderer),
  };
  for (const run of [first, second]) run.destroy({ children: true });
  return { ms: middle, drawCalls };
};

/** Draws a run in one of the two ways and measures the time since the last `takeMs`. */
class Drawing {
  private run: RunScreen | null = null;
  private frames = 0;
  private ms = 0;

  constructor(
    private readonly mount: (run: RunScreen) => void,
    private readonly unmount: (run: RunScreen) => void,
    private readonly draw: () => void,
  ) {}

  show(run: RunScreen): void {
    this.run = run;
    this.mount(run);
  }

  hide(): void {
    if (this.run) this.unmount(this.run);
    this.run = null;
  }

  drawFrame(frame: number): void {
    if (!this.run) return;
    this.run.parts.camera.target = { x: WALK.x, y: WALK.y + frame * WALK.speed };
    this.run.update(FRAME_SECONDS);
    const start = performance.now();
    this.draw();
    this.ms += performance.now() - start;
    this.frames++;
  }

  takeMs(): number {
    const ms = this.ms / this.frames;
    this.frames = this.ms = 0;
    return ms;
  }

  countDrawCalls(run: RunScreen, renderer: Renderer): number {
    const counter = new GlCallCounter();
    counter.start(renderer);
    this.show(run);
    for (let frame = 0; frame < WALK.frames; frame++) this.drawFrame(frame);
    this.hide();
    const { drawCalls } = counter.snapshotAndReset();
    counter.stop();
    return drawCalls / WALK.frames;
  }
}
