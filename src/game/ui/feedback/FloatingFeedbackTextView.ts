import { CanvasTextMetrics, Container } from 'pixi.js';
import { fitTextToWidth } from '../layout/TextFit.ts';
import { createGameText } from '../widgets/GameText.ts';
import { MessagePlate } from '../widgets/MessagePlate.ts';

export const FLOATING_FEEDBACK_STYLES = {
  warning: { fill: 0xffdf66, stroke: 0x23140b, shadowAlpha: 0.38 },
  error: { fill: 0xff7769, stroke: 0x26080c, shadowAlpha: 0.4 },
  info: { fill: 0xffffff, stroke: 0x101722, shadowAlpha: 0.34 },
  success: { fill: 0xb9ff76, stroke: 0x10240c, shadowAlpha: 0.34 },
} as const;

export type FloatingFeedbackStyle = keyof typeof FLOATING_FEEDBACK_STYLES;

const LINE_HEIGHT = 18;
const ROOM = { width: 12, height: 3 };
const Z_INDEX = 100_000;

/** A short message that pops up, rises and fades. Pooled. */
export class FloatingFeedbackTextView extends Container {
  private readonly plate = new MessagePlate();
  private readonly message = createGameText('', {
    size: 16,
    align: 'center',
    lineHeight: LINE_HEIGHT,
    wordWrap: true,
    anchor: 0.5,
  });

  constructor() {
    super({ label: 'floating-feedback-text', eventMode: 'none', interactiveChildren: false, zIndex: Z_INDEX });
    this.addChild(this.plate, this.message);
  }

  /** Height of all lines of the message but the first. */
  get extraHeight(): number {
    return LINE_HEIGHT * (CanvasTextMetrics.measureText(this.message.text, this.message.style).lines.length - 1);
  }

  prepare(text: string, styleName: FloatingFeedbackStyle, maxWidth: number): void {
    const { fill, stroke, shadowAlpha } = FLOATING_FEEDBACK_STYLES[styleName];
    const { style } = this.message;
    this.visible = true;
    style.wordWrapWidth = maxWidth;
    style.fill = fill;
    style.stroke = { color: stroke, width: 4, join: 'round' };
    style.dropShadow = { color: 0x000000, alpha: shadowAlpha, angle: Math.PI / 2, distance: 2, blur: 1 };
    this.message.text = text;
    // A single long word does not wrap, so it is scaled down.
    fitTextToWidth(this.message, maxWidth);
    this.plate.fitAround(this.message, ROOM);
  }

  /** Called when the message is over and the view goes back into the pool. */
  reset(): void {
    this.visible = false;
    this.message.text = '';
  }
}
