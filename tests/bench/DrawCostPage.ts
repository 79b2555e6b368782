import { Application, Container, WebGLRenderer } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../src/game/core/GameConstants.ts';
import { RenderPipeline } from '../../src/game/engine/RenderPipeline.ts';
import { findLevelById } from '../../src/game/levels/LevelCatalog.ts';
import { preloadGameAssets } from '../../src/game/startup/AssetPreload.ts';
import { LevelFieldView } from '../../src/game/world/LevelFieldView.ts';
import { RainOverlay } from '../../src/game/world/weather/RainOverlay.ts';
import type { WeatherMoodState } from '../../src/game/world/weather/WeatherMood.ts';
import { WeatherMood } from '../../src/game/world/weather/WeatherMood.ts';
import { getWeatherTextures } from '../../src/game/world/weather/WeatherTextures.ts';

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
    measureDrawing: (levelId: string, weather: WeatherMoodState) => Promise<DrawCosts>;
  }
}

const FRAME_SECONDS = 1 / 60;
/** The camera follows a worker down the field, always on the same way. */
const WALK = { left: 300, top: 300, speed: 3, frames: 100 };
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

window.measureDrawing = async (levelId, weather) => {
  const { worldRoot, lightRoot, postProcessState, render } = await isReady;
  const mood = new WeatherMood();
  mood.snapToState(weather);
  mood.writePostProcessState(postProcessState);
  const stage = new Container();
  const pipeline = new Drawing(worldRoot, lightRoot, render);
  const plainStage = new Drawing(stage, stage, () => application.renderer.render(stage));

  // Each has a field of its own, so that neither finds the other's work done.
  const first = new WeatheredField(levelId, mood);
  const second = new WeatheredField(levelId, mood);
  const costs: DrawCosts[] = [];
  for (let walk = -WARM_UP_WALKS; walk < WALKS; walk++) {
    // Each walks over both, because no two fields lie equally well in the memory.
    for (const [field, otherField] of [[first, second] as const, [second, first] as const]) {
      pipeline.show(field);
      plainStage.show(otherField);
      // Frame by frame, so that a busy machine slows both.
      for (let frame = 0; frame < WALK.frames; frame++) {
        pipeline.drawFrame(frame);
        plainStage.drawFrame(frame);
      }
    }
    const cost = { pipeline: pipeline.takeCost(), plainStage: plainStage.takeCost() };
    if (walk >= 0) costs.push(cost);
    await new Promise((resolve) => setTimeout(resolve));
  }
  for (const { world, lights } of [first, second]) for (const view of [world, lights]) view.destroy({ children: true });
  const middle = costs.toSorted((a, b) => ratio(a) - ratio(b))[Math.floor(WALKS / 2)];
  if (!middle) throw new Error('Nothing was measured.');
  return middle;
};

function ratio({ pipeline, plainStage }: DrawCosts): number {
  return pipeline.ms / plainStage.ms;
}

/** One way to draw a field, and what that took since somebody asked last. */
class Drawing {
  private field: WeatheredField | null = null;
  private frames = 0;
  private ms = 0;
  private drawCalls = 0;

  constructor(
    private readonly worldRoot: Container,
    private readonly lightRoot: Container,
    private readonly draw: () => void,
  ) {}

  show(field: WeatheredField): void {
    this.field = field;
    this.worldRoot.addChild(field.world);
    this.lightRoot.addChild(field.lights);
  }

  drawFrame(frame: number): void {
    this.field?.update(WALK.left, WALK.top + frame * WALK.speed);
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

/** A level's field with its lanterns and, if the mood is bad, rain. */
class WeatheredField {
  readonly world = new Container();
  readonly lights: Container;
  private readonly field: LevelFieldView;
  private readonly rain: RainOverlay;

  constructor(
    levelId: string,
    private readonly mood: WeatherMood,
  ) {
    const level = findLevelById(levelId);
    const textures = getWeatherTextures();
    if (!level || !textures) throw new Error(`There is no level ${levelId}, or no weather.`);
    this.field = new LevelFieldView(level);
    this.lights = this.field.lights;
    this.rain = new RainOverlay(textures, mood.getCurrentGrade(), { x: 0, y: 0, zoom: 1 });
    this.world.addChild(this.field, this.rain);
  }

  update(left: number, top: number): void {
    for (const view of [this.field, this.lights]) view.position.set(-left, -top);
    this.field.update(FRAME_SECONDS, { left, top, right: left + DESIGN_WIDTH, bottom: top + DESIGN_HEIGHT });
    const darkness = this.mood.getDarkness();
    if (darkness > 0) this.rain.update(FRAME_SECONDS, darkness);
  }
}
