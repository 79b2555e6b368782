import { Container, Sprite } from 'pixi.js';
import { swell } from '../../core/Easing.ts';
import { GAME_COLORS } from '../../core/GameConstants.ts';
import { clamp01 } from '../../core/Numbers.ts';
import { popTextures } from '../../world/textures/EffectTextures.ts';

const LIFE_SECONDS = 0.34;
const PUFF_SIZE = 31;

/** A puff of dust that widens and fades where something was picked up or hit. Pooled. */
export class PopEffect extends Container {
  private readonly puff = new Sprite({ texture: popTextures().puff, label: 'pop-effect-puff', anchor: 0.5 });
  private age = 0;

  constructor() {
    super({ label: 'pop-effect', visible: false });
    this.puff.setSize(PUFF_SIZE);
    this.addChild(this.puff);
  }

  reset(x: number, y: number, tint: number = GAME_COLORS.success): void {
    this.age = 0;
    this.position.set(x, y);
    this.scale.set(1);
    this.alpha = 1;
    this.visible = true;
    this.puff.tint = tint;
  }

  /** Returns true when the puff has faded out. */
  update(dt: number): boolean {
    this.age += dt;
    const t = clamp01(this.age / LIFE_SECONDS);
    this.scale.set(0.35 + 1.75 * t, 1.05 + 0.48 * swell(t));
    this.alpha = 1 - t;
    return t === 1;
  }
}
