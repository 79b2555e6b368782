import { Application, Container, WebGLRenderer } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../src/game/core/GameConstants.ts';
import { MovementInput } from '../../src/game/engine/MovementInput.ts';
import { RenderPipeline } from '../../src/game/engine/RenderPipeline.ts';
import { RunScreen } from '../../src/game/screens/RunScreen.ts';
import { preloadGameAssets } from '../../src/game/startup/AssetPreload.ts';
import { createDefaultSaveData } from '../../src/game/systems/SaveData.ts';
import { getRunModifiers } from '../../src/game/systems/Upgrades.ts';
import { findLevel } from '../FindLevel.ts';

/** What the script does to have one frame drawn. */
export interface DrawCost {
  ms: number;
  drawCalls: number;
}

/** The game's render pipeline beside a plain stage that holds the same things. */
export interface DrawCosts {
  pipeline: DrawCost;
  plainStage: DrawCost;
}

declare global {
  interface Window {
    measureDrawing: (levelId: string, awakeningPoints: number) => Promise<DrawCosts>;
  }
}

const FRAME_SECONDS = 1 / 60;
/** The camera glides down the field, always on the same way. */
const WALK = { x: 495, y: 640, speed: 3, frames: 100 };
/** By then the worker has arrived, the weather has turned and all has come up. */
const SETTLING_FRAMES = 600;
const WALKS = 25;
/** In these the page still compiles the script. */
const WARM_UP_WALKS = 5;

const application = new Application();
const isReady = prepare();
let drawCalls = 0;

async function prepare(): Promise<RenderPipeline> {
  await application.init({ width: DESIGN_WIDTH, height: DESIGN_HEIGHT, preference: ['webgl'], autoStart: false });
  const { renderer } = application;
  if (!(renderer instanceof WebGLRenderer)) throw new Error('The cost of drawing is measured with WebGL.');
  // Only the script counts, not the software that stands in for a graphics card.
  const countDrawCall = (): void => {
    drawCalls++;
  };
  for (const name of ['drawElements', 'drawArrays', 'drawElementsInstanced', 'drawArraysInstanced'])
    Object.assign(renderer.gl, { [name]: countDrawCall });
  await preloadGameAssets();
  const pipeline = new RenderPipeline(application);
  pipeline.install();
  application.ticker.stop();
  return pipeline;
}

window.measureDrawing = async (levelId, awakeningPoints) => {
  const { worldRoot, lightRoot, uiRoot, postProcessState, render } = await isReady;
  const first = createRun(levelId, awakeningPoints);
  const second = createRun(levelId, awakeningPoints);
  const stage = new Container();
  const pipeline = new Drawing(
    (run) => {
      uiRoot.addChild(run);
      run.attachRenderPipelineRoots(worldRoot, lightRoot);
      run.writeRenderPipelinePostProcessState(postProcessState);
    },
    (run) => run.detachRenderPipelineRoots(),
    render,
  );
  const plainStage = new Drawing(
    (run) => stage.addChild(run),
    (run) => stage.removeChild(run),
    () => application.renderer.render(stage),
  );

  const costs: DrawCosts[] = [];
  for (let walk = -WARM_UP_WALKS; walk < WALKS; walk++) {
    // Each draws both runs, because no two lie equally well in the memory.
    for (const [run, otherRun] of [[first, second] as const, [second, first] as const]) {
      pipeline.show(run);
      plainStage.show(otherRun);
      // Frame by frame, so that a busy machine slows both.
      for (let frame = 0; frame < WALK.frames; frame++) {
        pipeline.drawFrame(frame);
        plainStage.drawFrame(frame);
      }
      pipeline.hide();
      plainStage.hide();
    }
    const cost = { pipeline: pipeline.takeCost(), plainStage: plainStage.takeCost() };
    if (walk >= 0) costs.push(cost);
    await new Promise((resolve) => setTimeout(resolve));
  }
  for (const run of [first, second]) run.destroy({ children: true });
  const middle = costs.toSorted((a, b) => ratio(a) - ratio(b))[Math.floor(WALKS / 2)];
  if (!middle) throw new Error('Nothing was measured.');
  return middle;
};

function ratio({ pipeline, plainStage }: DrawCosts): number {
  return pipeline.ms / plainStage.ms;
}

/** A run whose worker waits at the gate, unharmed, in the weather of that awakening. */
function createRun(levelId: string, awakeningPoints: number): RunScreen {
  const level = findLevel(levelId);
  const modifiers = getRunModifiers(createDefaultSaveData());
  const run = new RunScreen({ input: new MovementInput(), level, modifiers, onRunComplete: () => {} });
  const { awakening, camera, health, state } = run.parts;
  awakening.add(awakeningPoints);
  health.startHitCooldown(Number.POSITIVE_INFINITY);
  state.secondsRemaining = Number.MAX_SAFE_INTEGER;
  for (let frame = 0; frame < SETTLING_FRAMES; frame++) run.update(FRAME_SECONDS);
  camera.isLocked = true;
  return run;
}

/** One way to draw a run, and what that took since somebody asked last. */
class Drawing {
  private run: RunScreen | null = null;
  private frames = 0;
  private ms = 0;
  private drawCalls = 0;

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
    drawCalls = 0;
    const start = performance.now();
    this.draw();
    this.ms += performance.now() - start;
    this.drawCalls += drawCalls;
    this.frames++;
  }

  takeCost(): DrawCost {
    const cost = { ms: this.ms / this.frames, drawCalls: this.drawCalls / this.frames };
    this.frames = this.ms = this.drawCalls = 0;
    return cost;
  }
}
