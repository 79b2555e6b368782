import type { Container } from 'pixi.js';
import type { Rect } from '../../core/Geometry.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';
import type { GoalProgressRow } from './GameplayHudState.ts';
import { HUD_LAYOUT } from './HudLayout.ts';
import { QuestTaskCard } from './QuestTaskCard.ts';
import { WaitingQuests } from './WaitingQuests.ts';

const INTRO_STAGGER_SECONDS = 0.15;
const INTRO_CARD_SECONDS = 0.48;

interface SeenGoal {
  held: number;
  met: boolean;
}

/** One card of the row, and the goal that it shows. */
interface Place {
  readonly card: QuestTaskCard;
  /** Its number among the goals; null while the card never had one. */
  goalIndex: number | null;
  /** What the last update saw. Nothing yet means nothing to compare, so nothing plays. */
  seen: SeenGoal | null;
}

/**
 * The quest cards of the HUD: tells from the goals what each card should play, and keeps the row closed up. Where there
 * are more goals than cards, a card whose goal is done takes over the next one.
 */
export class QuestCardRow {
  private places: readonly Place[] = [];
  private waiting = new WaitingQuests();
  private topInset = 0;
  /** While the cards wait for the start of the run, or come in one after the other. */
  private intro: { isPlaying: boolean; elapsedSeconds: number } | null = null;

  /** All that is to be shown, back to front. */
  get views(): Container[] {
    return [this.waiting, ...this.cards];
  }

  get cards(): QuestTaskCard[] {
    return this.places.map(({ card }) => card);
  }

  /** New cards for a changed layout; the old ones belong to whoever showed them. */
  rebuild(): void {
    const { maxCards } = HUD_LAYOUT.tasks;
    this.places = Array.from({ length: maxCards }, (_, index) => {
      return { card: new QuestTaskCard(index), goalIndex: null, seen: null };
    });
    this.waiting = new WaitingQuests();
    if (this.intro) this.showIntro(maxCards, this.intro.elapsedSeconds);
  }

  update(goals: readonly GoalProgressRow[], dt: number): void {
    for (const place of this.places) updateCard(place, goals[place.goalIndex ?? -1] ?? null);
    this.layOut();
    for (const { card } of this.places) card.updateBounce(dt);
    const waitingCount = this.dealGoals(goals);
    // A card that has just finished its last animation gives its slot free at once.
    this.layOut();
    this.advanceIntro(goals.length, dt);
    this.waiting.show(this.intro ? 0 : waitingCount, this.findLastCard());
  }

  /** Everything jumps to its place. */
  place(topInset: number): void {
    this.topInset = topInset;
    this.layOut(true);
  }

  holdForIntro(): void {
    this.intro = { isPlaying: false, elapsedSeconds: 0 };
    this.showIntro(this.places.length, 0);
  }

  playIntro(goalCount: number): void {
    this.intro = { isPlaying: true, elapsedSeconds: 0 };
    this.advanceIntro(goalCount, 0);
  }

  /** The visible card that counts this crop. */
  findCard(cropType: ItemType): QuestTaskCard | undefined {
    return this.places.find(({ card }) => card.visible && card.cropTypeMatches(cropType))?.card;
  }

  /** Around all cards that are shown; null without any. */
  getScreenBounds(): Rect | null {
    const first = this.places.find(({ card }) => card.visible)?.card.getScreenBounds();
    const last = this.findLastCard()?.getScreenBounds();
    return first && last ? { ...first, width: last.x + last.width - first.x } : null;
  }

  private findLastCard(): QuestTaskCard | null {
    let last: QuestTaskCard | null = null;
    for (const { card } of this.places) if (card.visible) last = card;
    return last;
  }

  private findFreePlace(): Place | null {
    for (const place of this.places) if (!place.card.visible) return place;
    return null;
  }

  private hasPlace(goalIndex: number): boolean {
    for (const place of this.places) if (place.goalIndex === goalIndex) return true;
    return false;
  }

  /** Hidden cards leave no gap: those behind them glide, or jump, into their slots. */
  private layOut(immediate = false): void {
    const { x, y, cardWidth, gap } = HUD_LAYOUT.tasks;
    let slot = 0;
    for (const { card } of this.places) {
      card.setBasePosition(x + slot * (cardWidth + gap), y + this.topInset, immediate);
      if (card.visible) slot++;
    }
  }

  /** Goals that are still open go to the free cards, in their order. Tells how many of them have to wait. */
  private dealGoals(goals: readonly GoalProgressRow[]): number {
    let waitingCount = 0;
    for (let index = 0; index < goals.length; index++) {
      const goal = goals[index];
      if (!goal || goal.met || this.hasPlace(index)) continue;
      const free = this.findFreePlace();
      if (free) takeOver(free, index, goal);
      else waitingCount++;
    }
    return waitingCount;
  }

  private advanceIntro(goalCount: number, dt: number): void {
    const { intro } = this;
    if (!intro) return;
    const count = Math.min(this.places.length, goalCount);
    if (intro.isPlaying) intro.elapsedSeconds += dt;
    const lastStart = (count - 1) * INTRO_STAGGER_SECONDS;
    if (count > 0 && intro.elapsedSeconds < lastStart + INTRO_CARD_SECONDS) {
      this.showIntro(count, intro.elapsedSeconds);
      return;
    }
    this.intro = null;
    for (const { card } of this.places) card.finishIntroReveal();
  }

  private showIntro(count: number, elapsedSeconds: number): void {
    for (let i = 0; i < count; i++) {
      this.places[i]?.card.renderIntroReveal((elapsedSeconds - i * INTRO_STAGGER_SECONDS) / INTRO_CARD_SECONDS);
    }
  }
}

function takeOver(place: Place, goalIndex: number, goal: Readonly<GoalProgressRow>): void {
  const { card } = place;
  const isFirst = place.goalIndex === null;
  place.goalIndex = goalIndex;
  place.seen = null;
  updateCard(place, goal);
  if (!isFirst) card.triggerRestoreBounce();
}

function updateCard(place: Place, goal: Readonly<GoalProgressRow> | null): void {
  const { card, seen: before } = place;
  if (!goal) {
    card.setGoal(null);
    place.seen = null;
    return;
  }
  if (before && goal.held > before.held) {
    // With a full pool on the card, the new count appears together with the fill's going.
    const isHeldBack = !goal.met && card.hasCompletedPoolProgress(goal.cropType);
    card.triggerProgressBounce(isHeldBack ? goal.held : null);
  }
  card.setGoal(goal);
  if (!before) {
    place.seen = { held: goal.held, met: goal.met };
    return;
  }
  if (before.met && !goal.met) card.triggerRestoreBounce();
  if (!before.met && goal.met) card.triggerGoalComplete();
  before.held = goal.held;
  before.met = goal.met;
}
