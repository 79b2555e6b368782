import type { PointData } from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../core/GameConstants.ts';
import { createLogger } from '../core/Logger.ts';
import type { PictureName } from '../engine/pictures/PictureNames.ts';
import { getPicture } from '../engine/pictures/Pictures.ts';
import type { MainMenuScreen } from '../screens/MainMenuScreen.ts';
import type { TextureFlyoutRequest } from '../ui/feedback/RewardFlyoutLayer.ts';
import { RewardFlyoutLayer } from '../ui/feedback/RewardFlyoutLayer.ts';
import type { BalanceDisplay } from '../ui/home/HomePage.ts';
import type { GameContext } from './GameContext.ts';

export interface HomeReward {
  icon: PictureName;
  /** Number of icons, whatever the reward is worth. */
  count: number;
  /** Replaces the usual size for the target. */
  iconSize?: number;
  target: keyof typeof TARGETS;
  /** Where the icons start; by default at the title of the level. */
  sourceGlobal?: PointData;
  /** Replaces the usual position of the target, for example with the booster's slot in a dialog. */
  targetGlobal?: PointData;
  /** Delay before the icons start, so that the player sees the reward first. */
  delayMs?: number;
  message?: string;
  /** Whether the target shows no reaction when the icons land. */
  landsQuietly?: boolean;
}

/** Where rewards fly to: the home screen, or the shop that covers it or a run. */
type RewardPlace = BalanceDisplay &
  Partial<Pick<MainMenuScreen, 'getStartButtonGlobalCenter' | 'playStartButtonRewardImpact'>>;

interface RewardTarget {
  flight: Partial<TextureFlyoutRequest>;
  findPlace: (place: RewardPlace) => PointData;
  playImpact: (place: RewardPlace) => void;
}

/** Target below the screen, for boosters that are bought in the shop while it covers their usual place. */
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

/** One entry of the reward queue: something that the home screen shows or asks before the player goes on. */
export interface HomeRewardAction {
  /** Whether the player can tap meanwhile, for example on a dialog. Otherwise all taps are blocked. */
  readonly takesTaps?: boolean;
  start(home: MainMenuScreen): void;
  /** Called every frame after the start, with the seconds since the last frame. */
  isOver(dt: number): boolean;
}

/** Shows rewards on the home screen, one after the other. They are saved before they fly, so none can be lost. */
export class HomeRewardFlow {
  private readonly flyouts = new RewardFlyoutLayer('home-coin-reward-flyouts');
  private readonly waiting: HomeRewardAction[] = [];
  /** Rewards that were given while there was nothing to fly to. The next home screen shows them. */
  private readonly unseen: HomeReward[] = [];
  private active: HomeRewardAction | null = null;
  /** Whether rewards fly that the queue does not wait for. */
  private isGiving = false;

  constructor(private readonly game: Pick<GameContext, 'home' | 'shop' | 'stage'>) {
    game.stage.ui.addChild(this.flyouts.root);
  }

  /**
   * True while rewards fly, an entry of the queue is active, or one waits that blocks taps. Meanwhile, the counters keep
   * their old values.
   */
  get isShowing(): boolean {
    return this.isGiving || this.active !== null || this.waiting.some(({ takesTaps }) => !takesTaps);
  }

  /** True until the last icon has landed and its sparks are gone. */
  get isFlying(): boolean {
    return this.flyouts.hasActiveFlyouts();
  }

  enqueueHomeRewardActions(...actions: HomeRewardAction[]): void {
    this.waiting.push(...actions);
    if (!this.active) this.advanceHomeRewardActions();
  }

  pause(seconds: number): void {
    let secondsLeft = seconds;
    this.enqueueHomeRewardActions({
      start: () => {},
      isOver: (dt) => {
        secondsLeft -= dt;
        return secondsLeft <= 0;
      },
    });
  }

  /** Shows all these rewards at the same time. On the home screen, they queue, and the player can only watch. */
  show(...rewards: HomeReward[]): void {
    if (!this.game.stage.home) {
      this.showAtOnce(...rewards);
      return;
    }
    const start = () => {
      for (const reward of rewards) this.fly(reward);
    };
    this.enqueueHomeRewardActions({ start, isOver: () => !this.isFlying });
  }

  /** Shows rewards that the player has bought or claimed. They can go on meanwhile, and buy or claim more. */
  showAtOnce(...rewards: HomeReward[]): void {
    const { stage, shop } = this.game;
    if (!stage.home && !shop.counters && !rewards[0]?.targetGlobal) {
      this.unseen.push(...rewards);
      return;
    }
    this.isGiving = true;
    this.tryTo(() => {
      for (const reward of rewards) this.fly(reward);
    });
  }

  takeUnseen(): HomeReward[] {
    return this.unseen.splice(0).map((reward) => ({ ...reward, sourceGlobal: undefined }));
  }

  /** Lets icons fly at once, without waiting in the queue. */
  fly({ icon, count, iconSize, target, delayMs, message, landsQuietly, ...places }: HomeReward): void {
    const { shop, stage } = this.game;
    const { flight, findPlace, playImpact } = TARGETS[target];
    const place = shop.counters ?? stage.home;
    const targetGlobal = places.targetGlobal ?? (place && findPlace(place));
    const sourceGlobal = places.sourceGlobal ?? stage.home?.getLevelDisplayGlobalCenter();
    if (message) stage.say(message, 'success');
    if (!sourceGlobal || !targetGlobal) return;
    const onArrive = places.targetGlobal || landsQuietly || !place ? undefined : () => playImpact(place);
    this.flyouts.spawnTextureFlyoutsFromGlobal({
      ...flight,
      ...(iconSize ? { iconSize } : {}),
      texture: getPicture(icon),
      count,
      delayMs,
      sourceGlobal,
      targetGlobal,
      onArrive,
    });
  }

  /** Called for a new screen. Drops everything that the old one has not shown yet. */
  clear(): void {
    this.flyouts.clear();
    this.waiting.length = 0;
    this.active = null;
    this.isGiving = false;
    this.game.stage.blocksTaps = false;
  }

  update(deltaMs: number): void {
    this.flyouts.update(deltaMs);
    if (this.isGiving && !this.isFlying) {
      this.isGiving = false;
      this.game.home.syncBalance();
    }
    if (!this.active?.isOver(deltaMs / 1000)) return;
    this.active = null;
    this.game.stage.blocksTaps = false;
    this.game.home.syncBalance();
    this.advanceHomeRewardActions();
  }

  private advanceHomeRewardActions(): void {
    const { home } = this.game.stage;
    const action = this.waiting.shift();
    if (home && action) this.begin(action, home);
  }

  /** If the start fails, the queue goes on with the next frame. */
  private begin(action: HomeRewardAction, home: MainMenuScreen): void {
    this.active = action;
    this.game.stage.blocksTaps = !action.takesTaps;
    if (!this.tryTo(() => action.start(home))) this.active = { start: () => {}, isOver: () => true };
  }

  /** Returns false if something could not be shown. The player keeps the reward. */
  private tryTo(show: () => void): boolean {
    try {
      show();
      return true;
    } catch (error) {
      createLogger('HomeRewardFlow').warn('A reward could not be shown.', error);
      return false;
    }
  }
}
