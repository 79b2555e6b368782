import { Container } from 'pixi.js';
import { GAME_COLORS } from '../../core/GameConstants.ts';
import type { Point } from '../../core/Geometry.ts';
import { poseRisingWord } from '../motion/RisingWord.ts';
import { createWorldLabel } from './WorldLabel.ts';

/** A short text that pops up over the field and rises. Pooled. */
export class FloatingText extends Container {
  private readonly word = createWorldLabel(16, { color: 0x121713, width: 3 });
  private readonly place: Point = { x: 0, y: 0 };
  private age = 0;
  /** Half the width of the text. */
  reach = 0;

  constructor() {
    super({ label: 'floating-text', visible: false });
    this.addChild(this.word);
  }

  get text(): string {
    return this.word.text;
  }

  reset(text: string, x: number, y: number, color: number = GAME_COLORS.text): void {
    this.age = 0;
    this.place.x = x;
    this.place.y = y;
    this.visible = true;
    this.word.text = text;
    this.word.tint = color;
    this.reach = this.word.width / 2;
    this.update(0);
  }

  lift(height: number): void {
    this.place.y -= height;
    this.update(0);
  }

  /** Returns true when the text has faded out. */
  update(dt: number): boolean {
    this.age += dt;
    return poseRisingWord(this, 'field', this.place.x, this.place.y, this.age);
  }
}
