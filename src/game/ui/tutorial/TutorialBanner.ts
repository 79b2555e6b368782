import { Container } from 'pixi.js';
import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import { createGameText } from '../widgets/GameText.ts';
import { MessagePlate } from '../widgets/MessagePlate.ts';

const PADDING = { width: 14, height: 10 };

/** A plate with a short text on the screen of a run. */
export class TutorialBanner extends Container {
  /** The area that the banner covers. Empty while the banner is hidden or not in the scene. */
  readonly coveredAreas: Readonly<Rect>[] = [];
  private readonly plate = new MessagePlate();
  private readonly words = createGameText('', {
    size: 18,
    fill: 0xffe7c8,
    fontWeight: '700',
    align: 'center',
    lineHeight: 24,
    wordWrap: true,
    wordWrapWidth: DESIGN_WIDTH - 56,
    anchor: 0.5,
  });
  private readonly area: Rect = { x: 0, y: 0, width: 0, height: 0 };
  private lastingText = '';
  /** Time until the lasting text returns. */
  private seconds = 0;

  constructor() {
    super({ label: 'tutorial-banner', eventMode: 'none', visible: false, x: DESIGN_WIDTH / 2 });
    this.addChild(this.plate, this.words);
  }

  /** Upper edge of the banner. */
  set top(y: number) {
    this.area.y = y;
    this.y = y + this.area.height / 2;
  }

  /** An empty text hides the banner. With `seconds`, the text only interrupts the lasting one for that time. */
  setTutorialBanner(text: string, seconds = Number.POSITIVE_INFINITY): void {
    const isLasting = seconds === Number.POSITIVE_INFINITY;
    if (isLasting) this.lastingText = text;
    this.seconds = isLasting ? 0 : seconds;
    this.show(text);
  }

  updateTutorialBanner(dt: number): void {
    if (this.seconds <= 0) return;
    this.seconds -= dt;
    if (this.seconds <= 0) this.show(this.lastingText);
  }

  private show(text: string): void {
    this.words.text = text;
    this.visible = text !== '';
    this.coveredAreas.length = 0;
    // Most runs do not have their banner in the scene, so they do not pay for measuring and drawing it.
    if (!this.visible || !this.parent) return;
    const { area } = this;
    Object.assign(area, this.plate.fitAround(this.words, PADDING));
    area.x = this.x - area.width / 2;
    this.top = area.y;
    this.coveredAreas.push(area);
  }
}
