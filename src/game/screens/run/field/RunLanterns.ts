import { getBiomeDecorTextures } from '../../../world/decor/BiomeDecorTextures.ts';
import { createLanternPost } from '../../../world/decor/DecorSprites.ts';
import type { LanternLight } from '../../../world/decor/LanternLight.ts';
import { createLanternLight } from '../../../world/decor/LanternLight.ts';
import type { RunContext } from '../RunContext.ts';

/** The level's lanterns. Their light grows as the weather turns. */
export class RunLanterns {
  private readonly lights: LanternLight[] = [];

  constructor(private readonly run: RunContext) {
    const { level, layers, culling } = run;
    const textures = getBiomeDecorTextures();
    if (!textures) return;
    const lightLayers = { outer: layers.lanternOuter, mid: layers.lanternMid, inner: layers.lanternInner };
    for (const lantern of level.lanterns ?? []) {
      const light = createLanternLight(lantern, lightLayers);
      this.lights.push(light);
      culling.registerStaticCullItem(light, light.getCullBounds());
      culling.registerDepthItem(createLanternPost(lantern, textures));
    }
  }

  updateLanternLights(dt: number): void {
    const { darkness } = this.run.weather;
    for (const light of this.lights) light.update(dt, darkness);
  }
}
