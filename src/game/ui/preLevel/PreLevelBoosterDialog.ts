import type { Container, PointData } from 'pixi.js';
import type { BoosterCounts, InGameBoosterId } from '../../systems/Boosters.ts';
import type { BoosterStock, ChoosableBoosterId, OuterBoosterChoice } from '../../systems/OuterBoosterChoice.ts';
import { featureUnlockMessage, WIN_STREAK_UNLOCK_LEVEL } from '../../systems/PreLevelFeatureUnlocks.ts';
import type { Level4ClaimId, PreLevelLesson } from '../../systems/PreLevelIntroductions.ts';
import { MAX_WIN_STREAK } from '../../systems/WinStreak.ts';
import { FeatureUnlockToast } from '../feedback/FeatureUnlockToast.ts';
import { BackdropDialog } from '../layout/BackdropDialog.ts';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { MotionClock } from '../motion/MotionClock.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import { getGlobalCenter } from '../widgets/HitAreas.ts';
import { BoosterSlot } from './BoosterSlot.ts';
import { PreLevelLessons } from './PreLevelLessons.ts';
import { StreakInfoDialog } from './StreakInfoDialog.ts';

const TITLE_MAX_WIDTH = 440;

export interface PreLevelBoosterDialogOptions {
  levelNumber: number;
  /** Number of wins in a row; null while win streaks are locked. */
  winStreak: number | null;
  stocks: Readonly<Record<ChoosableBoosterId, BoosterStock>>;
  // The dialog does not offer the boosters that are used during a run, so it ignores the next four options.
  toolCounts?: Readonly<BoosterCounts<InGameBoosterId>>;
  toolLocks?: Readonly<Record<InGameBoosterId, boolean>>;
  claimedFlags?: Readonly<Record<Level4ClaimId, boolean>>;
  onClaimTutorialBooster?: (id: Level4ClaimId) => void;
  /** The start button shows no cost while energy is infinite. */
  isEnergyInfinite: () => boolean;
  onLessonDone: (lesson: PreLevelLesson) => void;
  /** Called with the position of the slot when the player taps a booster that they have run out of. */
  onBuyBooster: (id: ChoosableBoosterId, slotGlobal: PointData) => void;
  /** The dialog stays open until its owner destroys it. */
  onPlay: (choice: OuterBoosterChoice) => void;
  onClose: () => void;
}

/** Opens before a level. Shows the win streak, and lets the player select boosters. */
export class PreLevelBoosterDialog extends BackdropDialog<'start-level'> {
  private readonly slots: Readonly<Record<ChoosableBoosterId, BoosterSlot>>;
  private readonly lessons: PreLevelLessons;
  private readonly toast = new FeatureUnlockToast();
  /** Created when the player asks for it, and kept for the next time. */
  private streakInfo: StreakInfoDialog | null = null;

  constructor(private readonly options: PreLevelBoosterDialogOptions) {
    super('start-level');
    const { screen } = this;
    const { levelNumber, winStreak, onPlay, onClose, onLessonDone } = options;
    setTextFittedToWidth(screen.get('level-number'), `Level ${levelNumber}`, TITLE_MAX_WIDTH);
    this.slots = { backpack: this.createSlot('backpack'), time: this.createSlot('time') };
    const { backpack, time } = this.slots;
    onPress(screen.get('green-button'), () => {
      onPlay({ backpackActive: backpack.isChosen, timeActive: time.isChosen });
    });
    onClosePress(screen.get('close-icon'), onClose);

    const infoButton = screen.get('info-button');
    if (winStreak === null) this.showLockedStreak(infoButton);
    else this.showStreak(winStreak, infoButton);

    this.lessons = new PreLevelLessons({
      targets: { backpack: backpack.place, time: time.place, streak: infoButton },
      canTake: (id) => this.slots[id].isOffered,
      onDone: onLessonDone,
    });
    this.addChild(this.lessons.overlay, this.toast);
    MotionClock.follow(this, (dt) => this.update(dt));
  }

  /** Shows the lessons one after the other, each as soon as the player can do what it asks. */
  teach(lessons: readonly PreLevelLesson[]): void {
    this.lessons.begin(lessons);
  }

  getSlotGlobalCenter(id: ChoosableBoosterId): PointData {
    return getGlobalCenter(this.slots[id].place);
  }

  update(dt: number): void {
    this.slots.backpack.update();
    this.slots.time.update();
    this.showEnergyCost();
    // The streak's info would cover what a lesson points at.
    if (!this.streakInfo?.visible) this.lessons.update(dt);
  }

  private showEnergyCost(): void {
    const isInfinite = this.options.isEnergyInfinite();
    this.screen.get('energy-cost').visible = !isInfinite;
    this.screen.get('endless-energy').visible = isInfinite;
  }

  private createSlot(id: ChoosableBoosterId): BoosterSlot {
    const { stocks, onBuyBooster } = this.options;
    const place = this.screen.get(`${id}-slot`);
    return new BoosterSlot(place, {
      id,
      stock: stocks[id],
      onSwitched: () => this.lessons.finish(id),
      onNoneLeft: () => onBuyBooster(id, getGlobalCenter(place)),
      onLocked: () => this.toast.showAbove(place, featureUnlockMessage(`${id}Booster`)),
    });
  }

  private showStreak(winStreak: number, infoButton: Container): void {
    const { screen } = this;
    for (const streak of [0, 1, 2, 3] as const) screen.get(`streak-${streak}`).visible = streak === winStreak;
    screen.get('streak-number').text = `${winStreak}/${MAX_WIN_STREAK}`;
    onPress(infoButton, () => this.openStreakInfo(), { peakScale: 1.05 });
  }

  private openStreakInfo(): void {
    if (this.streakInfo) this.streakInfo.open();
    else this.streakInfo = this.addChild(new StreakInfoDialog());
    this.lessons.finish('streak');
  }

  private showLockedStreak(infoButton: Container): void {
    const { screen } = this;
    const locked = screen.get('streak-locked');
    screen.get('streak').visible = false;
    locked.visible = true;
    screen.get('streak-locked-info').text = `Streak unlocks\nat Lvl. ${WIN_STREAK_UNLOCK_LEVEL}`;
    const sayWhen = () => this.toast.showAbove(infoButton, featureUnlockMessage('winStreak'));
    onPress(locked, sayWhen);
    onPress(infoButton, sayWhen, { peakScale: 1.05 });
  }
}
