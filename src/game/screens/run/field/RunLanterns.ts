import type { Point } from '../../../core/Geometry.ts';
import { distanceBetween, rectCenter } from '../../../core/Geometry.ts';
import { getBiomeDecorTextures } from '../../../world/decor/BiomeDecorTextures.ts';
import { createLanternPost } from '../../../world/decor/DecorSprites.ts';
import { createLanternLight, LanternLight } from '../../../world/decor/LanternLight.ts';
import type { RunBasics } from '../RunBasics.ts';
import type { RunWeather } from './RunWeather.ts';

/** Lights at the worker and at the gate, so that the player finds the way back in the dark. */
const WORKER_LIGHT = { lightRadius: 300, innerAlpha: 0.3, midAlpha: 0.74, outerAlpha: 0, flickerStrength: 0.04 };
const GATE_LIGHT = { ...WORKER_LIGHT, lightRadius: 340, flickerStrength: 0.05 };
const WORKER_LIGHT_OFFSET = 12;
/** Share of a light's radius within which plants are lit. */
const LIT_SHARE = 0.42;

interface RunLanternsNeeds extends Pick<RunBasics, 'level' | 'worker' | 'layers' | 'culling'> {
  weather: RunWeather;
}

/** Owns the lights of the field, which become stronger in bad weather. */
export class RunLanterns {
  private readonly lanterns: LanternLight[] = [];
  private readonly workerLight: LanternLight;
  /** Lights that are on only in bad weather. */
  private readonly nightLights: readonly LanternLight[];

  constructor(private readonly needs: RunLanternsNeeds) {
    const { level, layers, culling } = needs;
    const lightLayers = { outer: layers.lanternOuter, mid: layers.lanternMid, inner: layers.lanternInner };
    this.workerLight = new LanternLight({ ...WORKER_LIGHT, verticalScale: 0.8 }, lightLayers);
    const gateLight = new LanternLight(GATE_LIGHT, lightLayers);
    gateLight.position.copyFrom(rectCenter(level.gate));
    culling.registerStaticCullItem(gateLight, gateLight.getCullBounds());
    this.nightLights = [this.workerLight, gateLight];
    const textures = getBiomeDecorTextures();
    for (const lantern of level.lanterns ?? []) {
      const light = createLanternLight(lantern, lightLayers);
      this.lanterns.push(light);
      culling.registerStaticCullItem(light, light.getCullBounds());
      culling.registerDepthItem(createLanternPost(lantern, textures));
    }
  }

  /** Returns the brightness at a point, from 0 in the dark to 1 right under a lamp. */
  getLightAt(place: Readonly<Point>): number {
    return Math.max(brightnessAt(place, this.lanterns), brightnessAt(place, this.nightLights));
  }

  update(dt: number): void {
    const { worker, weather } = this.needs;
    const { darkness } = weather;
    for (const light of this.lanterns) light.update(dt, darkness);
    this.workerLight.position.set(worker.x, worker.y + WORKER_LIGHT_OFFSET);
    for (const light of this.nightLights) {
      light.visible = darkness > 0;
      light.update(dt, darkness, darkness);
    }
  }
}

function brightnessAt(place: Readonly<Point>, lights: readonly LanternLight[]): number {
  let brightest = 0;
  for (const light of lights) {
    const distance = distanceBetween(place, light) / (light.config.lightRadius * LIT_SHARE);
    brightest = Math.max(brightest, 1 - distance ** 2);
  }
  return brightest;
}
