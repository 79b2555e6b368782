import { Container } from 'pixi.js';
import { GAME_COLORS } from '../../core/GameConstants.ts';
import { clamp01 } from '../../core/Numbers.ts';
import { createWorldLabel } from './WorldLabel.ts';

const LIFE_SECONDS = 1.15;
const POP_SECONDS = 0.22;
const RISE_SPEED = 34;

/** A short word that pops up over the field and rises. Pooled. */
export class FloatingText extends Container {
  private readonly word = createWorldLabel(16, { color: 0x121713, width: 3 });
  private age = 0;

  constructor() {
    super({ label: 'floating-text', visible: false });
    this.addChild(this.word);
  }

  get text(): string {
    return this.word.text;
  }

  reset(text: string, x: number, y: number, color: number = GAME_COLORS.text): void {
    this.age = 0;
    this.position.set(x, y);
    this.alpha = 1;
    this.visible = true;
    this.word.text = text;
    this.word.tint = color;
    this.word.scale.set(1);
  }

  /** True when it is over. */
  update(dt: number): boolean {
    this.age += dt;
    this.y -= RISE_SPEED * dt;
    this.alpha = 1 - clamp01(this.age / LIFE_SECONDS);
    this.word.scale.set(1 + 0.16 * Math.sin(clamp01(this.age / POP_SECONDS) * Math.PI));
    return this.age >= LIFE_SECONDS;
  }
}
