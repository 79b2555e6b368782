import type { Container } from 'pixi.js';
import type { Rect } from '../../core/Geometry.ts';
import type { ItemType } from '../../levels/CropCatalog.ts';
import type { GoalProgressRow } from '../../systems/RunResult.ts';
import { getGameplayHudTuning } from './HudTuning.ts';
import { QuestTaskCard } from './QuestTaskCard.ts';
import { WaitingQuests } from './WaitingQuests.ts';

const INTRO_STAGGER_SECONDS = 0.15;
const INTRO_CARD_SECONDS = 0.48;

/** One card of the row, and the goal that it shows. */
interface Place {
  readonly card: QuestTaskCard;
  /** Index of the goal in the list of goals; null if the card never had one. */
  goalIndex: number | null;
  /** The goal at the last update. Null means that there is nothing to compare with, so no animation plays. */
  seen: Pick<GoalProgressRow, 'held' | 'met'> | null;
}

/**
 * The row of quest cards. It plays their animations when goals change, and closes gaps between them. If there are more
 * goals than cards, a card whose goal is done takes over the next one.
 */
export class QuestCardRow {
  private places: readonly Place[] = [];
  private waiting = new WaitingQuests();
  /** Items of the open goals that have no card yet. */
  private readonly waitingItems: ItemType[] = [];
  private topInset = 0;
  /** Set until the new cards have got their goals. */
  private isNew = true;
  /** Set while the cards wait for the start of the run or appear one after the other. */
  private intro: { isPlaying: boolean; elapsedSeconds: number } | null = null;

  /** All display objects of the row, ordered from back to front. */
  get views(): Container[] {
    return [this.waiting, ...this.cards];
  }

  get cards(): QuestTaskCard[] {
    return this.places.map(({ card }) => card);
  }

  /** Creates new cards for a changed layout. The HUD has to destroy the old ones. */
  rebuild(): void {
    const { maxCards } = getGameplayHudTuning().tasks;
    this.isNew = true;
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
    this.dealGoals(goals);
    // A card that has just finished its last animation leaves its slot in the same frame.
    this.layOut();
    this.advanceIntro(goals.length, dt);
    this.waiting.show(this.waitingItems, this.intro ? null : this.findLastCard());
  }

  /** Moves all cards to their slots without animation. */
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

  /** Returns the card of this crop, if it is visible. */
  findCard(cropType: ItemType): QuestTaskCard | undefined {
    return this.places.find(({ card }) => card.visible && card.cropTypeMatches(cropType))?.card;
  }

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

  /** Assigns the slots without gaps for hidden cards. The cards glide to their slots, or jump if `immediate` is set. */
  private layOut(immediate = false): void {
    const { x, y, cardWidth, gap } = getGameplayHudTuning().tasks;
    let slot = 0;
    for (const { card } of this.places) {
      card.setBasePosition(x + slot * (cardWidth + gap), y + this.topInset, immediate);
      if (card.visible) slot++;
    }
  }

  /**
   * Assigns open goals to free cards, in order. The others have to wait for a card. New cards also show goals that are
   * already met, if there is a card for each goal.
   */
  private dealGoals(goals: readonly GoalProgressRow[]): void {
    const showsMetGoals = this.isNew && goals.length <= this.places.length;
    this.isNew = false;
    this.waitingItems.length = 0;
    for (let index = 0; index < goals.length; index++) {
      const goal = goals[index];
      if (!goal || (goal.met && !showsMetGoals) || this.hasPlace(index)) continue;
      const free = this.findFreePlace();
      if (free) takeOver(free, index, goal);
      else this.waitingItems.push(goal.cropType);
    }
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
    // While the card shows a full pool, the new count appears only when the fill starts to fade.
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
