import { Container, Graphics, Sprite } from 'pixi.js';
import type { Size } from '../../core/Geometry.ts';
import { formatMinutesSeconds } from '../../core/TimeTexts.ts';
import type { EnergyView } from '../../systems/Energy.ts';
import { isInfiniteEnergyActive } from '../../systems/Energy.ts';
import { fitSpriteScale } from '../layout/SpriteFit.ts';
import { createGameText } from '../widgets/GameText.ts';
import { requireUiTexture } from '../widgets/UiTextures.ts';
import { getHeartUiTuning } from './HeartUiTuning.ts';

const PANEL_FILL = { color: 0x151a22, alpha: 0.82 };
const PANEL_OUTLINE = { color: 0x080b0f, width: 2 };
const PANEL_INNER_OUTLINE = { color: 0xffffff, alpha: 0.18, width: 1.5 };

/** A small energy display with the time to the next one below it. Developers tune its sizes. */
export class HomeHeartWidget extends Container {
  private readonly panel = new Graphics();
  private readonly ticket = new Sprite({ texture: requireUiTexture('home_currency_energy_icon'), anchor: 0.5 });
  private readonly count = createGameText('5/5', {
    size: 18,
    outline: { color: 0x111319, width: 4 },
    anchor: { x: 0, y: 0.5 },
  });
  private readonly caption = createGameText('', {
    size: 10,
    outline: { color: 0x000000, width: 3 },
    anchor: { x: 0.5, y: 0 },
  });
  private heartSize = 24;
  private plusSize = 22;
  private isPlusVisible = true;
  private view: EnergyView | null = null;

  constructor() {
    super({ label: 'home-heart-widget' });
    this.addChild(this.panel, this.ticket, this.count, this.caption);
    this.relayout();
  }

  setLayout(heartSize: number, plusSize = this.plusSize): void {
    this.heartSize = heartSize;
    this.plusSize = plusSize;
    this.relayout();
  }

  /** Its room stays free at the right end. */
  setPlusVisible(isVisible: boolean): void {
    this.isPlusVisible = isVisible;
    this.relayout();
  }

  update(view: EnergyView, now = Date.now()): void {
    this.view = view;
    this.tick(now);
    this.relayout();
  }

  tick(now: number): void {
    if (!this.view) return;
    const { count, cap, nextRegenAt, infiniteEndsAt } = this.view;
    const isInfinite = isInfiniteEnergyActive(this.view, now);
    const end = isInfinite ? infiniteEndsAt : nextRegenAt;
    this.count.text = isInfinite ? '∞' : `${count}/${cap}`;
    this.caption.visible = isInfinite || count < cap;
    this.caption.text = end === null ? '--:--' : formatMinutesSeconds(end - now);
  }

  getMeasuredBounds(): Size {
    const { textGap, minTimerWidth, pillRightPadding, pillHeightPadding } = getHeartUiTuning().widget;
    const plusRoom = this.isPlusVisible ? this.plusSize + 10 : 0;
    const textWidth = Math.max(minTimerWidth, this.count.width);
    return {
      width: 10 + this.heartSize + textGap + textWidth + pillRightPadding + plusRoom,
      height: Math.max(40, this.heartSize + pillHeightPadding),
    };
  }

  private relayout(): void {
    const { countFontSize, captionFontSize, textGap } = getHeartUiTuning().widget;
    const { heartSize } = this;
    this.count.style.fontSize = countFontSize;
    this.caption.style.fontSize = captionFontSize;
    const { width, height } = this.getMeasuredBounds();
    const radius = Math.max(10, 0.33 * height);
    this.panel.clear();
    this.panel.roundRect(0, 0, width, height, radius).fill(PANEL_FILL).stroke(PANEL_OUTLINE);
    this.panel.roundRect(1.5, 1.5, width - 3, height - 3, Math.max(8, radius - 2)).stroke(PANEL_INNER_OUTLINE);
    fitSpriteScale(this.ticket, heartSize, heartSize);
    this.ticket.position.set(9 + heartSize / 2, 8 + heartSize / 2);
    this.count.position.set(9 + heartSize + textGap, this.ticket.y - 0.5);
    this.caption.position.set(this.ticket.x, height + 2);
  }
}
