import type { Application } from 'pixi.js';
import { Container, Graphics } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../core/GameConstants.ts';
import { createLogger } from '../core/Logger.ts';
import { audioManager } from '../engine/AudioManager.ts';
import { forgetPressedTargets } from '../engine/PointerMemory.ts';
import { RenderPipeline } from '../engine/RenderPipeline.ts';
import { MainMenuScreen } from '../screens/MainMenuScreen.ts';
import { RunScreen } from '../screens/RunScreen.ts';
import { FloatingFeedbackTextManager } from '../ui/feedback/FloatingFeedbackTextManager.ts';
import type { FloatingFeedbackStyle } from '../ui/feedback/FloatingFeedbackTextView.ts';
import { MotionClock } from '../ui/motion/MotionClock.ts';
import { tapRest } from '../ui/widgets/TapRest.ts';

/** Stays ready for as long as the game runs, and is shown and hidden. */
export interface GameOverlay extends Container {
  hide(): void;
}

/** Dialogs lie over the end of a run, where boosters may be bought, and below shop and energy, which they lead to. */
const DIALOG_Z_INDEX = 120;

const MENU_MUSIC = { playbackRate: 0.9 };

/** All that is seen: one screen, the dialogs that belong to it, and above both the overlays. */
export class GameStage {
  /** While a developer types, the screen stands still. */
  holdsScreen = false;
  private readonly pipeline: RenderPipeline;
  private readonly screenLayer = new Container({ label: 'screen-layer' });
  private readonly dialogLayer = new Container({ label: 'dialog-layer', zIndex: DIALOG_Z_INDEX });
  private readonly blocker = createBlocker();
  private readonly overlays: GameOverlay[] = [];
  private readonly feedback: FloatingFeedbackTextManager;
  /** Of buttons, dialogs and messages, which answer the player also while a run is held. */
  private readonly clock: MotionClock;
  private screen: MainMenuScreen | RunScreen | null = null;

  constructor(private readonly application: Application) {
    this.pipeline = new RenderPipeline(application);
    this.pipeline.install();
    this.ui.addChild(this.screenLayer, this.dialogLayer, this.blocker, createTapRestCover());
    for (const layer of [this.screenLayer, this.dialogLayer]) {
      layer.on('childAdded', tapRest.begin).on('childRemoved', tapRest.begin);
    }
    this.clock = new MotionClock(this.ui);
    this.feedback = new FloatingFeedbackTextManager({ container: this.ui });
  }

  /** Where everything but the world of a run stands, ordered by its zIndex. */
  get ui(): Container {
    return this.pipeline.uiRoot;
  }

  get home(): MainMenuScreen | null {
    return this.screen instanceof MainMenuScreen ? this.screen : null;
  }

  get run(): RunScreen | null {
    return this.screen instanceof RunScreen ? this.screen : null;
  }

  /** Whether the player can only watch. */
  get blocksTaps(): boolean {
    return this.blocker.visible;
  }

  set blocksTaps(isBlocking: boolean) {
    this.blocker.visible = isBlocking;
  }

  /** Whether a dialog or an overlay lies over the screen. */
  get isCovered(): boolean {
    return this.dialogLayer.children.length > 0 || this.overlays.some(({ visible }) => visible);
  }

  /** Changes the screen. Whatever was open over the old one goes with it. */
  show(next: MainMenuScreen | RunScreen): void {
    this.clear();
    this.screen = next;
    this.screenLayer.addChild(next);
    this.run?.attachRenderPipelineRoots(this.pipeline.worldRoot, this.pipeline.lightRoot);
    this.syncPostProcess();
  }

  update(deltaMs: number): void {
    audioManager.setLoop('music', this.run !== null);
    audioManager.setLoop('music-menu', this.home !== null, MENU_MUSIC);
    // This may end in another screen.
    if (!this.holdsScreen) this.screen?.update(deltaMs / 1000);
    this.clock.update(deltaMs / 1000);
    tapRest.update(deltaMs / 1000);
    this.syncPostProcess();
  }

  /** For one question. Whoever asks it destroys the dialog after it. */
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

  /** Tells the player something, in the middle of the screen and above all else. */
  say(message: string, style: FloatingFeedbackStyle = 'warning', seconds = 1): void {
    const place = { x: DESIGN_WIDTH / 2, y: DESIGN_HEIGHT / 2 };
    this.feedback.showFloatingText(message, { ...place, style, durationMs: seconds * 1000 });
  }

  destroy(): void {
    this.clear();
    audioManager.setLoop('music', false);
    audioManager.setLoop('music-menu', false);
    this.feedback.destroy();
    for (const child of this.ui.removeChildren()) child.destroy({ children: true });
    this.pipeline.destroy();
  }

  /** Hides the overlays too. */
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

  /** What does not end well must not hold the player. */
  private end(shown: Container): void {
    try {
      shown.destroy({ children: true });
    } catch (error) {
      createLogger('GameStage').error(`"${shown.label}" did not end well.`, error);
      shown.removeFromParent();
    }
  }

  /** Only a run has weather. */
  private syncPostProcess(): void {
    if (this.run) this.run.writeRenderPipelinePostProcessState(this.pipeline.postProcessState);
    else this.pipeline.resetPostProcessState();
  }
}

/** Above the screen and its dialogs. What is fully transparent would not be there for a tap. */
function createBlocker(): Graphics {
  const zIndex = DIALOG_Z_INDEX + 1;
  const blocker = new Graphics({ label: 'home-reward-blocker', eventMode: 'static', visible: false, zIndex });
  return blocker.rect(0, 0, DESIGN_WIDTH, DESIGN_HEIGHT).fill({ color: 0x000000, alpha: 0.001 });
}

/** Lies above everything, and catches taps only while they rest. The worker can be steered all the same. */
function createTapRestCover(): Container {
  const zIndex = Number.MAX_SAFE_INTEGER;
  return new Container({ label: 'tap-rest', eventMode: 'static', zIndex, hitArea: { contains: () => tapRest.isOn } });
}
