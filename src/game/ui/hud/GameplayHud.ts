/*
 * Builds the HUD of a run from separate pieces and passes each new state on to them. `updateState`
 * derives the elapsed time and hands it to `applyState`, which updates the pieces, lays out the
 * boosters and then applies the tutorial mask. The insets, the mask, the last state and the open
 * flag of the backpack are stored here rather than in the pieces, so `rebuildLayout` can replace
 * the pieces and bring the new ones to the same condition. Other code asks here for the bounds of
 * pieces, or reports events that are forwarded to the quest cards.
 */
import type { DestroyOptions } from 'pixi.js';
import { Container } from 'pixi.js';
import { DESIGN_WIDTH } from '../../core/GameConstants.ts';
import type { Point, Rect, Size } from '../../core/Geometry.ts';
import type { SafeAreaRect } from '../../engine/page/SafeArea.ts';
import { shiftAboveSystemBar, shiftBelowNotch } from '../../engine/page/SafeArea.ts';
import { safeArea } from '../../engine/page/SafeAreaTracker.ts';
import { BOOSTER_HUD_ORDER } from '../../systems/RunBoosters.ts';
import { BackpackDialog } from '../dialogs/BackpackDialog.ts';
import { AwakeningBar } from './AwakeningBar.ts';
import { BackpackButton, BackpackFeedback } from './BackpackButton.ts';
import { BOOSTER_COOLDOWN_BOTTOM, BoosterButton } from './BoosterButton.ts';
import { ExtractButton } from './ExtractButton.ts';
import type { GameplayHudState, HudTutorialVisibilityMask, QuestPoolEvent } from './GameplayHudState.ts';
import { HudFootprint } from './HudFootprint.ts';
import { HUD_LAYOUT } from './HudLayout.ts';
import { getGameplayHudTuning, isHudDragMode, subscribeGameplayHudTuning, subscribeHudDragMode } from './HudTuning.ts';
import { PauseButton } from './PauseButton.ts';
import { PlayerHealthBar } from './PlayerHealthBar.ts';
import { QuestCardRow } from './QuestCardRow.ts';
import { TIMED_EVENT_CHIP_SIZE, TimedEventRunStrip } from './TimedEventRunStrip.ts';
import { TimerFeedback, TimerPanel } from './TimerPanel.ts';

export interface GameplayHudCallbacks {
  /**
   * Asked at each tap on the backpack button. If it returns false, the tap does nothing.
   */
  canOpenBackpack: () => boolean;
  /**
   * Also called with an unchanged value: with false during construction, and with the current
   * value after each rebuild.
   */
  onToggleBackpack: (isOpen: boolean) => void;
  onSelectBackpackItem: (itemId: string) => void;
  onDropSelectedItem: () => void;
  onUseBoost: (boostId: string) => void;
}

/** Each piece is created in `createPieces`, added to the HUD in `showPieces` and updated in `applyState`. */
interface HudPieces {
  timer: TimerPanel;
  awakening: AwakeningBar;
  health: PlayerHealthBar;
  pause: PauseButton;
  timedEvents: TimedEventRunStrip;
  backpack: BackpackButton;
  boosters: readonly BoosterButton[];
  extract: ExtractButton;
  dialog: BackpackDialog;
}

/** Upper edge of the timer, and lower edge of the boosters' cooldown bars. */
const TOP = HUD_LAYOUT.timer.y;
/**
 * Together with `TOP`, this is the vertical range that `keepIn` fits into the safe area. It
 * includes the cooldown bars, so that they stay above the system bar too.
 */
const BOTTOM = HUD_LAYOUT.tools.y + BOOSTER_COOLDOWN_BOTTOM;
/** Maximum width of the booster row. With more boosters, the gaps between them shrink. */
const BOOSTER_ROW_WIDTH = DESIGN_WIDTH - 16;
const HIDE_ALL: Readonly<HudTutorialVisibilityMask> = {
  hideTimer: true,
  hideAwakening: true,
  hideHearts: true,
  hidePause: true,
  hideBackpack: true,
  hideTools: true,
  hideExtract: true,
};

/**
 * The HUD of a run. Its animations use the run's clock, so they pause with the run. Feedback and quests are kept apart
 * from the pieces, so that they survive a `rebuildLayout`.
 */
export class GameplayHud extends Container {
  private readonly timerFeedback = new TimerFeedback();
  private readonly backpackFeedback = new BackpackFeedback();
  private readonly quests = new QuestCardRow();
  /**
   * Replaced as a whole by `rebuildLayout`, which destroys the old pieces. Read them from here
   * each time instead of keeping a reference.
   */
  private pieces: HudPieces;
  private footprint = new HudFootprint([]);

  /**
   * Null until the first `updateState`. Needed to fill new pieces and a newly opened dialog
   * without waiting for the next state.
   */
  private lastState: Readonly<GameplayHudState> | null = null;
  private lastPulseSeconds = 0;
  /**
   * An empty mask hides nothing.
   */
  private tutorialMask: Readonly<HudTutorialVisibilityMask> = {};
  private notchHeight = 0;
  private topInset = 0;
  private bottomInset = 0;
  private isBackpackOpen = false;
  /**
   * What the game has asked for. The button is visible only if the tutorial mask allows it as
   * well.
   */
  private isExtractShown = false;
  private onPauseTap: () => void = () => {};
  private onExtractTap: () => void = () => {};
  /**
   * Functions that end the subscriptions. `destroy` must call them, or a later change of the
   * tuning would rebuild a destroyed HUD.
   */
  private readonly subscriptions = [
    subscribeGameplayHudTuning(() => this.rebuildLayout()),
    subscribeHudDragMode(() => this.rebuildLayout()),
  ];

  constructor(private readonly callbacks: GameplayHudCallbacks) {
    super({ label: 'gameplay-hud', eventMode: 'passive' });
    this.pieces = this.createPieces();
    this.showPieces();
    // Comes last because `keepIn` places the pieces, which must exist by then.
    safeArea.follow(this, (area) => this.keepIn(area));
  }

  override destroy(options?: DestroyOptions): void {
    for (const unsubscribe of this.subscriptions) unsubscribe();
    super.destroy(options);
  }

  updateState(state: Readonly<GameplayHudState>): void {
    // A clock that stands still gives 0, so animations pause, and one that jumps back, from 30 to
    // 0 for example, also gives 0 instead of a negative step. From 12.5 to 12.52 the step is 0.02
    // seconds.
    const dt = Math.max(0, state.pulseSeconds - this.lastPulseSeconds);
    this.lastPulseSeconds = state.pulseSeconds;
    // Stored before it is applied, because `applyMask` reads the visibility of the health bar from
    // `lastState`.
    this.lastState = state;
    this.applyState(state, dt);
  }

  setTutorialVisibilityMask(mask: Readonly<HudTutorialVisibilityMask> | null): void {
    this.tutorialMask = mask ?? {};
    this.applyMask();
  }

  /** Hides all pieces but the quest cards and the timed events. */
  setLevel1TutorialMode(isOn: boolean): void {
    this.setTutorialVisibilityMask(isOn ? HIDE_ALL : null);
  }

  setOnPauseTap(onTap: () => void): void {
    // The pause button looks up this field at the time of the tap, so a new handler works at once
    // and also after a rebuild.
    this.onPauseTap = onTap;
  }

  setOnExtractTap(onTap: () => void): void {
    this.onExtractTap = onTap;
  }

  setExtractButtonVisible(isShown: boolean): void {
    this.isExtractShown = isShown;
    this.applyMask();
  }

  hideExtractButton(): void {
    this.setExtractButtonVisible(false);
  }

  /** Shows that there is no room for the mobile gate here. */
  flashExtractButtonInvalid(): void {
    this.pieces.extract.flashInvalid();
  }

  // Feedback

  /** Leaves these cells out of the backpack's count until `playBackpackBonusFeedback` is called. */
  prepareBackpackBonusFeedback(cells: number): void {
    // With 20 cells in the backpack and 4 pending, the button shows 16. Fractions are dropped and
    // negative numbers count as 0.
    this.backpackFeedback.pendingCells = Math.max(0, Math.floor(cells));
  }

  playBackpackBonusFeedback(fromTotal: number, toTotal: number): void {
    // From here on the count-up alone hides the new cells. If they were still pending, they would
    // be subtracted from the total as well.
    this.backpackFeedback.pendingCells = 0;
    this.backpackFeedback.bonus.playFrom(fromTotal, toTotal);
  }

  playBackpackFillFeedback(): void {
    this.backpackFeedback.fill.play();
  }

  playTimerBonusFeedback(fromSeconds: number, toSeconds: number): void {
    this.timerFeedback.bonus.playFrom(fromSeconds, toSeconds);
  }

  playTimerWarningPop(): void {
    this.timerFeedback.warning.play();
  }

  playAwakeningHarvestImpact(): void {
    // The impact is stored in the bar itself, so a rebuild ends it, unlike the feedback of the
    // timer and the backpack.
    this.pieces.awakening.playHarvestImpact();
  }

  // Quest cards

  /** Hides the quest cards until the worker has arrived and `playQuestCardsIntroReveal` is called. */
  holdQuestCardsForLevelIntro(): void {
    this.quests.holdForIntro();
  }

  playQuestCardsIntroReveal(): void {
    // The number of cards to reveal comes from the goals in the state, so `updateState` must have
    // been called before.
    if (!this.lastState) throw new Error('Quest intro reveal requires HUD state before playing.');
    this.quests.playIntro(this.lastState.goalProgress.length);
  }

  onPoolCollectStart(event: Readonly<QuestPoolEvent>): void {
    // An event for a crop without a quest card is ignored.
    this.quests.findCard(event.cropType)?.onPoolCollectStart(event);
  }

  onPoolCropCollected(event: Readonly<QuestPoolEvent>): void {
    this.quests.findCard(event.cropType)?.onPoolCropCollected(event);
  }

  onPoolCollectComplete(event: Readonly<QuestPoolEvent>): void {
    this.quests.findCard(event.cropType)?.onPoolCollectComplete(event);
  }

  onPoolCollectCancel(poolId: string): void {
    // A cancellation names only the pool and not its crop, so all cards are told.
    for (const card of this.quests.cards) card.onPoolCollectCancel(poolId);
  }

  // Positions of the pieces, for tutorials and for things that fly to the HUD. They are null while the piece is hidden.

  /** The areas that the HUD covers now, ordered from top to bottom. */
  get coveredAreas(): readonly Readonly<Rect>[] {
    return this.footprint.areas;
  }

  getQuestCardsScreenBounds(): Rect | null {
    return this.quests.getScreenBounds();
  }

  /** Null also stands for a card that does not exist. */
  getTaskCardScreenCenter(index: number): Point | null {
    const card = this.quests.cards[index];
    return card?.visible ? card.getScreenCenter() : null;
  }

  getTaskCardScreenBounds(index: number): Rect | null {
    const card = this.quests.cards[index];
    return card?.visible ? card.getScreenBounds() : null;
  }

  getAwakeningScreenBounds(): Rect | null {
    const { barWidth: width, barHeight: height } = getGameplayHudTuning().awakening;
    return boundsOf(this.pieces.awakening, { width, height });
  }

  getBackpackButtonScreenBounds(): Rect | null {
    return boundsOf(this.pieces.backpack, getGameplayHudTuning().backpack);
  }

  getTimerPanelScreenBounds(): Rect | null {
    return boundsOf(this.pieces.timer, getGameplayHudTuning().timer);
  }

  getBoosterButtonScreenBounds(boosterId: string): Rect | null {
    const button = this.pieces.boosters.find((booster) => booster.boosterId === boosterId);
    // An unknown id is an error rather than null, because null already means that the button is
    // hidden.
    if (!button) throw new Error(`HUD booster order is missing ${boosterId}.`);
    const { buttonSize: width, visualHeight: height } = getGameplayHudTuning().tools;
    return boundsOf(button, { width, height });
  }

  getTimedEventChipScreenBounds(spawnableId: string): Rect | null {
    return this.pieces.timedEvents.getChipScreenBounds(spawnableId);
  }

  // The backpack dialog

  isBackpackOverlayVisible(): boolean {
    return this.isBackpackOpen;
  }

  /** Whether tutorials can point at things in the backpack. */
  isBackpackDialogReady(): boolean {
    return this.isBackpackOpen;
  }

  closeBackpack(): void {
    // The check avoids reporting a closing to `onToggleBackpack` when nothing was open.
    if (this.isBackpackOpen) this.setBackpackOpen(false);
  }

  /** Also returns null while the item is scrolled out of view. */
  getBackpackDialogItemScreenBounds(itemId: string): Rect | null {
    return this.isBackpackOpen ? this.pieces.dialog.getItemSlotScreenBounds(itemId) : null;
  }

  getBackpackDialogDropButtonScreenBounds(): Rect | null {
    return this.isBackpackOpen ? this.pieces.dialog.getDropButtonScreenBounds() : null;
  }

  scrollBackpackDialogItemIntoView(itemId: string): void {
    this.pieces.dialog.scrollItemSlotIntoView(itemId);
  }

  /** Creates all pieces again, with the current tuning. */
  private rebuildLayout(): void {
    // Must be read before the old dialog is destroyed in the next step.
    const dropSlots = this.pieces.dialog.captureManualDropSlotState();
    // The views of the quest cards are children too and are destroyed with the rest. That is why
    // `showPieces` calls `quests.rebuild` before it adds them again.
    for (const child of this.removeChildren()) child.destroy({ children: true });
    this.pieces = this.createPieces();
    if (this.isBackpackOpen) this.pieces.dialog.restoreManualDropSlotState(dropSlots);
    this.showPieces();
  }

  private keepIn(area: Readonly<SafeAreaRect>): void {
    // The values are stored, so that a rebuild can place its new pieces without waiting for the
    // safe area to change.
    this.notchHeight = area.y;
    this.topInset = shiftBelowNotch(area, TOP);
    this.bottomInset = shiftAboveSystemBar(area, BOTTOM);
    this.placePieces();
  }

  private setBackpackOpen(isOpen: boolean): void {
    this.isBackpackOpen = isOpen;
    this.pieces.dialog.setOpen(isOpen);
    this.pieces.backpack.showOpen(isOpen);
    this.callbacks.onToggleBackpack(isOpen);
    // `applyState` skips the dialog while it is closed, so its contents may be out of date. This
    // fills it at once instead of at the next state.
    if (isOpen && this.lastState) this.pieces.dialog.updateState(this.lastState);
  }

  /**
   * Only creates the pieces. They are not yet in the HUD, have no inset and show no state until
   * `showPieces` has run.
   */
  private createPieces(): HudPieces {
    const { callbacks } = this;
    return {
      timer: new TimerPanel(this.timerFeedback),
      awakening: new AwakeningBar(),
      health: new PlayerHealthBar(),
      pause: new PauseButton(() => this.onPauseTap()),
      timedEvents: new TimedEventRunStrip(),
      backpack: new BackpackButton(this.backpackFeedback, () => {
        // The button only opens the backpack. Closing goes through `onClose` of the dialog or
        // `closeBackpack`.
        if (callbacks.canOpenBackpack()) this.setBackpackOpen(true);
      }),
      boosters: BOOSTER_HUD_ORDER.map((id) => new BoosterButton(id, callbacks.onUseBoost)),
      extract: new ExtractButton(() => this.onExtractTap()),
      dialog: new BackpackDialog({
        onSelectItem: callbacks.onSelectBackpackItem,
        onDropSelectedItem: () => callbacks.onDropSelectedItem(),
        onClose: () => this.setBackpackOpen(false),
      }),
    };
  }

  /**
   * Brings new pieces to the current condition, both at construction and after a rebuild. The
   * quest cards must be rebuilt first, because their views are then added here and measured by the
   * footprint.
   */
  private showPieces(): void {
    const { timer, awakening, health, pause, timedEvents, backpack, boosters, extract, dialog } = this.pieces;
    this.quests.rebuild();
    this.addChild(timer, awakening, health, pause, timedEvents, backpack);
    // The dialog is added last, so that it is drawn over all other pieces.
    this.addChild(...this.quests.views, ...boosters, extract, dialog);
    this.footprint = this.createFootprint();
    this.placePieces();
    this.setBackpackOpen(this.isBackpackOpen);
    // A step of 0 fills the pieces with content without moving any animation forward.
    if (this.lastState) this.applyState(this.lastState, 0);
    // Needed for the case without a state, in which `applyState` has not applied the mask.
    this.applyMask();
  }

  /**
   * Pairs pieces with their sizes from the layout. It refers to the pieces themselves, so it must
   * be created again whenever they are replaced. The boosters, the extract button and the health
   * bar are not part of it.
   */
  private createFootprint(): HudFootprint {
    const { timer, awakening, pause, timedEvents, backpack } = this.pieces;
    const tuning = getGameplayHudTuning();
    const { barWidth, barHeight } = tuning.awakening;
    const { cardWidth, cardHeight } = tuning.tasks;
    return new HudFootprint([
      [awakening, { width: barWidth, height: barHeight }],
      [timer, tuning.timer],
      [pause, tuning.pause],
      ...this.quests.views.map((view) => [view, { width: cardWidth, height: cardHeight }] as const),
      [timedEvents, TIMED_EVENT_CHIP_SIZE],
      [backpack, tuning.backpack],
    ]);
  }

  private placePieces(): void {
    const { timer, awakening, pause, timedEvents, backpack, extract } = this.pieces;
    // The health bar is missing here because it receives the position of the player with each
    // state.
    for (const piece of [timer, awakening, pause, timedEvents, this.quests]) piece.place(this.topInset);
    for (const piece of [backpack, extract]) piece.place(this.bottomInset);
    this.placeBoosters();
  }

  /** Centres the boosters in one row, without gaps for those that have no slot. */
  private placeBoosters(): void {
    const { boosters } = this.pieces;
    const { buttonSize, gap: widestGap, y } = getGameplayHudTuning().tools;
    let count = 0;
    for (const button of boosters) if (button.hasSlot) count++;
    // With a design width of 416, five buttons of 70 and a widest gap of 20, the row may take 400,
    // so the gap is (400 - 350) / 4 = 12.5 and the row starts at x = 8. A single button divides by
    // 0, which gives infinity, so the widest gap is used and then multiplied by 0. With no button,
    // the loop below places nothing.
    const gap = Math.min(widestGap, (BOOSTER_ROW_WIDTH - count * buttonSize) / (count - 1));
    let x = (DESIGN_WIDTH - count * buttonSize - (count - 1) * gap) / 2;
    for (const button of boosters) {
      if (!button.hasSlot) continue;
      // Called for each state, but `place` ignores an unchanged slot, so a button keeps its press
      // feedback.
      button.place(x, y - this.bottomInset);
      x += buttonSize + gap;
    }
  }

  /**
   * Also used with a step of 0 after a rebuild. The boosters must get their state before
   * `placeBoosters` and `applyMask`, since both depend on `hasSlot`.
   */
  private applyState(state: Readonly<GameplayHudState>, dt: number): void {
    const { timer, awakening, health, timedEvents, backpack, boosters, extract, dialog } = this.pieces;
    timer.update(state, dt);
    awakening.setProgress(state.awakening.progress);
    awakening.update(dt);
    health.setHealth(state.health, state.playerScreenPosition);
    health.update(dt);
    timedEvents.setEvents(state.timedEvents?.events);
    backpack.update(state, dt);
    this.quests.update(state.goalProgress, dt);
    // Boosters get the clock itself and not the step, so the pulse of a ring continues in the same
    // phase on a rebuilt button.
    for (const button of boosters) button.setState(state.boosts[button.boosterId], state.pulseSeconds);
    this.placeBoosters();
    extract.update(dt);
    if (this.isBackpackOpen) dialog.updateState(state);
    this.applyMask();
    // Follows `applyMask`, so that the footprint already knows which pieces are visible.
    this.footprint.showWorker(state.playerScreenPosition, dt);
  }

  /**
   * The one place that sets the visibility of these pieces. It combines the mask with what each
   * piece needs itself, so a change to either must end with a call of this method.
   */
  private applyMask(): void {
    const { tutorialMask: mask, pieces } = this;
    // Developers must be able to move the timer even where the level hides it.
    pieces.timer.visible = !mask.hideTimer || isHudDragMode();
    pieces.awakening.visible = !mask.hideAwakening;
    // Hidden until the first state has arrived.
    pieces.health.visible = !mask.hideHearts && this.lastState?.health.visible === true;
    pieces.pause.visible = !mask.hidePause;
    pieces.backpack.visible = !mask.hideBackpack;
    pieces.extract.visible = !mask.hideExtract && this.isExtractShown;
    for (const button of pieces.boosters) button.visible = !mask.hideTools && button.hasSlot;
    // Must come last, because the covered areas depend on the visibility set above.
    this.footprint.update(this.notchHeight);
  }
}

/**
 * Uses the position of the piece within the HUD as its upper left corner and takes the size from
 * the layout, so effects drawn beyond the piece do not enlarge the result.
 */
function boundsOf({ visible, x, y }: Container, { width, height }: Readonly<Size>): Rect | null {
  return visible ? { x, y, width, height } : null;
}
