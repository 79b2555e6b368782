import { Container } from 'pixi.js';
import { lerpColor } from '../../core/Colors.ts';
import { swell } from '../../core/Easing.ts';
import { clamp01 } from '../../core/Numbers.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { createHudIcon, createHudPanel, createHudText, NumberLabel } from './HudDrawing.ts';
import { designToScreen, HUD_COLORS } from './HudLayout.ts';
import { getGameplayHudTuning } from './HudTuning.ts';

const IMPACT_SECONDS = 0.5;
const IMPACT_COLOR = 0xff6a50;
/** Scale of the text "100%", which is one digit longer than all others. */
const FULL_TEXT_SCALE = 0.82;
/** Text colours at 0, 25, 50, 75 and 100 %. All of them are bright, because the panel is dark. */
const RAMP = [HUD_COLORS.creamText, HUD_COLORS.yellowText, HUD_COLORS.orangeLight, 0xffa04d, 0xff8068] as const;

/** Shows in percent how far the field has awakened. The bar shakes when a harvest awakens it further. */
export class AwakeningBar extends Container {
  /** Holds all contents, so that the impact animation can scale them about their middle. */
  private readonly body = new Container({ label: 'awakening-bar-body' });
  private readonly middle: { x: number; y: number };
  private readonly percentText = createHudText('0%', getGameplayHudTuning().awakening.percentFontSize, 0xffffff);
  private readonly percent = new NumberLabel(this.percentText, (value) => `${value}%`);
  private readonly squash: Squash = { scaleX: 1, scaleY: 1, offsetX: 0, offsetY: 0 };
  private progress = 0;
  private impactSeconds = 0;

  constructor() {
    super({ label: 'awakening-bar' });
    const { barWidth, barHeight, barInsetX, barInsetY, percentGap } = getGameplayHudTuning().awakening;
    this.middle = { x: barWidth / 2, y: barHeight / 2 };
    const iconSize = barHeight - 2 * barInsetY;
    const icon = createHudIcon(getPicture('gameplay_awakening_icon'), {
      centerX: barInsetX + iconSize / 2,
      centerY: this.middle.y,
      maxWidth: iconSize,
      maxHeight: iconSize,
    });
    this.percentText.position.set(barInsetX + iconSize + percentGap, this.middle.y - designToScreen(3));
    const panel = createHudPanel('gameplay_awakening_bg', { width: barWidth, height: barHeight });
    this.body.addChild(panel, icon, this.percentText);
    this.body.pivot.copyFrom(this.middle);
    this.addChild(this.body);
    this.place(0);
    this.drawFrame();
  }

  place(topInset: number): void {
    const { centerX, y, barWidth } = getGameplayHudTuning().awakening;
    this.position.set(centerX - barWidth / 2, y + topInset);
  }

  setProgress(fraction: number): void {
    const progress = clamp01(fraction);
    if (progress === this.progress) return;
    this.progress = progress;
    const percent = Math.round(this.progress * 100);
    this.percent.show(percent);
    this.percentText.scale.set(percent >= 100 ? FULL_TEXT_SCALE : 1);
    this.drawFrame();
  }

  playHarvestImpact(): void {
    this.impactSeconds = IMPACT_SECONDS;
    this.drawFrame();
  }

  update(dt: number): void {
    if (this.impactSeconds === 0) return;
    this.impactSeconds = Math.max(0, this.impactSeconds - Math.max(0, dt));
    this.drawFrame();
  }

  private drawFrame(): void {
    const left = this.impactSeconds / IMPACT_SECONDS;
    const { scaleX, scaleY, offsetX, offsetY } = awakeningImpactSquash(1 - left, this.squash);
    this.body.scale.set(scaleX, scaleY);
    this.body.position.set(this.middle.x + offsetX, this.middle.y + offsetY);
    const flicker = left * (0.3 + Math.abs(Math.sin(9 * Math.PI * (1 - left))) * 0.55);
    // The text is white, so its tint can change the colour without redrawing it.
    this.percentText.tint = lerpColor(awakeningBarColor(this.progress), IMPACT_COLOR, flicker);
  }
}

export function awakeningBarColor(fraction: number): number {
  const steps = clamp01(fraction) * 4;
  const step = Math.min(3, Math.floor(steps));
  return lerpColor(RAMP[step] ?? RAMP[0], RAMP[step + 1] ?? RAMP[4], steps - step);
}

interface Squash {
  scaleX: number;
  scaleY: number;
  offsetX: number;
  offsetY: number;
}

/** Writes the pose of the bar after a harvest: a bulge in the first 42 % of the time, and a wobble that fades out. */
export function awakeningImpactSquash(t: number, out: Squash): Squash {
  const p = clamp01(t);
  const fading = 1 - p;
  const bulge = swell(p / 0.42);
  const wobble = Math.sin(4 * Math.PI * p) * fading;
  const shake = Math.sin(10 * Math.PI * p) * fading;
  out.scaleX = 1 + 0.07 * bulge - 0.018 * wobble;
  out.scaleY = 1 + 0.12 * bulge + 0.014 * wobble;
  out.offsetX = shake * designToScreen(2.5);
  out.offsetY = -bulge * designToScreen(5) + wobble * designToScreen(1.5);
  return out;
}
