import type { Point } from '../../../core/Geometry.ts';
import { getBiomeDecorTextures } from '../../../world/decor/BiomeDecorTextures.ts';
import { createLanternPost } from '../../../world/decor/DecorSprites.ts';
import { createLanternLight, LanternLight } from '../../../world/decor/LanternLight.ts';
import type { RunContext } from '../RunContext.ts';
import type { RunWeather } from './RunWeather.ts';
import type { WorldCulling } from './WorldCulling.ts';

/** The worker's own light, and the one over the door that he must find back to. They burn only in bad weather. */
const WORKER_LIGHT = {
  lightRadius: 300,
  innerAlpha: 0.3,
  midAlpha: 0.74,
  outerAlpha: 0,
  flickerStrength: 0.04,
  verticalScale: 0.8,
};
const WORKER_FEET = 12;
const GATE_LIGHT = { lightRadius: 340, innerAlpha: 0.3, midAlpha: 0.74, outerAlpha: 0, flickerStrength: 0.05 };

/** The part of a light's radius in which plants are seen to be lit. */
const LIT_SHARE = 0.42;

interface RunLanternsNeeds extends Pick<RunContext, 'level' | 'worker' | 'layers'> {
  culling: WorldCulling;
  weather: RunWeather;
}

/** The level's lanterns. Their light grows as the weather turns. */
export class RunLanterns {
  private readonly lights: LanternLight[] = [];
  private readonly workerLight: LanternLight;
  private readonly gateLight: LanternLight;

  constructor(private readonly needs: RunLanternsNeeds) {
    const { level, layers, culling } = needs;
    const lightLayers = { outer: layers.lanternOuter, mid: layers.lanternMid, inner: layers.lanternInner };
    this.workerLight = new LanternLight(WORKER_LIGHT, lightLayers);
    this.gateLight = new LanternLight(GATE_LIGHT, lightLayers);
    const { gate } = level;
    this.gateLight.position.set(gate.x + gate.width / 2, gate.y + gate.height / 2);
    culling.registerStaticCullItem(this.gateLight, this.gateLight.getCullBounds());
    const textures = getBiomeDecorTextures();
    for (const lantern of level.lanterns ?? []) {
      const light = createLanternLight(lantern, lightLayers);
      this.lights.push(light);
      culling.registerStaticCullItem(light, light.getCullBounds());
      culling.registerDepthItem(createLanternPost(lantern, textures));
    }
  }

  /** From 0 in the dark to 1 right under a lamp. */
  getLightAt({ x, y }: Readonly<Point>): number {
    let nearest = 1;
    for (let i = 0; i <= this.lights.length + 1; i++) {
      const light = this.lights[i] ?? (i === this.lights.length ? this.workerLight : this.gateLight);
      const distance = Math.hypot(x - light.x, y - light.y) / (light.config.lightRadius * LIT_SHARE);
      nearest = Math.min(nearest, distance);
    }
    return 1 - nearest ** 2;
  }

  update(dt: number): void {
    const { worker, weather } = this.needs;
    const { darkness } = weather;
    for (const light of this.lights) light.update(dt, darkness);
    this.workerLight.visible = darkness > 0;
    this.gateLight.visible = darkness > 0;
    this.workerLight.position.set(worker.x, worker.y + WORKER_FEET);
    this.workerLight.update(dt, darkness, darkness);
    this.gateLight.update(dt, darkness, darkness);
  }
}
