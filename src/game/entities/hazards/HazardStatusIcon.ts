import type { Text } from 'pixi.js';
import { Container } from 'pixi.js';
import { GAME_COLORS } from '../../core/GameConstants.ts';
import { createGameText } from '../../ui/widgets/GameText.ts';
import type { HazardMark } from './HazardMind.ts';

const POP_SECONDS = 0.42;
const OUTLINE_COLOR = 0x5a0f1c;
const ALARM_COLOR = 0xff3b30;

export interface HazardStatusIconOptions {
  size: number;
  outlineWidth: number;
  y: number;
}

/** The mark over an enemy's head, which pops up and shakes when it changes. */
export class HazardStatusIcon extends Container {
  private readonly alarm: Text;
  private readonly question: Text;
  private readonly baseY: number;
  private mark: HazardMark = '';
  private popSeconds = 0;

  constructor({ size, outlineWidth, y }: HazardStatusIconOptions) {
    super({ y });
    this.baseY = y;
    const look = { size, outline: { color: OUTLINE_COLOR, width: outlineWidth }, anchor: { x: 0.5, y: 1 } };
    // Both texts are created once, because marks change too often to render them anew.
    this.alarm = createGameText('!', { ...look, fill: ALARM_COLOR });
    this.question = createGameText('?', { ...look, fill: GAME_COLORS.text });
    this.alarm.visible = false;
    this.question.visible = false;
    this.addChild(this.alarm, this.question);
  }

  /** Returns whether the mark has changed. */
  update(dt: number, mark: HazardMark): boolean {
    const isNew = mark !== this.mark;
    if (isNew) {
      this.mark = mark;
      this.alarm.visible = mark === '!';
      this.question.visible = mark === '?';
      this.popSeconds = mark ? POP_SECONDS : 0;
      this.pose(1);
    }
    if (this.popSeconds > 0) {
      this.popSeconds = Math.max(0, this.popSeconds - dt);
      this.pose(1 - this.popSeconds / POP_SECONDS);
    }
    return isNew;
  }

  private pose(t: number): void {
    const calm = (1 - t) ** 1.55;
    const arch = Math.sin(Math.PI * t) * calm;
    this.rotation = 0.34 * Math.sin(5.5 * Math.PI * t) * calm;
    this.scale.set(0.78 + 0.22 * t + 0.28 * arch);
    this.y = this.baseY - 7 * arch;
  }
}
