/*
 * Animates a fixed set of wave sprites from one shared clock. `rebuild` lays out the waves for a
 * grid and creates a sprite for each, and `update` advances the clock and moves those near the
 * view. Positions are computed afresh from the layout, never added up, so a wave that was skipped
 * continues in the right place.
 */
import type { DestroyOptions } from 'pixi.js';
import { Container, Sprite } from 'pixi.js';
import type { RoadGrid } from '../../levels/LevelGrid.ts';
import type { WorldViewport } from '../WorldViewport.ts';
import { isPointNearViewport } from '../WorldViewport.ts';
import { requireWaterWaveTextures } from './WaterTextures.ts';
import type { WaterWaveSpec } from './WaterWaveLayout.ts';
import { layoutWaterWaves } from './WaterWaveLayout.ts';

/**
 * `layout` is the resting state and stays unchanged; only `sprite` moves.
 */
interface Wave {
  layout: WaterWaveSpec;
  sprite: Sprite;
}

/** Distance outside the view within which water still moves. */
export const WATER_CULL_MARGIN = 222;
/** The clock wraps after this time, to keep angles precise. */
const CLOCK_WRAP_SECONDS = 10_000;

/** The small waves that drift over a level's water. */
export class WaterWavesLayer extends Container {
  private waves: readonly Wave[] = [];
  private elapsedSeconds = 0;

  constructor(grid: Readonly<RoadGrid>) {
    super({ label: 'water-waves-layer' });
    this.rebuild(grid);
  }

  /** Replaces the waves by those of another grid. */
  rebuild(grid: Readonly<RoadGrid>): void {
    // The old sprites must go before `waves` is overwritten, or they would stay on screen without
    // being moved. The clock runs on.
    this.clearWaves();
    const textures = requireWaterWaveTextures();
    this.waves = layoutWaterWaves(grid).map((layout) => {
      const { textureIndex, x, y, rotation, minAlpha: alpha, baseScale: scale } = layout;
      const look = { texture: textures[textureIndex], anchor: 0.5, alpha, scale, roundPixels: true };
      const sprite = new Sprite({ ...look, x, y, rotation });
      return { layout, sprite };
    });
    for (const { sprite } of this.waves) this.addChild(sprite);
  }

  clearWaves(): void {
    // Destroying a sprite also removes it from this container. The textures survive, as other
    // sprites share them.
    for (const { sprite } of this.waves) sprite.destroy();
    this.waves = [];
  }

  destroyWaterWaves(): void {
    this.clearWaves();
  }

  override destroy(options?: DestroyOptions): void {
    // Runs first so that the sprites are destroyed even when `options` does not ask for children.
    this.destroyWaterWaves();
    super.destroy(options);
  }

  /** Without a view every wave moves. */
  update(dt: number, view?: Readonly<WorldViewport>): void {
    this.elapsedSeconds = (this.elapsedSeconds + dt) % CLOCK_WRAP_SECONDS;
    for (let i = 0; i < this.waves.length; i++) {
      const wave = this.waves[i];
      if (!wave) continue;
      // Tests the resting point, not the sprite, whose position is out of date while the wave is
      // hidden.
      const isSeen = !view || isPointNearViewport(wave.layout, view, WATER_CULL_MARGIN);
      wave.sprite.renderable = isSeen;
      if (isSeen) this.moveWave(wave);
    }
  }

  private moveWave({ layout, sprite }: Wave): void {
    const { durationSeconds, phaseSeconds, minAlpha, maxAlpha } = layout;
    // Share of the cycle as an angle: at 6 s with a phase of 1 s and a duration of 4 s, 7 % 4 = 3,
    // so the wave is at 3/4 of a turn.
    const angle = (((this.elapsedSeconds + phaseSeconds) % durationSeconds) / durationSeconds) * 2 * Math.PI;
    // Ranges from 0 to 1 and drives both opacity and size, so a wave is largest when it is most
    // opaque.
    const swell = (Math.sin(angle + layout.scalePhase) + 1) / 2;
    sprite.x = layout.x + Math.sin(angle) * layout.driftPixels;
    sprite.y = layout.y + Math.sin(angle + layout.alphaPhase) * layout.bobPixels;
    sprite.alpha = minAlpha + (maxAlpha - minAlpha) * swell;
    // From 0.9 to 1.08 times the base scale.
    sprite.scale.set(layout.baseScale * (0.9 + 0.18 * swell));
  }
}
