/*
 * Draws a rounded panel with an energy picture and the count, and a caption under it. `update`
 * stores a view and arranges everything anew, while `tick` only refreshes the texts for the
 * current time. `relayout` reads the tuning record on each run, but nothing here listens for
 * changes to it. A tuned size therefore shows after the next call of `update`, `setLayout` or
 * `setPlusVisible`.
 */
import { Container, Graphics, Sprite } from 'pixi.js';
import type { Size } from '../../core/Geometry.ts';
import { formatMinutesSeconds } from '../../core/TimeTexts.ts';
import type { EnergyView } from '../../systems/Energy.ts';
import { isInfiniteEnergyActive } from '../../systems/Energy.ts';
import { fitSpriteScale } from '../layout/SpriteFit.ts';
import { createGameText } from '../widgets/GameText.ts';
import { getUiTexture } from '../widgets/UiTextures.ts';
import { getHeartUiTuning } from './HeartUiTuning.ts';

const HEART_WIDGET_PANEL_FILL = 0x151a22;
const HEART_WIDGET_PANEL_STROKE = 0x080b0f;
const HEART_WIDGET_PANEL_INNER_STROKE = 0xffffff;
const HEART_WIDGET_COUNT_FILL = '#ffffff';
const HEART_WIDGET_COUNT_STROKE = 0x111319;
const HEART_WIDGET_CAPTION_FILL = '#ffffff';
const HEART_WIDGET_CAPTION_STROKE = 0x000000;

const LEAST_HEIGHT = 40;
/** Extra width that the widget keeps for the plus button. */
const PLUS_MARGIN = 10;

/** A small energy display with the time to the next heart below it. Developers can tune its sizes. */
export class HomeHeartWidget extends Container {
  private readonly panel = new Graphics();
  private readonly ticket: Sprite | Graphics;
  /**
   * The text is a placeholder, which gives the first `relayout` something to measure before a view
   * arrives.
   */
  private readonly count = createGameText('5/5', {
    size: 18,
    fill: HEART_WIDGET_COUNT_FILL,
    outline: { color: HEART_WIDGET_COUNT_STROKE, width: 4 },
    anchor: { x: 0, y: 0.5 },
  });
  private readonly caption = createGameText('', {
    size: 10,
    fill: HEART_WIDGET_CAPTION_FILL,
    outline: { color: HEART_WIDGET_CAPTION_STROKE, width: 3 },
    anchor: { x: 0.5, y: 0 },
  });
  private heartSize = 24;
  private plusSize = 22;
  private plusVisible = true;
  private currentView: EnergyView | null = null;

  constructor() {
    super({ label: 'home-heart-widget' });
    const texture = getUiTexture('energy_ticket');
    // Without the picture, an empty `Graphics` takes its place, and `relayout` draws the ticket
    // into it.
    this.ticket = texture ? new Sprite({ texture, anchor: 0.5 }) : new Graphics();
    this.caption.visible = false;
    this.addChild(this.panel, this.ticket, this.count, this.caption);
    this.relayout();
  }

  setLayout(heartSize: number, plusSize = this.plusSize): void {
    this.heartSize = heartSize;
    this.plusSize = plusSize;
    this.relayout();
  }

  /** Whether the widget keeps room for the plus button at its right end. */
  setPlusVisible(isVisible: boolean): void {
    this.plusVisible = isVisible;
    this.relayout();
  }

  update(view: EnergyView, now = Date.now()): void {
    this.currentView = view;
    // The texts have to change first, because the width of the panel follows from the width of the
    // count.
    this.tick(now);
    this.relayout();
  }

  tick(now: number): void {
    // Before the first `update` there is no view, and the placeholder stays.
    if (!this.currentView) return;
    const { count, cap, nextRegenAt, infiniteEndsAt } = this.currentView;
    const isInfinite = isInfiniteEnergyActive(this.currentView, now);
    const end = isInfinite ? infiniteEndsAt : nextRegenAt;
    this.count.text = isInfinite ? '∞' : `${count}/${cap}`;
    this.caption.visible = isInfinite || count < cap;
    this.caption.text = end === null ? '--:--' : formatMinutesSeconds(end - now);
  }

  /**
   * Returns the size of the panel alone. The caption hangs below it and is not included. With a
   * heart of 24, a gap of 8, a count no wider than the minimum of 34, a right padding of 10 and a
   * plus button of 22, the width is 10 + 24 + 8 + 34 + 10 + 32 = 118. Without the button it is 86.
   */
  getMeasuredBounds(): Size {
    const { textGap, minTimerWidth, pillRightPadding, pillHeightPadding } = getHeartUiTuning().widget;
    const plusRoom = this.plusVisible ? this.plusSize + PLUS_MARGIN : 0;
    const textWidth = Math.max(minTimerWidth, this.count.width);
    return {
      width: 10 + this.heartSize + textGap + textWidth + pillRightPadding + plusRoom,
      height: Math.max(LEAST_HEIGHT, this.heartSize + pillHeightPadding),
    };
  }

  private relayout(): void {
    const { countFontSize, captionFontSize, textGap } = getHeartUiTuning().widget;
    const { heartSize, panel, ticket } = this;
    // Both font sizes are set before the measuring, since `getMeasuredBounds` reads the width of
    // the count as it is rendered.
    this.count.style.fontSize = countFontSize;
    this.caption.style.fontSize = captionFontSize;
    const { width, height } = this.getMeasuredBounds();
    const radius = Math.max(10, 0.33 * height);
    panel
      .clear()
      .roundRect(0, 0, width, height, radius)
      .fill({ color: HEART_WIDGET_PANEL_FILL, alpha: 0.82 })
      .stroke({ color: HEART_WIDGET_PANEL_STROKE, width: 2 })
      .roundRect(1.5, 1.5, width - 3, height - 3, Math.max(8, radius - 2))
      .stroke({ color: HEART_WIDGET_PANEL_INNER_STROKE, alpha: 0.18, width: 1.5 });
    if (ticket instanceof Sprite) fitSpriteScale(ticket, heartSize, heartSize);
    else drawTicket(ticket, heartSize);
    // The picture is centred on its position, hence the half sizes. A heart of 24 puts it at (21,
    // 20), the middle of a panel 40 high. With a gap of 8, the count then starts at x = 41.
    ticket.position.set(9 + heartSize / 2, 8 + heartSize / 2);
    this.count.position.set(9 + heartSize + textGap, ticket.y - 0.5);
    this.caption.position.set(ticket.x, height + 2);
  }
}

/** Centred on its origin, like the picture. */
function drawTicket(ticket: Graphics, width: number): void {
  // The drawn ticket is wider than it is high: a width of 24 gives a height of 17.28.
  const height = 0.72 * width;
  ticket
    .clear()
    .roundRect(-width / 2, -height / 2, width, height, 6)
    .fill(0xb977d8)
    .stroke({ color: 0x28163a, width: 2 });
}
