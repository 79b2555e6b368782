import type { ItemType } from '../../levels/CropCatalog.ts';
import type { GoalProgressRow } from './GameplayHudState.ts';
import { getGameplayHudTuning } from './HudTuning.ts';
import { QuestTaskCard } from './QuestTaskCard.ts';

const INTRO_STAGGER_SECONDS = 0.15;
const INTRO_CARD_SECONDS = 0.48;

interface SeenGoal {
  held: number;
  met: boolean;
}

/** The quest cards of the HUD: tells from the goals what each card should play, and keeps the row closed up. */
export class QuestCardRow {
  cards: QuestTaskCard[] = [];
  private topInset = 0;
  /** Per card, what the last update saw. Nothing yet means nothing to compare, so nothing plays. */
  private seen: (SeenGoal | null)[] = [];
  /** While the cards wait for the start of the run, or come in one after the other. */
  private intro: { isPlaying: boolean; elapsedSeconds: number } | null = null;

  /** New cards for a changed tuning; the old ones belong to whoever showed them. */
  rebuild(): void {
    const { maxCards } = getGameplayHudTuning().tasks;
    this.cards = Array.from({ length: maxCards }, (_, index) => new QuestTaskCard(index));
    this.seen = [];
    if (this.intro) this.showIntro(this.cards.length, this.intro.elapsedSeconds);
  }

  update(goals: readonly GoalProgressRow[], dt: number): void {
    for (let i = 0; i < this.cards.length; i++) this.updateCard(i, goals[i] ?? null);
    this.layOut();
    for (const card of this.cards) card.updateBounce(dt);
    // A card that has just finished its last animation gives its slot free at once.
    this.layOut();
    this.advanceIntro(goals.length, dt);
  }

  /** Everything jumps to its place. */
  place(topInset: number): void {
    this.topInset = topInset;
    this.layOut(true);
  }

  holdForIntro(): void {
    this.intro = { isPlaying: false, elapsedSeconds: 0 };
    this.showIntro(this.cards.length, 0);
  }

  playIntro(goalCount: number): void {
    this.intro = { isPlaying: true, elapsedSeconds: 0 };
    this.advanceIntro(goalCount, 0);
  }

  /** The visible card that counts this crop. */
  findCard(cropType: ItemType): QuestTaskCard | undefined {
    return this.cards.find((card) => card.visible && card.cropTypeMatches(cropType));
  }

  /** Hidden cards leave no gap: those behind them glide, or jump, into their slots. */
  private layOut(immediate = false): void {
    const { x, y, cardWidth, gap } = getGameplayHudTuning().tasks;
    let slot = 0;
    for (const card of this.cards) {
      card.setBasePosition(x + slot * (cardWidth + gap), y + this.topInset, immediate);
      if (card.visible) slot++;
    }
  }

  private updateCard(index: number, goal: Readonly<GoalProgressRow> | null): void {
    const card = this.cards[index];
    if (!card) return;
    const before = this.seen[index] ?? null;
    if (!goal) {
      card.setGoal(null);
      this.seen[index] = null;
      return;
    }
    if (before && goal.held > before.held) {
      // With a full pool on the card, the new count appears together with the fill's going.
      const isHeldBack = !goal.met && card.hasCompletedPoolProgress(goal.cropType);
      card.triggerProgressBounce(isHeldBack ? goal.held : null);
    }
    card.setGoal(goal);
    if (!before) {
      this.seen[index] = { held: goal.held, met: goal.met };
      return;
    }
    if (before.met && !goal.met) card.triggerRestoreBounce();
    if (!before.met && goal.met) card.triggerGoalComplete();
    before.held = goal.held;
    before.met = goal.met;
  }

  private advanceIntro(goalCount: number, dt: number): void {
    const { intro } = this;
    if (!intro) return;
    const count = Math.min(this.cards.length, goalCount);
    if (intro.isPlaying) intro.elapsedSeconds += dt;
    const lastStart = (count - 1) * INTRO_STAGGER_SECONDS;
    if (count > 0 && intro.elapsedSeconds < lastStart + INTRO_CARD_SECONDS) {
      this.showIntro(count, intro.elapsedSeconds);
      return;
    }
    this.intro = null;
    for (const card of this.cards) card.finishIntroReveal();
  }

  private showIntro(count: number, elapsedSeconds: number): void {
    for (let i = 0; i < count; i++) {
      this.cards[i]?.renderIntroReveal((elapsedSeconds - i * INTRO_STAGGER_SECONDS) / INTRO_CARD_SECONDS);
    }
  }
}
