import { Container } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import type { Logger } from '../../core/Logger.ts';
import { createLogger } from '../../core/Logger.ts';
import { BACKDROP_FADE_MS, BackdropFade, createBackdrop } from '../widgets/BackdropFade.ts';
import { createGameText } from '../widgets/GameText.ts';
import { loadPanelithScreen } from './PanelithScreenLoader.ts';
import { ScreenNodes } from './ScreenNodes.ts';
import { setTextFittedToWidth } from './TextFit.ts';
import type { UILayout } from './UILayout.ts';

export interface LayoutOverlayOptions {
  /** In front of its log messages. */
  logScope: string;
  label: string;
  zIndex: number;
  /** Its name in texts, such as "Quit dialog". */
  title: string;
  fadeMs?: number;
}

export type LoadLayout = (name: string) => Promise<ScreenNodes>;

/**
 * An overlay over the game that is made early and whose layouts arrive later. Until then it says "Loading". If they
 * never arrive, a tap takes the player onward.
 */
export abstract class LayoutOverlay extends Container {
  private readonly backdropFade: BackdropFade;
  private readonly notice = createGameText('Loading', {
    size: 28,
    outline: { color: 0x1b130e, width: 5 },
    align: 'center',
    anchor: 0.5,
  });
  private readonly title: string;
  private readonly log: Logger;
  private readonly screens = new Set<UILayout>();
  private safeArea: Readonly<Rect> | undefined;
  private hasFailed = false;

  constructor({ logScope, label, zIndex, title, fadeMs = BACKDROP_FADE_MS }: LayoutOverlayOptions) {
    super({ label, zIndex, visible: false });
    this.title = title;
    this.log = createLogger(logScope);
    const backdrop = createBackdrop({ alpha: 0.8 });
    backdrop.on('pointertap', () => (this.hasFailed ? this.leave() : this.onBackdropTap()));
    this.backdropFade = new BackdropFade(backdrop, fadeMs);
    this.notice.position.set(DESIGN_WIDTH / 2, DESIGN_HEIGHT / 2);
    this.addChild(backdrop, this.notice);
    void this.load();
  }

  override destroy(): void {
    this.backdropFade.dispose();
    super.destroy({ children: true });
  }

  setSafeArea(rect?: Readonly<Rect>): void {
    this.safeArea = rect;
    for (const screen of this.screens) screen.resize(DESIGN_WIDTH, DESIGN_HEIGHT, rect);
  }

  hide(): void {
    this.visible = false;
    this.backdropFade.stop();
  }

  /** Loads the layouts and puts together what the overlay shows. An error here is a failed load. */
  protected abstract build(load: LoadLayout): Promise<void>;

  /** The player's way on when there is nothing to show. */
  protected abstract leave(): void;

  /** Beside everything that takes taps itself. */
  protected onBackdropTap(): void {}

  protected appear(): void {
    if (this.visible) return;
    this.visible = true;
    this.backdropFade.play();
  }

  private async load(): Promise<void> {
    // The constructor that called this has to end first: `build` needs what it sets.
    await null;
    try {
      await this.build((name) => this.loadLayout(name));
      this.notice.visible = false;
    } catch (error) {
      for (const screen of this.screens) screen.destroy({ children: true });
      if (this.destroyed) return;
      this.hasFailed = true;
      setTextFittedToWidth(this.notice, `${this.title} failed to load\nTap to continue`, DESIGN_WIDTH - 40);
      this.log.error(`Failed to load Panelith ${this.title.toLowerCase()}.`, error);
    }
  }

  private async loadLayout(name: string): Promise<ScreenNodes> {
    const { screen } = await loadPanelithScreen(name, { safeArea: this.safeArea });
    this.screens.add(screen);
    screen.once('destroyed', () => this.screens.delete(screen));
    if (this.destroyed) throw new Error(`${this.title} was gone before its layout arrived.`);
    return new ScreenNodes(screen, this.title);
  }
}
