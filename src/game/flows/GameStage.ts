import type { Application } from 'pixi.js';
import { Container, Rectangle } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../core/GameConstants.ts';
import { rectCenter } from '../core/Geometry.ts';
import { createLogger } from '../core/Logger.ts';
import { forgetPressedTargets } from '../engine/input/PointerMemory.ts';
import { isTouchedAt } from '../engine/input/TouchTest.ts';
import { getPicture } from '../engine/pictures/Pictures.ts';
import { RenderPipeline } from '../engine/rendering/RenderPipeline.ts';
import { audioManager } from '../engine/sound/AudioManager.ts';
import { MainMenuScreen } from '../screens/MainMenuScreen.ts';
import { RunScreen } from '../screens/RunScreen.ts';
import { BoosterClaimTokenAnimation } from '../ui/feedback/BoosterClaimTokenAnimation.ts';
import { FloatingFeedbackTextManager } from '../ui/feedback/FloatingFeedbackTextManager.ts';
import type { FloatingFeedbackStyle } from '../ui/feedback/FloatingFeedbackTextView.ts';
import { MotionClock } from '../ui/motion/MotionClock.ts';
import { pressCloseButton } from '../ui/widgets/CloseButton.ts';
import { tapRest } from '../ui/widgets/TapRest.ts';

/** An overlay that exists as long as the game, and is shown and hidden. */
export interface GameOverlay extends Container {
  hide(): void;
}

/** Dialogs are above the overlays at the end of a run, and below the shop and the energy popup, which they can open. */
const DIALOG_Z_INDEX = 120;

/** Messages rise from here, clear of the home screen's offers and faces, and of the buttons in a dialog. */
const MESSAGE_Y = { screen: DESIGN_HEIGHT / 2 + 128, dialog: DESIGN_HEIGHT / 2 + 50 };
const READING_MS_PER_WORD = 350;
const SHORTEST_MESSAGE_MS = 1000;

/** A picture of each sheet that a run shows, but not the home screen. */
const SHEETS_OF_A_RUN = ['shared/panel', 'effects/harvest/star', 'ground/meadow-1'] as const;

const MENU_MUSIC = { playbackRate: 0.9 };

/** Holds everything that is visible: one screen, its dialogs, and the overlays. */
export class GameStage {
  /** True while the developer console is open. The screen is then not updated. */
  isDevConsoleBlockingInput = false;
  private readonly pipeline: RenderPipeline;
  private readonly screenLayer = new Container({ label: 'screen-layer' });
  private readonly dialogLayer = new Container({ label: 'dialog-layer', zIndex: DIALOG_Z_INDEX });
  private readonly blocker = createBlocker();
  private readonly overlays: GameOverlay[] = [];
  private readonly feedback: FloatingFeedbackTextManager;
  /** Animates buttons, dialogs and messages, which also move while a run is paused. */
  private readonly clock: MotionClock;
  private screen: MainMenuScreen | RunScreen | null = null;

  constructor(private readonly application: Application) {
    this.pipeline = new RenderPipeline(application);
    this.pipeline.install();
    this.pipeline.prepareRun(SHEETS_OF_A_RUN.map(getPicture));
    this.ui.addChild(this.screenLayer, this.dialogLayer, this.blocker, createTapRestCover());
    for (const layer of [this.screenLayer, this.dialogLayer]) {
      layer.on('childAdded', tapRest.begin).on('childRemoved', (shown) => {
        // The player may tap the start button as soon as claimed boosters have flown into it.
        if (!(shown instanceof BoosterClaimTokenAnimation)) tapRest.begin();
      });
    }
    this.clock = new MotionClock(this.ui);
    this.feedback = new FloatingFeedbackTextManager({ container: this.ui });
  }

  /** Parent of everything except the world of a run, sorted by `zIndex`. */
  get ui(): Container {
    return this.pipeline.uiRoot;
  }

  get home(): MainMenuScreen | null {
    return this.screen instanceof MainMenuScreen ? this.screen : null;
  }

  get run(): RunScreen | null {
    return this.screen instanceof RunScreen ? this.screen : null;
  }

  /** Whether there is a run, or one is about to begin. */
  get isInRun(): boolean {
    return this.run !== null || this.home?.isStartingRun === true;
  }

  /** Whether the player can only watch, because a reward is shown. */
  get blocksTaps(): boolean {
    return this.blocker.visible;
  }

  set blocksTaps(isBlocking: boolean) {
    this.blocker.visible = isBlocking;
  }

  /** Whether a dialog or an overlay covers the screen. */
  get isCovered(): boolean {
    return this.dialogLayer.children.length > 0 || this.overlays.some(({ visible }) => visible);
  }

  /** Replaces the screen, and closes everything that was open over the old one. */
  setScreen(next: MainMenuScreen | RunScreen): void {
    this.clear();
    this.screen = next;
    this.screenLayer.addChild(next);
    this.run?.attachRenderPipelineRoots(this.pipeline.worldRoot, this.pipeline.lightRoot);
    this.syncRenderPipelinePostProcessState();
  }

  update(deltaMs: number): void {
    this.syncBackgroundMusicForScreen();
    // The update may replace the screen.
    if (!this.isDevConsoleBlockingInput) this.screen?.update(deltaMs / 1000);
    this.clock.update(deltaMs / 1000);
    tapRest.update(deltaMs / 1000);
    this.syncRenderPipelinePostProcessState();
  }

  /** The caller destroys the dialog when it is done. */
  openDialog<Dialog extends Container>(dialog: Dialog): Dialog {
    return this.dialogLayer.addChild(dialog);
  }

  hasDialog(kind: abstract new (...options: never[]) => Container): boolean {
    return this.dialogLayer.children.some((dialog) => dialog instanceof kind);
  }

  addOverlay<Overlay extends GameOverlay>(overlay: Overlay): Overlay {
    this.overlays.push(overlay);
    return this.ui.addChild(overlay);
  }

  /** Shows a message near the middle of the screen, above everything else, for as long as it takes to read it. */
  say(message: string, style: FloatingFeedbackStyle = 'warning'): void {
    const place = { x: DESIGN_WIDTH / 2, y: MESSAGE_Y[this.isCovered ? 'dialog' : 'screen'] };
    const duration = Math.max(SHORTEST_MESSAGE_MS, message.split(/\s+/).length * READING_MS_PER_WORD);
    this.feedback.showFloatingText(message, { ...place, style, duration });
  }

  destroy(): void {
    this.clear();
    this.syncBackgroundMusicForScreen();
    this.feedback.destroy();
    for (const child of this.ui.removeChildren()) child.destroy({ children: true });
    this.pipeline.destroy();
  }

  /** Presses the close button on top. Returns false if the player could not tap one now. */
  pressCloseButton(): boolean {
    return pressCloseButton((button) => isTouchedAt(rectCenter(button.getBounds()), button, this.application));
  }

  /** Also hides the overlays. */
  closeDialogs(): void {
    for (const overlay of this.overlays) overlay.hide();
    for (const dialog of this.dialogLayer.removeChildren()) this.end(dialog);
  }

  private clear(): void {
    this.closeDialogs();
    if (this.screen) this.end(this.screen);
    this.screen = null;
    forgetPressedTargets(this.application);
  }

  /** Removes a screen or dialog even if its `destroy` fails, so that the player can go on. */
  private end(shown: Container): void {
    try {
      shown.destroy({ children: true });
    } catch (error) {
      createLogger('GameStage').error(`"${shown.label}" did not end well.`, error);
      shown.removeFromParent();
    }
  }

  private syncBackgroundMusicForScreen(): void {
    audioManager.setLoop('music', this.run !== null);
    audioManager.setLoop('music-menu', this.home !== null, MENU_MUSIC);
  }

  /** Only a run has weather and other effects on the whole picture. */
  private syncRenderPipelinePostProcessState(): void {
    if (this.run) this.run.writeRenderPipelinePostProcessState(this.pipeline.postProcessState);
    else this.pipeline.resetPostProcessState();
  }
}

/** Covers the screen and its dialogs, to block taps on them. */
function createBlocker(): Container {
  const hitArea = new Rectangle(0, 0, DESIGN_WIDTH, DESIGN_HEIGHT);
  const zIndex = DIALOG_Z_INDEX + 1;
  return new Container({ label: 'home-reward-blocker', eventMode: 'static', visible: false, zIndex, hitArea });
}

/** Blocks the taps that `tapRest` blocks. The player can still steer the worker. */
function createTapRestCover(): Container {
  const zIndex = Number.MAX_SAFE_INTEGER;
  const hitArea = { contains: (x: number, y: number) => tapRest.blocks(x, y) };
  return new Container({ label: 'tap-rest', eventMode: 'static', zIndex, hitArea });
}
