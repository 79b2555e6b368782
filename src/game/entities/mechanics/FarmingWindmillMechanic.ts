import { Container } from 'pixi.js';
import { FIELD_WORD_COLORS } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import { randomBetween } from '../../core/Numbers.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { audioManager } from '../../engine/sound/AudioManager.ts';
import { ITEM_DEFINITIONS } from '../../levels/CropCatalog.ts';
import { WINDMILL_DEFAULT_POSITION, WINDMILL_LEVEL_LAYOUT } from '../../levels/WindmillLayout.ts';
import { MotionClock } from '../../ui/motion/MotionClock.ts';
import { itemIconTexture } from '../../world/textures/ItemIcons.ts';
import type { BackpackLiveState } from '../backpack/Backpack.ts';
import type { BackpackItem } from '../backpack/BackpackItem.ts';
import { CROP_CATEGORY, getItemType } from '../backpack/BackpackItem.ts';
import { getCarryStackBlockTexture, WHEAT_STACK_KEYS } from '../crops/CarryStackBlocks.ts';
import type { PlayerWorker } from '../worker/PlayerWorker.ts';
import { DropZone } from './DropZone.ts';
import { FlourPile } from './FlourPile.ts';
import { StarBursts } from './StarBursts.ts';
import { bounceAt, createThrownView, randomSpin, spotOnLoad, throwTo } from './ThrownThing.ts';
import { WindmillFigure } from './WindmillFigure.ts';
import type { WindmillPace, WindmillProduction } from './WindmillProduction.ts';
import { stepWindmillProduction } from './WindmillProduction.ts';
import { WindmillWheatProgressBadge } from './WindmillWheatProgressBadge.ts';

const { wheatDropZone, flourZone, windmill, unload, windmillProcessing, flourCollect } = WINDMILL_LEVEL_LAYOUT;
const PACE: WindmillPace = {
  wheatPerFlour: windmillProcessing.wheatPerFlour,
  processIntervalSeconds: windmillProcessing.processIntervalMs / 1000,
};
const NO_ROOM_SECONDS = 0.9;
const WHEAT_SIZE = { width: 38, height: 28 };
const WHEAT_BOUNCE_SECONDS = 0.18;
/** Position over the trough, relative to the windmill; over the pad, the worker would cover the badge. */
const BADGE_PLACE = { x: -56, y: -20 };
const WHEAT_COLOR = ITEM_DEFINITIONS.Wheat.color;
const FLOUR_COLOR = ITEM_DEFINITIONS.Flour.color;

export interface FarmingWindmillOptions {
  placement: Readonly<Point>;
  player: PlayerWorker;
  /** Called every frame while the worker stands on the wheat pad, so it should return the backpack's live state. */
  getBackpackState: () => Readonly<BackpackLiveState>;
  /** Both callbacks return whether the backpack changed. */
  removeBackpackItem: (id: string) => boolean;
  addBackpackItem: (item: BackpackItem) => boolean;
  syncPlayerBackpackStack: (animateLast?: boolean) => void;
  showFloatingText: (text: string, x: number, y: number, color: number) => void;
}

/** Takes the worker's wheat on one pad, grinds it, and piles up flour for him on the other. */
export class FarmingWindmillMechanic {
  /** Lies under the worker, in world coordinates. */
  readonly view = new Container({ label: 'test-level-55-farming-windmill', eventMode: 'none' });
  private readonly clock = new MotionClock(this.view);
  private readonly wheatZone: DropZone;
  private readonly flourZone: DropZone;
  private readonly windmill: WindmillFigure;
  private readonly badge = new WindmillWheatProgressBadge(PACE.wheatPerFlour);
  private readonly flights = new Container({ label: 'test-level-55-windmill-animations', sortableChildren: true });
  private readonly bursts = new StarBursts();
  private readonly pile: FlourPile;

  private production: WindmillProduction = { wheatQueued: 0, processingElapsedSeconds: 0 };
  private readonly input: Readonly<Point>;
  private readonly output: Readonly<Point>;
  /** World position of the worker's load, updated every frame because flying items follow it. */
  private readonly playerLoad: Point = { x: 0, y: 0 };
  private unloadCooldownSeconds = 0;
  private collectCooldownSeconds = 0;
  private flourSerial = 0;

  constructor(private readonly options: FarmingWindmillOptions) {
    const { x, y } = options.placement;
    this.input = { x: x + windmill.inputOffset.x, y: y + windmill.inputOffset.y };
    this.output = { x: x + windmill.outputOffset.x, y: y + windmill.outputOffset.y };
    this.wheatZone = new DropZone({
      ...this.placeZone(wheatDropZone),
      label: 'test-level-55-wheat-drop-zone',
      pad: getPicture('test-level-55/drop-off-zone-small'),
      icon: itemIconTexture('Wheat'),
      shimmer: 5.2,
    });
    this.flourZone = new DropZone({
      ...this.placeZone(flourZone),
      label: 'test-level-55-flour-zone',
      pad: getPicture('test-level-55/drop-off-zone-big'),
      icon: itemIconTexture('Flour'),
      shimmer: 4.6,
    });
    this.windmill = new WindmillFigure(x, y);
    this.badge.position.copyFrom(BADGE_PLACE);
    this.bursts.label = 'test-level-55-windmill-particles';
    this.windmill.addChild(this.badge);
    this.pile = new FlourPile({
      layer: this.flights,
      center: this.flourZone,
      onLand: (place) => {
        this.flourZone.pulse();
        this.bursts.burst(place.x, place.y, FLOUR_COLOR);
      },
    });
    this.view.addChild(this.wheatZone, this.flourZone, this.windmill, this.flights, this.bursts);
  }

  /** Returns the windmill, which the run depth-sorts on its own. */
  getWindmillDepthView(): Container {
    return this.windmill;
  }

  update(dt: number): void {
    const { player } = this.options;
    player.writeBackpackTarget(this.playerLoad);
    this.unloadCooldownSeconds = Math.max(0, this.unloadCooldownSeconds - dt);
    this.collectCooldownSeconds = Math.max(0, this.collectCooldownSeconds - dt);
    this.clock.update(dt);
    this.wheatZone.updatePlayer(dt, player);
    this.flourZone.updatePlayer(dt, player);
    if (this.wheatZone.isPlayerInside && this.unloadCooldownSeconds === 0) this.unloadWheat();
    this.grind(dt);
    if (this.flourZone.isPlayerInside && this.collectCooldownSeconds === 0) this.collectFlour();
    this.pile.update(dt);
    this.bursts.update(dt);
    this.wheatZone.updateLight(this.unloadCooldownSeconds > 0);
    this.flourZone.updateLight(false);
  }

  destroy(): void {
    for (const node of [this.windmill, this.view]) if (!node.destroyed) node.destroy({ children: true });
  }

  /** The layout is defined for the windmill's default position. */
  private placeZone({ x, y, width, height }: Readonly<Rect>): Rect {
    const { placement } = this.options;
    const { x: defaultX, y: defaultY } = WINDMILL_DEFAULT_POSITION;
    return { x: x + placement.x - defaultX, y: y + placement.y - defaultY, width, height };
  }

  private unloadWheat(): void {
    const { getBackpackState, removeBackpackItem, syncPlayerBackpackStack } = this.options;
    const wheat = getBackpackState()
      .items.filter((item) => getItemType(item) === 'Wheat')
      .at(-1);
    if (!wheat) return;
    const { id } = wheat;
    if (!removeBackpackItem(id)) throw new Error(`Unable to remove carried wheat item "${id}" from the backpack.`);
    syncPlayerBackpackStack();
    this.unloadCooldownSeconds = unload.staggerMs / 1000;
    this.wheatZone.pulse();
    this.throwWheat();
  }

  private throwWheat(): void {
    const key = WHEAT_STACK_KEYS[Math.floor(Math.random() * WHEAT_STACK_KEYS.length)] ?? '';
    const view = createThrownView(getCarryStackBlockTexture(key), WHEAT_SIZE);
    view.position.copyFrom(spotOnLoad(this.playerLoad));
    this.flights.addChild(view);
    audioManager.play('fly', { playbackRate: randomBetween(0.95, 1.2) });
    throwTo(view, {
      to: this.input,
      seconds: randomBetween(unload.flyMsMin, unload.flyMsMax) / 1000,
      height: randomBetween(74, 102),
      spin: randomSpin(0.75, 1.3),
      startScale: 0.72,
      peakScale: 0.34,
      endScale: 0.9,
      onLand: () => {
        this.production.wheatQueued++;
        this.bursts.burst(this.input.x, this.input.y, WHEAT_COLOR);
        bounceAt(view, this.input, WHEAT_BOUNCE_SECONDS, () => view.destroy({ children: true }));
      },
    });
  }

  private grind(dt: number): void {
    const step = stepWindmillProduction(this.production, dt, PACE);
    this.production = step;
    for (let i = 0; i < step.flourProduced; i++) {
      this.pile.throwSack(this.output);
      audioManager.play('pop', { volumeMultiplier: 0.58, playbackRate: randomBetween(1.18, 1.38) });
    }
    this.windmill.update(dt, step);
    this.badge.setCount(step.wheatQueued);
  }

  private collectFlour(): void {
    const { player, addBackpackItem, syncPlayerBackpackStack, showFloatingText } = this.options;
    if (!this.pile.hasLandedSack()) return;
    this.flourSerial++;
    if (!addBackpackItem(createFlourItem(this.flourSerial))) {
      showFloatingText('No room', this.flourZone.x, this.flourZone.y - 26, FIELD_WORD_COLORS.loss);
      this.collectCooldownSeconds = NO_ROOM_SECONDS;
      return;
    }
    this.collectCooldownSeconds = flourCollect.staggerMs / 1000;
    const sack = this.pile.takeSack();
    if (sack) this.throwToPlayer(sack);
    syncPlayerBackpackStack(true);
    showFloatingText('+Flour', player.x, player.y - 56, FIELD_WORD_COLORS.gain);
    this.flourZone.pulse();
  }

  private throwToPlayer(sack: Container): void {
    audioManager.play('fly', { playbackRate: randomBetween(1.05, 1.25) });
    throwTo(sack, {
      to: spotOnLoad(this.playerLoad),
      seconds: randomBetween(flourCollect.flyMsMin, flourCollect.flyMsMax) / 1000,
      height: randomBetween(58, 86),
      spin: randomSpin(0.65, 1.3),
      startScale: 1,
      peakScale: 0.3,
      endScale: 0.62,
      onLand: () => {
        this.bursts.burst(sack.x, sack.y, FLOUR_COLOR);
        sack.destroy({ children: true });
      },
    });
  }
}

function createFlourItem(serial: number): BackpackItem {
  return {
    ...ITEM_DEFINITIONS.Flour,
    id: `test-level-55-flour-${serial}`,
    name: 'Flour',
    category: CROP_CATEGORY,
    cropType: 'Flour',
  };
}
