import type { PointData } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../core/GameConstants.ts';
import { createLogger } from '../core/Logger.ts';
import type { PictureName } from '../engine/PictureNames.ts';
import { getPicture } from '../engine/Pictures.ts';
import type { MainMenuScreen } from '../screens/MainMenuScreen.ts';
import type { TextureFlyoutRequest } from '../ui/feedback/RewardFlyoutLayer.ts';
import { RewardFlyoutLayer } from '../ui/feedback/RewardFlyoutLayer.ts';
import type { BalanceDisplay } from '../ui/home/HomePage.ts';
import type { GameContext } from './GameContext.ts';

export interface HomeReward {
  icon: PictureName;
  /** Icons, whatever they are worth. */
  count: number;
  target: keyof typeof TARGETS;
  /** Where it was won; else it comes out of the level's title. */
  sourceGlobal?: PointData;
  /** A place of its own, such as the booster's slot in a dialog. */
  targetGlobal?: PointData;
  /** Lets the player see it before it sets out. */
  delayMs?: number;
  message?: string;
}

/** What the player has before him: the counters of the home screen, or of a shop over it or over a run. */
type RewardPlace = BalanceDisplay &
  Partial<Pick<MainMenuScreen, 'getStartButtonGlobalCenter' | 'playStartButtonRewardImpact'>>;

interface RewardTarget {
  flight: Partial<TextureFlyoutRequest>;
  findPlace: (place: RewardPlace) => PointData;
  playImpact: (place: RewardPlace) => void;
}

/** Where a run has the boosters, behind the shop that covers them: they leave over the lower edge of the screen. */
const BELOW = { x: DESIGN_WIDTH / 2, y: DESIGN_HEIGHT + 40 };

const TARGETS = {
  currency: {
    flight: { iconSize: 46, speedPxPerSecond: 980, staggerMs: 24 },
    findPlace: (place) => place.getCurrencyIconGlobalCenter(),
    playImpact: (place) => place.playCurrencyRewardImpact(),
  },
  energy: {
    flight: { iconSize: 42, speedPxPerSecond: 980, staggerMs: 55, travelMode: 'direct', glowColor: 0x85d9ff },
    findPlace: (place) => place.getEnergyCounterGlobalCenter(),
    playImpact: (place) => place.playEnergyRewardImpact(),
  },
  start: {
    flight: { iconSize: 54, speedPxPerSecond: 820, staggerMs: 44 },
    findPlace: (place) => place.getStartButtonGlobalCenter?.() ?? BELOW,
    playImpact: (place) => place.playStartButtonRewardImpact?.(),
  },
} satisfies Record<string, RewardTarget>;

/** Something that the home screen plays, or asks, before the player goes on. */
export interface HomeRewardAction {
  /** A dialog has to be tapped; while all else plays, taps do nothing. */
  readonly takesTaps?: boolean;
  start(home: MainMenuScreen): void;
  /** Asked in every frame after the start, with the seconds since the last. */
  isOver(dt: number): boolean;
}

/**
 * Shows on the home screen what the player was given, one thing after the other. What flies is in the save already, so
 * that nothing is lost with the screen.
 */
export class HomeRewardFlow {
  private readonly flyouts = new RewardFlyoutLayer('home-reward-flyouts');
  private readonly waiting: HomeRewardAction[] = [];
  /** Given where there was nothing to fly to. The next home screen shows them. */
  private readonly unseen: HomeReward[] = [];
  private active: HomeRewardAction | null = null;

  constructor(private readonly game: GameContext) {
    game.stage.ui.addChild(this.flyouts.root);
  }

  /** Until everything has been shown the counters stand still. */
  get isShowing(): boolean {
    return this.active !== null;
  }

  /** Until the last icon has landed. */
  get isFlying(): boolean {
    return this.flyouts.hasActiveFlyouts();
  }

  enqueue(...actions: HomeRewardAction[]): void {
    this.waiting.push(...actions);
    if (!this.active) this.startNext();
  }

  /** Lets the player look at something before the next thing happens. */
  pause(seconds: number): void {
    let secondsLeft = seconds;
    this.enqueue({
      start: () => {},
      isOver: (dt) => {
        secondsLeft -= dt;
        return secondsLeft <= 0;
      },
    });
  }

  /** All of them fly together. */
  show(...rewards: HomeReward[]): void {
    const { stage, shop } = this.game;
    const start = () => {
      for (const reward of rewards) this.fly(reward);
    };
    const isOver = () => !this.isFlying;
    if (stage.home) this.enqueue({ start, isOver });
    // A run has no queue, and nobody to hold up.
    else if (shop.counters || rewards[0]?.targetGlobal) this.begin({ start, isOver, takesTaps: true }, start);
    else this.unseen.push(...rewards);
  }

  takeUnseen(): HomeReward[] {
    return this.unseen.splice(0).map((reward) => ({ ...reward, sourceGlobal: undefined }));
  }

  /** Lets icons fly at once, whatever is being shown. */
  fly({ icon, count, target, delayMs, message, ...places }: HomeReward): void {
    const { shop, stage } = this.game;
    const { flight, findPlace, playImpact } = TARGETS[target];
    const place = shop.counters ?? stage.home;
    const targetGlobal = places.targetGlobal ?? (place && findPlace(place));
    const sourceGlobal = places.sourceGlobal ?? stage.home?.getLevelDisplayGlobalCenter();
    if (message) stage.say(message, 'success');
    if (!sourceGlobal || !targetGlobal) return;
    const onArrive = places.targetGlobal || !place ? undefined : () => playImpact(place);
    this.flyouts.spawnTextureFlyoutsFromGlobal({
      ...flight,
      texture: getPicture(icon),
      count,
      delayMs,
      sourceGlobal,
      targetGlobal,
      onArrive,
    });
  }

  /** For a new screen: what the old one had still to show has gone with it. */
  clear(): void {
    this.flyouts.clear();
    this.waiting.length = 0;
    this.active = null;
    this.game.stage.blocksTaps = false;
  }

  update(deltaMs: number): void {
    this.flyouts.update(deltaMs);
    if (!this.active?.isOver(deltaMs / 1000)) return;
    this.active = null;
    this.game.stage.blocksTaps = false;
    this.game.home.syncBalance();
    this.startNext();
  }

  private startNext(): void {
    const { home } = this.game.stage;
    const action = this.waiting.shift();
    if (home && action) this.begin(action, () => action.start(home));
  }

  /** What cannot be shown is still the player's, and the next frame goes on from here. */
  private begin(action: HomeRewardAction, start: () => void): void {
    this.active = action;
    this.game.stage.blocksTaps = !action.takesTaps;
    try {
      start();
    } catch (error) {
      createLogger('HomeRewardFlow').warn('A reward could not be shown.', error);
      this.active = { start: () => {}, isOver: () => true };
    }
  }
}
