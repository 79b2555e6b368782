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

/** Shows on the home screen what the player was given, one reward after the other. The save holds it all already. */
export class HomeRewardFlow {
  private readonly flyouts = new RewardFlyoutLayer('home-reward-flyouts');
  private readonly waiting: HomeReward[] = [];

  constructor(private readonly game: GameContext) {
    game.stage.ui.addChild(this.flyouts.root);
  }

  /** Until everything has landed the counters stand still and taps do nothing. */
  get isShowing(): boolean {
    return this.game.stage.blocksTaps;
  }

  show(reward: HomeReward): void {
    this.waiting.push(reward);
    if (!this.isShowing) this.showNext();
  }

  update(deltaMs: number): void {
    this.flyouts.update(deltaMs);
    if (!this.isShowing || this.flyouts.hasActiveFlyouts()) return;
    this.game.stage.blocksTaps = false;
    this.game.home.syncBalance();
    this.showNext();
  }

  private showNext(): void {
    const { stage } = this.game;
    const reward = this.waiting.shift();
    if (!stage.home || !reward) return;
    stage.blocksTaps = true;
    this.fly(reward, stage.home);
  }

  /** A reward that cannot be shown is still the player's, and the next frame goes on from here. */
  private fly({ icon, count, target, sourceGlobal, message }: HomeReward, home: MainMenuScreen): void {
    const { stage } = this.game;
    const { flight, findPlace, playImpact } = TARGETS[target];
    try {
      if (message) stage.say(message, 'success');
      this.flyouts.spawnTextureFlyoutsFromGlobal({
        ...flight,
        texture: getPicture(icon),
        count,
        sourceGlobal: sourceGlobal ?? home.getLevelDisplayGlobalCenter(),
        targetGlobal: findPlace(home),
        onArrive: () => playImpact(home),
      });
    } catch (error) {
      createLogger('HomeRewardFlow').warn('A reward could not be shown.', error);
    }
  }
}
