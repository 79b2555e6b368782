/*
 * Draws one goal as a card and animates it by time steps. The row passes in the goal and triggers
 * bounces or the completion, and `updateBounce` then advances whichever runs. The bounce and the
 * glide to the slot change scale and position gradually, while completion, intro and resets write
 * a whole pose through `applyPose`, which jumps to the slot. Pool events go to the green fill,
 * whose full state can hold back a new count until mid-bounce. A rise has to be triggered before
 * the matching `setGoal`, or the new count shows at once.
 */
import { Container, Graphics, Sprite } from 'pixi.js';
import { GAME_COLORS } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import { lerpToward } from '../../core/Numbers.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';
import type { GoalProgressRow } from '../../systems/RunResult.ts';
import { setSpriteWidthKeepAspect } from '../layout/SpriteFit.ts';
import { HUD_ASSET_KEYS } from '../widgets/HudAssetKeys.ts';
import { getUiTexture } from '../widgets/UiTextures.ts';
import type { QuestPoolEvent } from './GameplayHudState.ts';
import { createHudIcon, createHudText, NumberLabel } from './HudDrawing.ts';
import { getGameplayHudTuning } from './HudTuning.ts';
import type { CardPose } from './QuestCardMotion.ts';
import {
  COMPLETION_SECONDS,
  completionPose,
  createCardPose,
  introPose,
  questCardBounceCurve,
  REST_POSE,
} from './QuestCardMotion.ts';
import { QuestGlow } from './QuestGlow.ts';
import { QuestPoolProgress } from './QuestPoolProgress.ts';
import { createTaskIcon } from './TaskIcon.ts';

const BOUNCE_SECONDS = 0.38;
/** Share of the bounce after which a queued count appears. */
const REVEAL_AT = 0.44;
/** Share of the distance to its slot that a card still has to cover after 1/60 second. */
const GLIDE_REMAINDER = 0.72;
/**
 * Units by which the required count is pulled towards the held count.
 */
const COUNT_OVERLAP = 2;
/**
 * `x` and `y` are the middle of the mark, measured from the card's top left corner.
 */
const CHECKMARK = { x: 14, y: 14, width: 24, height: 19 };
/** Distance from the middle of the plate with the counts to the lower edge of the card. */
const PLATE_MIDDLE = 9.5;

/** Shows one goal of the run: the crop's icon, the held count and the required count. Its origin is its middle. */
export class QuestTaskCard extends Container {
  /** Middle of the card's slot. The card may still be on its way there. */
  readonly slotCenter: Point = { x: 0, y: 0 };
  private readonly cardWidth: number;
  private readonly cardHeight: number;
  private readonly glow: QuestGlow;
  private readonly pool: QuestPoolProgress;
  private readonly held: NumberLabel;
  private readonly required: NumberLabel;
  private readonly checkmark = createCheckmarkIcon();
  /**
   * Reused for each frame, so a pose has to be applied before the next curve overwrites it.
   */
  private readonly pose = createCardPose();
  /**
   * Whether the card was visible at the last layout. If not, the next layout makes it jump instead
   * of glide.
   */
  private hasSlot = false;

  /**
   * Survives `clearGoal`, so a later goal with the same crop keeps the icon.
   */
  private cropType: ItemType | null = null;
  private icon: Container | null = null;
  /**
   * Scale of the fitted icon at rest. The quiver multiplies this, not the current scale, so it
   * can't add up over frames.
   */
  private readonly iconScale: Point = { x: 1, y: 1 };
  /** A new count that appears during the bounce; null if there is none. */
  private queuedHeld: number | null = null;
  /**
   * Counts down to 0, whereas `completionSeconds` counts up.
   */
  private bounceSeconds = 0;
  private completionSeconds = 0;
  /**
   * 'completedHidden' keeps a met goal from showing its card again. An unmet goal, another crop or
   * a restore bounce ends it.
   */
  private state: 'active' | 'completing' | 'completedHidden' = 'active';

  constructor(private readonly index: number) {
    super({ label: `quest-task-card-${index}`, visible: false });
    const { cardWidth, progressY, progressFontSize, countStroke } = getGameplayHudTuning().tasks;
    const texture = getPicture(HUD_ASSET_KEYS.taskCardBg);
    const pixelScale = cardWidth / Math.max(1, texture.width);
    const panel = new Sprite(texture);
    setSpriteWidthKeepAspect(panel, cardWidth);
    this.cardWidth = cardWidth;
    this.cardHeight = texture.height * pixelScale;
    this.pivot.set(cardWidth / 2, this.cardHeight / 2);

    const createCount = () => {
      const text = createHudText('0', progressFontSize - 2, 0xffffff, countStroke);
      text.y = progressY + text.height / 2;
      return text;
    };
    this.held = new NumberLabel(createCount(), String);
    this.required = new NumberLabel(createCount(), (count) => `/${count}`);
    this.glow = new QuestGlow(texture, pixelScale);
    // The fill gets a glow of its own, because it sets the glow's alpha on each redraw and would
    // overwrite the one from the card's pose.
    this.pool = new QuestPoolProgress(cardWidth, this.cardHeight, new QuestGlow(texture, pixelScale));
    const plate = new Sprite({
      texture: getPicture('gameplay_quest_plate'),
      anchor: { x: 0, y: 1 },
      y: this.cardHeight,
    });
    setSpriteWidthKeepAspect(plate, cardWidth);
    // Back to front: the plate has to cover the lower end of the fill. `replaceIcon` later inserts
    // the icon just below the held count.
    this.addChild(this.glow, panel, this.pool, plate, this.held.text, this.required.text, this.checkmark);
  }

  /** Null removes the card from the row. */
  setGoal(goal: Readonly<GoalProgressRow> | null): void {
    if (!goal) {
      // A hidden card is left alone, so 'completedHidden' isn't reset here.
      if (this.visible) this.clearGoal();
      return;
    }
    if (goal.cropType !== this.cropType) {
      this.cropType = goal.cropType;
      this.clearGoal();
      this.replaceIcon(goal.cropType);
    }
    if (!goal.met && this.state !== 'active') this.resetToActive();
    this.visible = this.state !== 'completedHidden';
    if (this.state === 'active') this.showCounts(goal);
  }

  /** Called when the held count has risen. A queued count appears in the middle of the bounce. */
  triggerProgressBounce(queuedHeld: number | null = null): void {
    this.bounceSeconds = BOUNCE_SECONDS;
    this.queuedHeld = queuedHeld;
  }

  triggerGoalComplete(): void {
    // A met goal that is already completing or hidden doesn't start its animation again.
    if (this.state !== 'active') return;
    this.state = 'completing';
    this.completionSeconds = 0;
    this.bounceSeconds = 0;
  }

  /** Called when a met goal is lost again, and when the card takes over another goal. */
  triggerRestoreBounce(): void {
    this.resetToActive();
    this.visible = true;
    this.bounceSeconds = BOUNCE_SECONDS;
  }

  updateBounce(dt: number): void {
    if (!this.visible) return;
    this.pool.update(dt);
    if (this.state === 'completing') {
      this.advanceCompletion(dt);
      return;
    }
    this.bounceSeconds = Math.max(0, this.bounceSeconds - dt);
    // Without a bounce this is 1, which gives the rest pose, so glide and quiver go on. With 0.19
    // seconds left it is 0.5.
    const bounced = 1 - this.bounceSeconds / BOUNCE_SECONDS;
    if (bounced >= REVEAL_AT) this.revealQueuedHeld();
    const { scaleX, scaleY, offsetY } = questCardBounceCurve(bounced, this.pose);
    // Independent of the frame rate: a step of 1/60 second covers 0.28 of the distance, and one of
    // 1/30 covers 1 - 0.72² = 0.48, the same as two short steps.
    const glide = 1 - GLIDE_REMAINDER ** (60 * dt);
    this.scale.set(scaleX, scaleY);
    this.x = lerpToward(this.x, this.slotCenter.x, glide);
    // The bounce offset moves the target of the glide, so the card follows it with a lag.
    this.y = lerpToward(this.y, this.slotCenter.y + offsetY, glide);
    this.quiver(this.pool.pieceQuiver);
  }

  onPoolCollectStart(event: Readonly<QuestPoolEvent>): void {
    this.pool.start(event);
  }

  onPoolCropCollected(event: Readonly<QuestPoolEvent>): void {
    this.pool.collect(event);
  }

  /**
   * From now on the pool counts as full, even if the fill is still rising, so the next rise of an
   * unmet goal is queued.
   */
  onPoolCollectComplete(event: Readonly<QuestPoolEvent>): void {
    this.pool.complete(event);
  }

  onPoolCollectCancel(poolId: string): void {
    this.pool.cancel(poolId);
  }

  /**
   * Also true for a hidden card that had this crop last, so check `visible` as well.
   */
  cropTypeMatches(cropType: ItemType): boolean {
    return cropType === this.cropType;
  }

  hasCompletedPoolProgress(cropType: ItemType): boolean {
    return this.cropTypeMatches(cropType) && this.pool.isFull;
  }

  /** Sets the top left corner of the slot. The card glides there, or jumps if it was hidden or `immediate` is set. */
  setBasePosition(x: number, y: number, immediate = false): void {
    this.slotCenter.x = x + this.cardWidth / 2;
    this.slotCenter.y = y + this.cardHeight / 2;
    if (immediate || !this.hasSlot) this.position.copyFrom(this.slotCenter);
    // Has to come after the jump test, which needs the visibility from the previous layout.
    this.hasSlot = this.visible;
  }

  setIntroRevealHidden(): void {
    this.renderIntroReveal(0);
  }

  /** While `progress` is 0 or less, the card is invisible but already takes up its slot. */
  renderIntroReveal(progress: number): void {
    // Uses `renderable` because `visible` decides whether the card takes up a slot.
    this.renderable = progress > 0;
    this.applyPose(introPose(progress, this.pose));
  }

  finishIntroReveal(): void {
    this.renderable = true;
    this.applyPose(REST_POSE);
  }

  getScreenCenter(): Point {
    return { x: this.x, y: this.y };
  }

  /**
   * Follows glide and bounce offset but ignores the scale, so the size stays constant.
   */
  getScreenBounds(): Rect {
    const { cardWidth: width, cardHeight: height } = this;
    return { x: this.x - width / 2, y: this.y - height / 2, width, height };
  }

  private clearGoal(): void {
    this.resetToActive();
    this.pool.reset();
    this.queuedHeld = null;
    this.bounceSeconds = 0;
    this.visible = false;
  }

  private resetToActive(): void {
    this.state = 'active';
    this.applyPose(REST_POSE);
  }

  private replaceIcon(cropType: ItemType): void {
    const { iconY, iconMaxWidth, iconMaxHeight } = getGameplayHudTuning().tasks;
    this.icon?.destroy({ children: true });
    this.icon = createTaskIcon(cropType, this.index, {
      centerX: this.cardWidth / 2,
      centerY: iconY,
      maxWidth: iconMaxWidth,
      maxHeight: iconMaxHeight,
    });
    this.iconScale.x = this.icon.scale.x;
    this.iconScale.y = this.icon.scale.y;
    this.addChildAt(this.icon, this.getChildIndex(this.held.text));
  }

  private showCounts({ held, required, met }: Readonly<GoalProgressRow>): void {
    this.required.show(required);
    // A queued count leaves the old number in place, while the required count, tint and check mark
    // change at once.
    if (this.queuedHeld === null) this.held.show(held);
    this.layOutCounts();
    this.held.text.tint = met ? GAME_COLORS.success : 0xffffff;
    this.checkmark.visible = met;
  }

  private revealQueuedHeld(): void {
    // This runs in each resting frame too. Without the guard, `letGo` would drop the fill of a
    // pool that is still being collected.
    if (this.queuedHeld === null) return;
    this.held.show(this.queuedHeld);
    this.layOutCounts();
    this.queuedHeld = null;
    this.pool.letGo();
  }

  private layOutCounts(): void {
    const held = this.held.text;
    const required = this.required.text;
    // Pixi's `width` includes the scale. Dividing it out keeps the layout steady while the texts
    // quiver.
    const heldWidth = held.width / held.scale.x;
    const requiredWidth = required.width / required.scale.x;
    // Centres both counts as one block. On a card 80 wide with counts of 20 and 26, `left` is 18
    // and the block ends at 62, which leaves 18 on the right.
    const left = (this.cardWidth - heldWidth - requiredWidth + COUNT_OVERLAP) / 2;
    held.x = left + heldWidth / 2;
    required.x = left + heldWidth - COUNT_OVERLAP + requiredWidth / 2;
  }

  private advanceCompletion(dt: number): void {
    this.completionSeconds += dt;
    if (this.completionSeconds <= COMPLETION_SECONDS) {
      this.applyPose(completionPose(this.completionSeconds, this.pose));
      return;
    }
    this.clearGoal();
    // Has to follow `clearGoal`, which sets the state back to 'active'.
    this.state = 'completedHidden';
  }

  private quiver(amount: number): void {
    this.icon?.scale.set(this.iconScale.x * (1 + 0.085 * amount), this.iconScale.y * (1 + 0.04 * amount));
    this.held.text.scale.set(1 + 0.07 * amount, 1 + 0.045 * amount);
    this.required.text.scale.set(1 + 0.045 * amount, 1 + 0.07 * amount);
  }

  private applyPose(pose: Readonly<CardPose>): void {
    this.alpha = pose.alpha;
    this.scale.set(pose.scaleX, pose.scaleY);
    this.position.set(this.slotCenter.x, this.slotCenter.y + pose.offsetY);
    this.glow.show(pose.glowAlpha, pose.glowGrowth);
    this.held.text.alpha = pose.textAlpha;
    this.held.text.scale.set(pose.textScale);
    this.required.text.alpha = pose.textAlpha;
    this.required.text.scale.set(pose.textScale);
    // A pose can show the check mark but not hide it; that is left to `showCounts`, so a met goal
    // keeps its mark in the rest pose.
    this.checkmark.visible ||= pose.checkAlpha !== null;
    // The check mark of a card that is done takes the place of the counts.
    if (pose.checkAlpha === null) this.checkmark.position.set(CHECKMARK.x, CHECKMARK.y);
    else this.checkmark.position.set(this.cardWidth / 2, this.cardHeight - PLATE_MIDDLE);
    this.checkmark.alpha = pose.checkAlpha ?? 1;
    this.checkmark.scale.set(pose.checkScale);
  }
}

function createCheckmarkIcon(): Container {
  const { x, y, width, height } = CHECKMARK;
  // The mark is drawn around its own origin, so poses can move and scale it about its middle.
  const mark = new Container({ label: 'quest-card-checkmark', x, y, visible: false });
  const place = { centerX: 0, centerY: 0, maxWidth: width, maxHeight: height };
  const texture = getUiTexture('checkmark');
  mark.addChild(texture ? createHudIcon(texture, place) : drawCheckmark(width, height));
  return mark;
}

function drawCheckmark(width: number, height: number): Graphics {
  return new Graphics()
    .moveTo(-0.3 * width, -0.02 * height)
    .lineTo(-0.08 * width, 0.25 * height)
    .lineTo(0.35 * width, -0.32 * height)
    .stroke({ width: 4, color: GAME_COLORS.success, cap: 'round', join: 'round' });
}
