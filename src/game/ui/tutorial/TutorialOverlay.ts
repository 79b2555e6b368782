import { CanvasTextMetrics, Container, Graphics, Sprite } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH, GAME_COLORS } from '../../core/GameConstants.ts';
import type { Rect } from '../../core/Geometry.ts';
import { sameRect } from '../../core/Geometry.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { createGameText } from '../widgets/GameText.ts';
import { TutorialBlockerHitArea } from './TutorialBlockerHitArea.ts';
import type { TutorialTargetShape } from './TutorialTargetShape.ts';
import {
  cutoutCornerRadius,
  isShapeInView,
  trimBelowHud,
  tutorialCutout,
  tutorialShapeAnchor,
  tutorialShapeBounds,
} from './TutorialTargetShape.ts';

const TUTORIAL_HIGHLIGHT_PADDING = 18;
const TUTORIAL_DIM_ALPHA = 0.6;
const TUTORIAL_FINGER_SCALE = 0.65;
/** Horizontal position of the fingertip in the picture, as a share of its width. */
const FINGERTIP_X = 0.36;
const HIGHLIGHT_COLOR = 0xffe85c;
/** Message width between the HUD buttons at both sides. */
const MESSAGE_WIDTH = 216;
/** Message width for `belowTarget`, which is only used where no buttons narrow the screen. */
const WIDE_MESSAGE_WIDTH = 300;
/** Upper edges of messages that do not depend on the target, by `messagePlacement`. */
const MESSAGE_Y: Readonly<Record<string, number>> = {
  /** Below a notch and above dialogs. */
  top: 58,
  /** Between the home screen's plates with coins and hearts, which a notch moves down, and a dialog. */
  belowPlates: 120,
  /** Below the quest cards of a run. */
  belowGoals: 228,
};
/** Upper edge of all other messages: below the worker and his surroundings, and above the thumb that steers. */
const LOW_MESSAGE_Y = 500;

/** What a tutorial shows at one moment. */
export interface TutorialPresentation {
  message?: string;
  /** Id of a registered target. `targetShape` takes precedence. */
  targetId?: string;
  targetShape?: TutorialTargetShape;
  highlightPadding?: number;
  /**
   * Whether to dim everything but the target while that is in view; true by default. Without any target, the whole screen
   * is dimmed.
   */
  dimBackground?: boolean;
  /** Whether to block all taps except those on the target. */
  blockInput?: boolean;
  /**
   * Position of the finger. With "at", it lies on the target and comes from below, with "atFromAbove" from above. With
   * "beside", it comes from the nearer side of the screen. With "drag", it sways over the target.
   */
  finger?: 'above' | 'below' | 'beside' | 'edge' | 'drag' | 'at' | 'atFromAbove';
  /** By default, the message is low on the screen, which leaves the middle of the field free. */
  messagePlacement?: 'aboveTarget' | 'belowTarget' | 'besideTarget' | 'top' | 'belowPlates' | 'belowGoals';
}

/**
 * Highlights the target of a tutorial, dims the rest, points a finger at the target, shows a message, and can block all
 * other taps. Its parent must use design units, with the origin at the top left of the screen.
 */
export class TutorialOverlay extends Container {
  /** Areas that the HUD covers, ordered from top to bottom. The highlight of a target on the field avoids them. */
  coveredAreas: readonly Readonly<Rect>[] = [];
  private readonly dim = new Graphics();
  private readonly ring = new Graphics();
  private readonly blockedArea = new TutorialBlockerHitArea();
  private readonly blocker = new Container({ hitArea: this.blockedArea });
  private readonly finger = new Sprite(getPicture('fingerpoint'));
  private readonly message = createGameText('', {
    size: 22,
    fill: GAME_COLORS.text,
    outline: { color: 0x000000, width: 5 },
    align: 'center',
    wordWrap: true,
    wordWrapWidth: MESSAGE_WIDTH,
    anchor: { x: 0.5, y: 0 },
  });

  private presentation: TutorialPresentation | null = null;
  private target: TutorialTargetShape | null = null;
  private elapsedSeconds = 0;

  private readonly cutout: Rect = { x: 0, y: 0, width: 0, height: 0 };
  private readonly box: Rect = { x: 0, y: 0, width: 0, height: 0 };
  private readonly anchorPoint = { x: 0, y: 0 };
  /** The cutout that `dim` was drawn with. The dim is redrawn only when the cutout changes. */
  private readonly dimmed: Rect = { x: -1, y: 0, width: 0, height: 0 };

  constructor() {
    super({ label: 'tutorial-overlay', eventMode: 'passive' });
    for (const event of ['pointerdown', 'pointerup', 'pointertap'] as const) {
      this.blocker.on(event, (happened) => happened.stopPropagation());
    }
    this.addChild(this.dim, this.ring, this.blocker, this.finger, this.message);
    this.redraw();
  }

  get shownMessage(): string | null {
    return this.presentation?.message ?? null;
  }

  /**
   * Shows a presentation, or nothing for null. `target` is the current shape of its `targetId`. May be called every
   * frame: the same presentation is not redrawn before the next `update`.
   */
  render(presentation: TutorialPresentation | null, target: TutorialTargetShape | null): void {
    const isShown = presentation === this.presentation;
    this.presentation = presentation;
    this.target = target;
    if (!isShown) this.redraw();
  }

  update(dtSeconds: number): void {
    this.elapsedSeconds += Math.max(0, dtSeconds);
    if (this.presentation) this.redraw();
  }

  private redraw(): void {
    const { presentation } = this;
    this.visible = presentation !== null;
    if (!presentation) return;
    const { targetShape, highlightPadding = TUTORIAL_HIGHLIGHT_PADDING } = presentation;
    const target = targetShape ?? this.target;
    const shape = target && isShapeInView(target) ? target : null;

    if (shape) tutorialCutout(shape, highlightPadding, this.cutout);
    else this.cutout.width = 0;
    // Only targets on the field are circles.
    if (shape?.kind === 'circle') trimBelowHud(this.cutout, shape.center.y, this.coveredAreas);
    const hasNoTarget = !target && presentation.targetId === undefined;
    this.drawDim((shape !== null || hasNoTarget) && presentation.dimBackground !== false);
    this.drawRing();
    this.blockedArea.target = shape;
    this.blocker.visible = presentation.blockInput === true;
    this.blocker.eventMode = this.blocker.visible ? 'static' : 'none';
    this.placeFinger(presentation, shape);
    this.placeMessage(presentation, shape);
  }

  private drawDim(isDimmed: boolean): void {
    const { dim, dimmed, cutout } = this;
    dim.visible = isDimmed;
    if (!isDimmed || sameRect(dimmed, cutout)) return;
    Object.assign(dimmed, cutout);
    dim.clear().rect(0, 0, DESIGN_WIDTH, DESIGN_HEIGHT).fill({ color: 0x000000, alpha: TUTORIAL_DIM_ALPHA });
    const radius = cutoutCornerRadius(cutout);
    if (radius > 0) dim.roundRect(cutout.x, cutout.y, cutout.width, cutout.height, radius).cut();
  }

  private drawRing(): void {
    const { ring, cutout } = this;
    const radius = cutoutCornerRadius(cutout);
    ring.visible = radius > 0;
    if (!ring.visible) return;
    const pulse = 0.5 + 0.5 * Math.sin(4 * this.elapsedSeconds);
    ring
      .clear()
      .roundRect(cutout.x, cutout.y, cutout.width, cutout.height, radius)
      .stroke({ color: HIGHLIGHT_COLOR, width: 3 + 1.5 * pulse, alpha: 0.75 + 0.2 * pulse });
  }

  private placeFinger({ finger: placement }: TutorialPresentation, shape: TutorialTargetShape | null): void {
    const { finger, elapsedSeconds } = this;
    finger.visible = Boolean(placement && shape);
    if (!placement || !shape) return;
    const box = tutorialShapeBounds(shape, 0, this.box);
    const anchor = tutorialShapeAnchor(shape, this.anchorPoint);
    const bob = 6 * Math.sin(6 * elapsedSeconds);
    finger.scale.set(TUTORIAL_FINGER_SCALE + 0.02 * Math.sin(4 * elapsedSeconds));
    finger.rotation = placement === 'above' ? Math.PI : 0;
    switch (placement) {
      case 'above':
        finger.anchor.set(0.5, 0);
        finger.position.set(anchor.x, box.y - 8 - bob);
        return;
      case 'below':
        finger.anchor.set(0.5, 0);
        finger.position.set(anchor.x, box.y + box.height + bob);
        return;
      case 'beside': {
        const side = anchor.x < DESIGN_WIDTH / 2 ? -1 : 1;
        finger.anchor.set(FINGERTIP_X, 0);
        finger.rotation = (-side * Math.PI) / 2;
        finger.position.set(anchor.x + side * (box.width / 2 + 8 + bob), anchor.y);
        return;
      }
      case 'atFromAbove':
        finger.anchor.set(FINGERTIP_X, 0);
        finger.scale.y *= -1;
        finger.position.set(anchor.x, anchor.y - 22 - bob);
        return;
      case 'edge':
        finger.anchor.set(0.5);
        finger.position.set(anchor.x, anchor.y + bob);
        return;
      default: {
        const sway = placement === 'drag' ? 18 * Math.sin(2.4 * elapsedSeconds) : 0;
        finger.anchor.set(0.2, 0.05);
        finger.position.set(anchor.x + 14 + sway, anchor.y + 18 + bob);
      }
    }
  }

  private placeMessage(presentation: TutorialPresentation, shape: TutorialTargetShape | null): void {
    const { message, cutout } = this;
    const { message: text = '', messagePlacement, finger } = presentation;
    message.visible = text !== '';
    if (!message.visible) return;
    if (message.text !== text) {
      this.say(text, messagePlacement === 'belowTarget' ? WIDE_MESSAGE_WIDTH : MESSAGE_WIDTH);
    }
    if (messagePlacement === 'aboveTarget' && shape) {
      message.anchor.set(0.5, 1);
      message.position.set(
        DESIGN_WIDTH / 2,
        finger === 'above'
          ? tutorialShapeBounds(shape, 0, this.box).y - this.fingerHeight - 16
          : Math.max(42, cutout.y - 6),
      );
    } else if (messagePlacement === 'belowTarget' && shape) {
      const { y, height } = tutorialShapeBounds(shape, 0, this.box);
      message.anchor.set(0.5, 0);
      message.position.set(DESIGN_WIDTH / 2, y + height + this.fingerHeight + 16);
    } else if (messagePlacement === 'besideTarget' && shape) {
      message.anchor.set(0, 0.5);
      message.position.set(cutout.x + cutout.width + 8, cutout.y + cutout.height / 2);
    } else {
      message.anchor.set(0.5, 0);
      message.position.set(DESIGN_WIDTH / 2, MESSAGE_Y[messagePlacement ?? ''] ?? LOW_MESSAGE_Y);
    }
  }

  private get fingerHeight(): number {
    const { texture, scale } = this.finger;
    return texture.height * Math.abs(scale.y);
  }

  /** Sets the text, with lines of similar length, so that no word ends up alone on the last one. */
  private say(text: string, maxWidth: number): void {
    const { message } = this;
    const { style } = message;
    const countLines = (width: number) => {
      style.wordWrapWidth = width;
      return CanvasTextMetrics.measureText(text, style).lines.length;
    };
    let width = maxWidth;
    const lineCount = countLines(width);
    while (lineCount > 1 && countLines(width - 10) === lineCount) width -= 10;
    style.wordWrapWidth = width;
    message.text = text;
  }
}
