import type { ContainerOptions } from 'pixi.js';
import { Container } from 'pixi.js';

/** The layers of a run, from the ground up. Profiler reports name them by their labels. */
export class RunLayers {
  // On the ground
  readonly field = createLayer('run-field-layer');
  readonly footprints = createLayer('run-footprint-layer');
  readonly decor = createLayer('run-decor-layer');
  readonly obstacles = createLayer('run-obstacle-layer');
  readonly vines = createLayer('run-vine-layer');
  readonly worldGrade: Container;

  // Around the worker, who is drawn between `behindPlayer` and `depthFront`
  readonly depthBack = createLayer('run-depth-back-layer', { sortableChildren: true });
  readonly droppedBags = createLayer('run-dropped-bag-layer');
  readonly hazards = createLayer('run-hazard-layer');
  readonly scarecrow = createLayer('run-scarecrow-layer');
  readonly behindPlayer = createLayer('run-collection-behind-player-layer');
  readonly depthFront = createLayer('run-depth-front-layer', { sortableChildren: true });
  readonly worldReadable: Container;
  readonly world: Container;

  // Light, which the render pipeline draws separately and combines with the world
  readonly lanternOuter = createLayer('run-lantern-light-outer-layer');
  readonly lanternMid = createLayer('run-lantern-light-mid-layer');
  readonly lanternInner = createLayer('run-lantern-light-inner-layer');
  readonly lightWorld: Container;

  readonly weather = createLayer('run-weather-layer', { visible: false });

  // Labels and signs over the field, which move with it
  readonly droppedBagIndicators = createLayer('run-dropped-bag-indicator-layer');
  readonly floats = createLayer('run-float-layer');
  readonly worldUi: Container;

  // Fixed to the screen
  /** Frost, danger hint and compass, drawn under the HUD. */
  readonly screenEffects = createLayer('run-screen-effect-layer');
  /** Only `hud` and `ui` contain anything that can be tapped. */
  readonly hud = createLayer('run-hud-layer', { eventMode: 'passive' });
  readonly pointers = createLayer('run-pointer-layer');
  readonly flyouts = createLayer('run-start-booster-flyout-layer');
  readonly awakeningFlyouts = createLayer('awakening-event-flyout-layer');
  /** Contains the three layers above. Hidden while the backpack is open, which they would cover. */
  readonly overHud: Container;
  readonly ui: Container;

  constructor(worker: Container) {
    this.worldGrade = createLayer('run-world-grade-layer', {
      children: [this.field, this.footprints, this.decor, this.obstacles, this.vines],
    });
    this.worldReadable = createLayer('run-world-readable-layer', {
      children: [
        this.depthBack,
        this.droppedBags,
        this.hazards,
        this.scarecrow,
        this.behindPlayer,
        worker,
        this.depthFront,
      ],
    });
    this.world = createLayer('run-world', { isRenderGroup: true, children: [this.worldGrade, this.worldReadable] });
    const lanterns = [this.lanternOuter, this.lanternMid, this.lanternInner];
    this.lightWorld = createLayer('run-light-world', {
      isRenderGroup: true,
      children: [createLayer('run-lantern-light-layer', { children: lanterns })],
    });
    this.worldUi = createLayer('run-world-ui-layer', {
      isRenderGroup: true,
      children: [this.droppedBagIndicators, this.floats],
    });
    this.overHud = createLayer('run-over-hud-layer', {
      children: [this.pointers, this.flyouts, this.awakeningFlyouts],
    });
    this.ui = createLayer('run-ui-layer', {
      eventMode: 'passive',
      children: [this.screenEffects, this.hud, this.overHud],
    });
  }
}

function createLayer(label: string, options: ContainerOptions = {}): Container {
  return new Container({ label, eventMode: 'none', ...options });
}
