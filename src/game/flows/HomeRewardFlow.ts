import type { PointData } from 'pixi.js';
import { createLogger } from '../core/Logger.ts';
import type { PictureName } from '../engine/PictureNames.ts';
import { getPicture } from '../engine/Pictures.ts';
import type { MainMenuScreen } from '../screens/MainMenuScreen.ts';
import type { TextureFlyoutRequest } from '../ui/feedback/RewardFlyoutLayer.ts';
import { RewardFlyoutLayer } from '../ui/feedback/RewardFlyoutLayer.ts';
import type { GameContext } from './GameContext.ts';

export interface HomeReward {
  icon: PictureName;
  /** Icons, whatever they are worth. */
  count: number;
  target: keyof typeof TARGETS;
  /** Where it was won; else it comes out of the level's title. */
  sourceGlobal?: PointData;
  /** Lets the player see it before it sets out. */
  delayMs?: number;
  message?: string;
}

interface RewardTarget {
  flight: Partial<TextureFlyoutRequest>;
  findPlace: (home: MainMenuScreen) => PointData;
  playImpact: (home: MainMenuScreen) => void;
}

const TARGETS = {
  currency: {
    flight: { iconSize: 46, speedPxPerSecond: 980, staggerMs: 24 },
    findPlace: (home) => home.getCurrencyIconGlobalCenter(),
    playImpact: (home) => home.playCurrencyRewardImpact(),
  },
  energy: {
    flight: { iconSize: 42, speedPxPerSecond: 980, staggerMs: 55, travelMode: 'direct', glowColor: 0x85d9ff },
    findPlace: (home) => home.getEnergyCounterGlobalCenter(),
    playImpact: (home) => home.playEnergyRewardImpact(),
  },
  start: {
    flight: { iconSize: 54, speedPxPerSecond: 820, staggerMs: 44 },
    findPlace: (home) => home.getStartButtonGlobalCenter(),
    playImpact: (home) => home.playStartButtonRewardImpact(),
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
    this.enqueue({
      start: (home) => {
        for (const reward of rewards) this.fly(reward, home);
      },
      isOver: () => !this.isFlying,
    });
  }

  /** Lets icons fly at once, whatever is being shown. */
  fly({ icon, count, target, sourceGlobal, delayMs, message }: HomeReward, home: MainMenuScreen): void {
    const { flight, findPlace, playImpact } = TARGETS[target];
    if (message) this.game.stage.say(message, 'success');
    this.flyouts.spawnTextureFlyoutsFromGlobal({
      ...flight,
      texture: getPicture(icon),
      count,
      delayMs,
      sourceGlobal: sourceGlobal ?? home.getLevelDisplayGlobalCenter(),
      targetGlobal: findPlace(home),
      onArrive: () => playImpact(home),
    });
  }

  /** For a new home screen: what the old one had still to show has gone with it. */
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

  /** What cannot be shown is still the player's, and the next frame goes on from here. */
  private startNext(): void {
    const { stage } = this.game;
    const action = this.waiting.shift();
    if (!stage.home || !action) return;
    this.active = action;
    stage.blocksTaps = !action.takesTaps;
    try {
      action.start(stage.home);
    } catch (error) {
      createLogger('HomeRewardFlow').warn('A reward could not be shown.', error);
      this.active = { start: () => {}, isOver: () => true };
    }
  }
}
