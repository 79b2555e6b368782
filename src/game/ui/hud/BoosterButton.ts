/*
 * Draws one booster and turns taps on it into a boost request. The constructor builds the layers
 * once, and `setState` then switches them on and off to show the booster as padlocked, ready,
 * highlighted or active. It also decides `hasSlot`, which the HUD reads to lay out the row, so the
 * state must be set before the button is placed. Sizes come from the HUD tuning at construction,
 * so new tuning needs a new button.
 */
import type { NineSliceSprite, Text } from 'pixi.js';
import { Container, Graphics, Rectangle, Sprite } from 'pixi.js';
import type { Point } from '../../core/Geometry.ts';
import { clamp01 } from '../../core/Numbers.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import type { InGameBoosterId } from '../../systems/Boosters.ts';
import { BOOSTER_BOOST_IDS } from '../../systems/RunBoosters.ts';
import { fitTextWithin } from '../layout/TextFit.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { boosterIconKey, HUD_ASSET_KEYS } from '../widgets/HudAssetKeys.ts';
import { PRESS_FEEDBACK_DEFAULTS } from '../widgets/PressFeedback.ts';
import { keepFromSteeringTouches } from '../widgets/SteeringTouches.ts';
import type { BoosterHudState } from './GameplayHudState.ts';
import { createHudFill, createHudIcon, createHudPanel, createHudText, NumberLabel } from './HudDrawing.ts';
import { designToScreen, HUD_LAYOUT } from './HudLayout.ts';
import { getGameplayHudTuning } from './HudTuning.ts';

/** Locked boosters are dark and translucent, so that the player can see the field below them. */
const LOCKED_PANEL = { tint: 0x4a3230, alpha: 0.42 };
/**
 * A white tint leaves the colours of the texture as they are, so this undoes `LOCKED_PANEL` when a
 * booster is unlocked.
 */
const READY_PANEL = { tint: 0xffffff, alpha: 1 };
const LOCKED_LABEL_COLOR = 0xe9e2d2;
const COOLDOWN_TINT = 0xffdf43;
const COOLDOWN_HEIGHT = designToScreen(47);
const COOLDOWN_GAP = designToScreen(52);
const COOLDOWN_INSET = designToScreen(12);
/** Distance from the top of the button to the lower edge of its cooldown bar. */
export const BOOSTER_COOLDOWN_BOTTOM = HUD_LAYOUT.tools.visualHeight + COOLDOWN_GAP + COOLDOWN_HEIGHT;
/** Shown instead of the count 0, because a tap then offers to buy more. */
const NONE_LEFT = '+';

/** The button of one booster. It shows the count, the time left while active, or the unlock level while locked. */
export class BoosterButton extends Container {
  /** Whether the button has a place in the row. A tutorial may still hide it. */
  hasSlot = false;
  /**
   * The last place given to `place`, not the live position, which press feedback may have moved.
   * It starts at 0, 0 like the container itself, so a first call with 0, 0 can be skipped too.
   */
  private readonly slot: Point = { x: 0, y: 0 };
  private readonly panel: Sprite;
  private readonly icon: Sprite;
  private readonly ring: Graphics;
  private readonly badge = new Container({ label: 'booster-badge' });
  private readonly badgeCount = new Container({ label: 'booster-badge-count' });
  private readonly badgeLock: Sprite;
  private readonly count: NumberLabel;
  private readonly lockedContent = new Container({ label: 'booster-locked' });
  private readonly lockedLabel: Text;
  private readonly cooldown = new Container({ label: 'booster-cooldown' });
  private readonly cooldownFill: NineSliceSprite;
  /**
   * Full width of the fill. It is kept because `showTimeLeft` overwrites the width of the sprite,
   * which then no longer tells what 100 % is.
   */
  private readonly cooldownWidth: number;

  constructor(
    readonly boosterId: InGameBoosterId,
    onUseBoost: (boostId: string) => void,
  ) {
    super({ label: `booster-button-${boosterId}` });
    const { tools } = getGameplayHudTuning();
    const { buttonSize: width, visualHeight: height, badgeRadius } = tools;
    const lock = getPicture('lock');

    this.panel = createHudPanel(HUD_ASSET_KEYS.toolButtonBg, { width, height });
    this.ring = new Graphics().roundRect(2, 4, width - 4, width - 2, 16).stroke({ color: 0xffffff, width: 4 });
    this.icon = createHudIcon(getPicture(boosterIconKey(boosterId)), {
      centerX: width / 2,
      centerY: tools.iconY,
      maxWidth: tools.iconMaxWidth,
      maxHeight: tools.iconMaxHeight,
    });

    // Slightly larger than the box of the lock below, which is 2 radii wide: with a radius of 20,
    // the plate measures 41.6 and the lock at most 40.
    const badgeSize = badgeRadius * 2.08;
    const badgePanel = new Sprite({ texture: getPicture(HUD_ASSET_KEYS.quantityBg), anchor: 0.5 });
    badgePanel.setSize(badgeSize);
    const countText = createHudText('0', tools.badgeFontSize, 0xffffff, 2);
    this.count = new NumberLabel(countText, (left) => (left > 0 ? String(left) : NONE_LEFT), 1.75 * badgeRadius);
    const badgeBox = { centerX: 0, centerY: 0, maxWidth: 2 * badgeRadius, maxHeight: 2 * badgeRadius };
    this.badgeLock = createHudIcon(lock, badgeBox);
    this.badgeCount.addChild(badgePanel, countText);
    this.badge.addChild(this.badgeCount, this.badgeLock);
    this.badge.position.set(tools.badgeX, tools.badgeY);

    this.lockedLabel = createHudText('', designToScreen(31), LOCKED_LABEL_COLOR, 2);
    this.lockedLabel.position.set(width / 2, height * 0.75);
    const padlock = createHudIcon(lock, {
      centerX: width / 2,
      centerY: height * 0.38,
      maxWidth: designToScreen(78),
      maxHeight: designToScreen(72),
    });
    this.lockedContent.addChild(padlock, this.lockedLabel);

    // The track is a little narrower than the button, and its position below centres it by half of
    // the difference.
    const track = { width: (width * 188) / 189, height: COOLDOWN_HEIGHT };
    // The lower limits keep the size positive even if the tuning makes the track smaller than its
    // two insets.
    this.cooldownFill = createHudFill('gameplay_booster_progress_fill', {
      x: COOLDOWN_INSET,
      y: COOLDOWN_INSET,
      width: Math.max(1, track.width - 2 * COOLDOWN_INSET),
      height: Math.max(2, track.height - 2 * COOLDOWN_INSET),
    });
    this.cooldownFill.tint = COOLDOWN_TINT;
    this.cooldownWidth = this.cooldownFill.width;
    this.cooldown.addChild(createHudPanel('gameplay_booster_progress_bg', track), this.cooldownFill);
    this.cooldown.position.set((width - track.width) / 2, height + COOLDOWN_GAP);

    // Later children are drawn over earlier ones, so the badge lies on the icon. `setState` shows
    // either the icon and badge or the locked content.
    this.addChild(this.panel, this.ring, this.icon, this.badge, this.lockedContent, this.cooldown);
    // Limits taps to the button itself. Without it, the cooldown bar below would also count as
    // part of the button.
    this.hitArea = new Rectangle(0, 0, width, height);
    // Boosters play their own sounds.
    onPress(this, () => onUseBoost(BOOSTER_BOOST_IDS[boosterId]), { ...PRESS_FEEDBACK_DEFAULTS, clickVolume: 0 });
    keepFromSteeringTouches(this);
  }

  /** Moves the button only if its slot has changed, because press feedback also changes its position. */
  place(x: number, y: number): void {
    const { slot } = this;
    if (x === slot.x && y === slot.y) return;
    slot.x = x;
    slot.y = y;
    this.position.copyFrom(slot);
  }

  /** `pulseSeconds` is the time of the run's clock, which drives the pulse of the ring. */
  setState(state: Readonly<BoosterHudState>, pulseSeconds: number): void {
    // These flags can be combined. Active wins over locked, and highlighted removes the padlock
    // look from a locked booster, but does not make it tappable.
    const { active, locked, highlighted = false } = state;
    const isTappable = !active && !locked;
    const isPadlocked = locked && !active && !highlighted;
    // With `none`, Pixi sends the button no pointer events, so `onUseBoost` cannot be called while
    // the booster is active or locked.
    this.eventMode = isTappable ? 'static' : 'none';
    this.cursor = isTappable ? 'pointer' : 'default';

    // An explicit `visible` decides alone, even if it is false for an active booster. Without it,
    // only a plain locked booster loses its slot.
    this.hasSlot = state.visible ?? (!locked || active || highlighted);
    const { tint, alpha } = isPadlocked ? LOCKED_PANEL : READY_PANEL;
    this.panel.tint = tint;
    this.panel.alpha = alpha;
    this.icon.visible = !isPadlocked;
    this.badge.visible = !isPadlocked;
    // A locked booster that is highlighted or active still shows its icon and badge, with a small
    // lock in place of the count.
    this.badgeLock.visible = locked;
    this.badgeCount.visible = !locked;
    this.count.show(Math.max(0, state.count));
    this.lockedContent.visible = isPadlocked;
    if (isPadlocked) this.showLockedLabel(state.lockedLabel);

    this.ring.visible = active || highlighted;
    // An active booster has a steady ring, even if it is highlighted too. The pulse of a
    // highlighted one runs between 0.45 and 0.7, about once every 0.8 seconds.
    if (active) this.ring.alpha = 0.35;
    else if (highlighted) this.ring.alpha = 0.45 + 0.25 * (0.5 + 0.5 * Math.sin(8 * pulseSeconds));
    // Requiring a positive total also keeps the division below from dividing by zero.
    this.cooldown.visible = active && state.total > 0;
    if (this.cooldown.visible) this.showTimeLeft(clamp01(state.remaining / state.total));
  }

  /**
   * Takes a fraction from 0 to 1. With a full width of 100 and a height of 20, a fraction of 0.5
   * gives 50, but 0.1 gives 20 instead of 10.
   */
  private showTimeLeft(fraction: number): void {
    const { cooldownFill, cooldownWidth } = this;
    // The ends are round, so the bar must not be narrower than it is high.
    const width = Math.max(cooldownFill.height, cooldownWidth * fraction);
    // Near the end the width stays at its minimum, so there is nothing to resize.
    if (width !== cooldownFill.width) cooldownFill.width = width;
  }

  private showLockedLabel(label: string): void {
    // A label is needed only while the padlock is shown, because `setState` calls this method in
    // no other case.
    if (!label)
      throw new Error(`Locked booster button ${BOOSTER_BOOST_IDS[this.boosterId]} is missing its unlock label.`);
    // Runs for each state, so the text is fitted only when it changes. The label starts empty and
    // an empty one is rejected above, so the first call always gets past this line.
    if (this.lockedLabel.text === label) return;
    const { buttonSize, visualHeight } = getGameplayHudTuning().tools;
    this.lockedLabel.text = label;
    fitTextWithin(this.lockedLabel, buttonSize - designToScreen(12), visualHeight * 0.4);
  }
}
