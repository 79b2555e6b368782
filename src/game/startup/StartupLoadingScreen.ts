/*
 * Draws the startup screen in layers: a backdrop, then the splash animation or a turning spinner,
 * then the logo and a foot that holds the progress bar and the text lines. The setters can be
 * called in any order, but the moving parts advance only through `update`. Phase, progress and
 * elapsed time are shared state, because the line above the bar is built from all three. Positions
 * are derived from the design size, `W` by `H`.
 */
import type { Spine } from '@esotericsoftware/spine-pixi-v8';
import type { Text, Texture } from 'pixi.js';
import { Container, Graphics, Sprite } from 'pixi.js';
import { GAME_COLORS, DESIGN_HEIGHT as H, DESIGN_WIDTH as W } from '../core/GameConstants.ts';
import { clamp01, finiteOr } from '../core/Numbers.ts';
import { shiftAboveSystemBar } from '../engine/page/SafeArea.ts';
import { safeArea } from '../engine/page/SafeAreaTracker.ts';
import { fitSpriteScale } from '../ui/layout/SpriteFit.ts';
import { MotionClock } from '../ui/motion/MotionClock.ts';
import { createGameText } from '../ui/widgets/GameText.ts';

export interface StartupLoadingScreenOptions {
  logoTexture: Texture | null;
  splash: Spine | null;
  clientVersion: string;
}

/**
 * `inset` is the gap between track and fill on each side, so the fill is 12 high and at most
 * `BAR.width - 4` wide.
 */
const BAR = { x: 40, y: H - 116, width: W - 80, height: 16, inset: 2 };
const CREAM = 0xf4f1da;

/** The loading screen that is shown while the game starts. */
export class StartupLoadingScreen extends Container {
  private readonly loadingFill = new Graphics();
  private readonly loadingLabel = createLine('Starting', { size: 26, outline: 5, y: BAR.y - 44 });
  private readonly loadingPercentLabel = createLine('0%', { size: 17, outline: 4, y: BAR.y + BAR.height + 18 });
  private readonly statusLabel = createLine('', { size: 16, outline: 4, y: H - 48, fill: CREAM });
  private readonly fallbackSpinner: Graphics | null;
  private readonly clock = new MotionClock(this);
  private elapsedSeconds = 0;
  private progress = 0;
  private phase = 'Starting';

  constructor({ logoTexture, splash, clientVersion }: StartupLoadingScreenOptions) {
    super({ label: 'startup-loading-screen' });
    this.fallbackSpinner = splash ? null : createSpinner();
    if (splash) coverScreen(splash);

    const loadingTrack = new Graphics()
      .roundRect(BAR.x, BAR.y, BAR.width, BAR.height, 8)
      .fill(0x0c1a15)
      .stroke({ width: 2, color: GAME_COLORS.hudBorder, alpha: 0.95 });
    const versionLabel = createLine(formatClientVersionLabel(clientVersion), {
      size: 14,
      outline: 3,
      y: H - 18,
      fill: CREAM,
    });
    // Replaces the centred anchor from `createLine`, so the text ends 18 units before the right
    // edge whatever its length.
    versionLabel.anchor.set(1, 0.5);
    versionLabel.x = W - 18;
    this.statusLabel.visible = false;

    // Children are drawn in the order they are added, so the backdrop must come first and the foot
    // stays on top of the splash.
    this.addChild(createBackdrop());
    for (const visual of [splash, this.fallbackSpinner]) if (visual) this.addChild(visual);
    const foot = new Container({ children: [loadingTrack, this.loadingFill, this.loadingLabel] });
    foot.addChild(this.loadingPercentLabel, this.statusLabel, versionLabel);
    this.addChild(createLogo(logoTexture), foot);
    // A negative `y` lifts the foot as a whole, so the bar and its labels keep their spacing while
    // backdrop, splash and logo stay in place.
    safeArea.follow(this, (area) => {
      foot.y = -shiftAboveSystemBar(area, H - 8);
    });
  }

  setPhase(phase: string): void {
    this.phase = phase.trim() || 'Loading';
    this.drawPhase();
  }

  setProgress(progress: number): void {
    const next = clamp01(progress);
    // The label and the empty bar already show 0, so a first call with 0 redraws nothing. Skipped
    // steps do not change `this.progress`, so small ones add up until they are drawn.
    if (Math.abs(next - this.progress) < 0.0001) return;
    this.progress = next;
    this.loadingPercentLabel.text = `${Math.round(next * 100)}%`;
    const { inset } = BAR;
    const width = (BAR.width - 2 * inset) * next;
    this.loadingFill.clear();
    // The radius is limited to half the width so that a short fill keeps a valid shape: 4 wide
    // gives radius 2, and from 12 wide it stays at 6.
    if (width > 0)
      this.loadingFill
        .roundRect(BAR.x + inset, BAR.y + inset, width, BAR.height - 2 * inset, Math.min(6, width / 2))
        .fill(GAME_COLORS.button);
  }

  setStatus(status: string): void {
    this.statusLabel.text = status.trim();
    this.statusLabel.visible = this.statusLabel.text !== '';
  }

  update(dt: number): void {
    this.clock.update(dt);
    this.elapsedSeconds += Math.max(0, dt);
    this.drawPhase();
    // Swings between 0.72 and 1, so the label pulses but stays readable.
    this.loadingLabel.alpha = 0.86 + 0.14 * Math.sin(4 * this.elapsedSeconds);
    if (this.fallbackSpinner) this.fallbackSpinner.rotation = 1.8 * this.elapsedSeconds;
  }

  private drawPhase(): void {
    // Adds a dot every 0.32 seconds and starts over after three: at 1 second there are 3 dots, at
    // 1.3 seconds none. At full progress the dots stop.
    const dots = this.progress >= 1 ? 0 : Math.floor(this.elapsedSeconds / 0.32) % 4;
    this.loadingLabel.text = this.phase + '.'.repeat(dots);
  }
}

export function formatClientVersionLabel(version: string): string {
  return `v${version.trim() || '0.0.0'}`;
}

function createLine(
  text: string,
  { size, outline, y, fill = 0xffffff }: { size: number; outline: number; y: number; fill?: number },
): Text {
  const line = createGameText(text, {
    size,
    fill,
    fontWeight: '700',
    outline: { color: 0x000000, width: outline },
    align: 'center',
    wordWrap: true,
    wordWrapWidth: W - 48,
    anchor: 0.5,
  });
  // With the anchor at 0.5, `y` is the middle of the text, not its top.
  line.position.set(W / 2, y);
  return line;
}

function createBackdrop(): Graphics {
  const horizon = 0.46 * H;
  return new Graphics()
    .rect(0, 0, W, horizon)
    .fill(0x102620)
    .rect(0, horizon, W, H - horizon)
    .fill(0x0d1815)
    .circle(W / 2, 186, 162)
    .fill({ color: GAME_COLORS.success, alpha: 0.12 })
    .circle(W / 2, 0.52 * H, 210)
    .fill({ color: 0x82c878, alpha: 0.1 });
}

function createLogo(texture: Texture | null): Sprite | Text {
  if (texture) {
    const logo = new Sprite({ texture, anchor: 0.5, position: { x: W / 2, y: 160 } });
    fitSpriteScale(logo, 1.2 * 0.74 * W, 1.2 * 164);
    return logo;
  }
  const title = createGameText('BURROWLARK', {
    size: 56,
    fill: GAME_COLORS.button,
    outline: { color: 0x1f160d, width: 7 },
    anchor: 0.5,
  });
  title.position.set(W / 2, 158);
  return title;
}

/** Draws two open rings, because closed ones would not seem to turn. */
function createSpinner(): Graphics {
  // Both arcs sweep 1.6π, which leaves a gap of 72 degrees in each ring. They are centred on the
  // origin so that rotation turns them in place, and `beginPath` keeps a line from joining them.
  const spinner = new Graphics()
    .arc(0, 0, 84, 0, 1.6 * Math.PI)
    .stroke({ width: 8, color: GAME_COLORS.button, alpha: 0.85, cap: 'round' })
    .beginPath()
    .arc(0, 0, 54, Math.PI, 2.6 * Math.PI)
    .stroke({ width: 4, color: GAME_COLORS.success, alpha: 0.55, cap: 'round' });
  spinner.position.set(W / 2, 0.57 * H);
  return spinner;
}

/**
 * Scales the picture to slightly more than the screen. Its subject stands left of its centre, so the centre is moved
 * right.
 */
function coverScreen(splash: Spine): void {
  // Poses the skeleton without advancing its animation, because the bounds below are measured from
  // that pose.
  splash.update(0);
  const bounds = splash.skeleton.getBoundsRect();
  const { data } = splash.skeleton;
  // An empty skeleton can measure as infinite or tiny, so the authored size steps in. The minimum
  // of 1 prevents a division by zero.
  const size = (measured: number, authored: number): number =>
    Math.max(1, Number.isFinite(measured) && measured > 1 ? measured : authored);
  const width = size(bounds.width, data.width);
  const height = size(bounds.height, data.height);
  // The larger ratio wins, so neither side falls short of the screen. A picture of exactly `W` by
  // `H` gets 1.06.
  const scale = Math.max(W / width, (1.06 * H) / height);
  splash.scale.set(scale);
  splash.position.set(
    W / 0.55 - (finiteOr(bounds.x, data.x) + width / 2) * scale,
    H / 2 - (finiteOr(bounds.y, data.y) + height / 2) * scale,
  );
}
