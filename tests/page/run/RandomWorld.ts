import { vi } from 'vitest';
import { hashToUnit } from '../../../src/game/core/Hashing.ts';
import type { GameContext } from '../../../src/game/flows/GameContext.ts';
import type { GameServices } from '../../../src/game/services/GameServices.ts';
import { NO_SERVICES } from '../../../src/game/services/NoServices.ts';

/** Warnings that are allowed, because this world leaves some requests unanswered. */
const COMPLAINTS = ['could not be read', 'Daily rewards are unavailable'];
const BAD_LINE = 'The line is bad.';

/** Simulates what the game cannot foresee: chance, the clock, and services that answer late or not at all. */
export class RandomWorld {
  now = Date.UTC(2026, 5, 10, 9);
  /** Sum of the changes to the player's coins that the game has reported. */
  toldCoins = 0;
  /** Warnings and errors that had no reason. */
  readonly complaints: string[] = [];
  private seed = 0;
  private draws = 0;
  private readonly answers: (() => void)[] = [];
  private readonly unreadLevels = new Set<string>();

  constructor() {
    vi.spyOn(Date, 'now').mockImplementation(() => this.now);
    vi.spyOn(Math, 'random').mockImplementation(() => this.random());
    for (const kind of ['warn', 'error'] as const) {
      vi.spyOn(console, kind).mockImplementation((...words) => this.hear(words.map(describe).join(' ')));
    }
    window.addEventListener('error', ({ message }) => this.hear(message));
    window.addEventListener('unhandledrejection', ({ reason }) => this.hear(describe(reason)));
  }

  /** From now on, all random numbers follow from this seed. */
  begin(seed: number): void {
    this.seed = seed;
    this.draws = 0;
    this.complaints.length = 0;
  }

  readonly random = (): number => hashToUnit(this.seed, this.draws++);

  between(least: number, most: number): number {
    return least + (most - least) * this.random();
  }

  pick<Item>(items: readonly Item[]): Item | undefined {
    return items[Math.floor(this.random() * items.length)];
  }

  /** Lets some of the pending requests continue, or all of them if `share` is 1. */
  async answer(share = 1): Promise<void> {
    while (this.answers.length > 0 && this.random() < share) this.answers.shift()?.();
    for (let turn = 0; turn < 40; turn++) await Promise.resolve();
  }

  /** Connects the game to this world. All of its levels must be loaded already; they only seem to be loading still. */
  surround(game: GameContext): void {
    const { levels } = game;
    const { unreadLevels } = this;
    Object.assign(game, { services: this.createServices() });
    Object.assign(levels, {
      has: (id: string) => !unreadLevels.has(id),
      readAhead: (id: string) => unreadLevels.add(id),
      read: (id: string) =>
        this.later(() => {
          if (this.random() < 0.2) throw new Error(BAD_LINE);
          unreadLevels.delete(id);
          return levels.loadRequiredLevel(id);
        }),
    });
  }

  private createServices(): GameServices {
    const isWilling = () => this.random() < 0.7;
    let purchases = 0;
    return {
      ...NO_SERVICES,
      ads: {
        isRewardedReady: async () => true,
        showRewarded: () => this.later(() => ({ rewarded: isWilling() })),
        loadInterstitial: async () => true,
        isInterstitialReady: () => this.later(isWilling),
        showInterstitial: () => this.later(() => ({ shown: isWilling() })),
      },
      store: {
        ...NO_SERVICES.store,
        unavailableReason: null,
        purchase: (productId) =>
          this.later(() => (isWilling() ? { productId, transactionId: `${this.seed}-${purchases++}` } : null)),
        confirm: async () => {},
      },
      trustedTime: { getNowMs: () => this.later(() => this.now) },
      reports: {
        ...NO_SERVICES.reports,
        trackCoinDelta: (before, after) => {
          this.toldCoins += after - before;
        },
      },
    };
  }

  private async later<Answer>(make: () => Answer): Promise<Answer> {
    await new Promise<void>((resolve) => this.answers.push(resolve));
    return make();
  }

  private hear(complaint: string): void {
    if (!COMPLAINTS.some((known) => complaint.includes(known))) this.complaints.push(complaint);
  }
}

function describe(word: unknown): string {
  return word instanceof Error ? String(word.stack) : String(word);
}
