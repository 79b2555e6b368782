import type {
  AwakeningTier,
  CropPlacement,
  EnemyPlacement,
  ObstaclePlacement,
  PickupPlacement,
} from '../../../levels/LevelDefinition.ts';
import { AWAKENING_TIERS } from '../../../levels/LevelDefinition.ts';
import { boundaryTreesClearOfGate } from '../../../levels/Strokes.ts';
import type { RunContext } from '../RunContext.ts';
import { describeAppearedObstacles, describeBloomedCrops, describeSpawnedEnemies } from '../rules/AwakeningTexts.ts';
import { RARE_CROP_TYPE } from '../rules/RunTuning.ts';
import type { AwakeningEventTone } from './AwakeningEventFlyout.ts';
import { ScannerArrow } from './ScannerArrow.ts';

/** What joins the run at one step of the awakening. */
interface TierContent {
  readonly obstacles: readonly ObstaclePlacement[];
  readonly crops: readonly CropPlacement[];
  readonly enemies: readonly EnemyPlacement[];
  readonly pickups: readonly PickupPlacement[];
}

const STIR_POINTS = 25;
const SCANNER_POINTS = 75;
/** A rare crop of this tier or a later one shakes the screen, once a run. */
const RARE_CROP_TIER = 75;
/** The first level's guide wants the one potato alone on the field at first. */
const HELD_CROP_TYPE = 'Carrot';

/**
 * Holds back what a field brings only once it awakens. The level's own lists hold what is on the field now. They grow
 * in place with each tier, so that all who keep one see what comes.
 */
export class AwakeningTiers {
  /** Of every tier, as are the crops. */
  readonly allObstacles: readonly ObstaclePlacement[];
  readonly allCrops: readonly CropPlacement[];
  /** Enemies that are still to come. */
  pendingEnemyCount: number;
  private readonly contents: ReadonlyMap<AwakeningTier, TierContent>;
  private releasedTier: AwakeningTier = 0;
  private heldCarrots: CropPlacement[] = [];
  private hasStirred = false;
  private hasAnnouncedRareCrop = false;
  private readonly scannerArrow = new ScannerArrow();

  constructor(private readonly run: RunContext) {
    const { level } = run;
    const { cropPlacements, enemies = [], pickupPlacements = [] } = level;
    this.allObstacles = [...level.obstacles, ...boundaryTreesClearOfGate(level)];
    this.allCrops = [...cropPlacements];
    this.contents = new Map(
      AWAKENING_TIERS.map((tier) => {
        const isOfTier = ({ awakeningTier = 0 }: { awakeningTier?: AwakeningTier }) => awakeningTier === tier;
        const content = {
          obstacles: this.allObstacles.filter(isOfTier),
          crops: cropPlacements.filter(isOfTier),
          enemies: enemies.filter(isOfTier),
          pickups: pickupPlacements.filter(isOfTier),
        };
        return [tier, content];
      }),
    );
    this.pendingEnemyCount = enemies.length - this.tierEnemies(0).length;

    level.pickupPlacements = pickupPlacements;
    const start = this.contents.get(0);
    refill(level.obstacles, start?.obstacles);
    refill(cropPlacements, start?.crops);
    refill(pickupPlacements, start?.pickups);
    if (run.facts.hasFirstLevelGuide) this.holdCarrots();
    run.layers.worldUi.addChildAt(this.scannerArrow, 0);
  }

  tierEnemies(tier: AwakeningTier): readonly EnemyPlacement[] {
    return this.contents.get(tier)?.enemies ?? [];
  }

  updateAwakeningEvents(): void {
    if (this.hasStirred || this.run.awakening.getPoints() < STIR_POINTS) return;
    this.hasStirred = true;
    this.run.floats.showAwakeningEventFlyout('The field stirs...', 'bad');
  }

  /** A leap over several tiers brings them all, one after the other. */
  checkAwakeningTierCrossing(): void {
    const points = this.run.awakening.getPoints();
    for (const tier of AWAKENING_TIERS) if (tier > this.releasedTier && tier <= points) this.release(tier);
  }

  updateScannerArrow(): void {
    const { options, awakening, crops, player } = this.run;
    const isScanning = options.modifiers.fieldScanner && awakening.getPoints() >= SCANNER_POINTS;
    this.scannerArrow.point(player, isScanning ? crops.getNearestRareCrop() : null);
  }

  /** The carrots that the first level's guide keeps back come up. */
  revealCarrots(): void {
    const carrots = this.heldCarrots;
    this.heldCarrots = [];
    this.addCrops(carrots);
  }

  private holdCarrots(): void {
    const { cropPlacements } = this.run.level;
    this.heldCarrots = cropPlacements.filter(({ cropType }) => cropType === HELD_CROP_TYPE);
    refill(
      cropPlacements,
      cropPlacements.filter(({ cropType }) => cropType !== HELD_CROP_TYPE),
    );
  }

  private release(tier: AwakeningTier): void {
    this.releasedTier = tier;
    const content = this.contents.get(tier);
    if (!content) return;
    const { level, field, hazards, pickups } = this.run;
    for (const obstacle of content.obstacles) {
      level.obstacles.push(obstacle);
      field.addObstacleVisual(obstacle);
    }
    this.addCrops(content.crops);
    this.pendingEnemyCount -= content.enemies.length;
    for (const enemy of content.enemies) hazards.addEnemyPlacement(enemy);
    level.pickupPlacements?.push(...content.pickups);
    pickups.addLevelPickupPlacements(content.pickups);
    this.announce(tier, content);
  }

  private addCrops(crops: readonly CropPlacement[]): void {
    for (const crop of crops) {
      this.run.level.cropPlacements.push(crop);
      this.run.crops.addCropPlacement(crop, true);
    }
  }

  private announce(tier: AwakeningTier, { obstacles, enemies, crops }: TierContent): void {
    const news: readonly [text: string | null, tone: AwakeningEventTone][] = [
      [describeAppearedObstacles(obstacles), 'bad'],
      [describeSpawnedEnemies(enemies), 'bad'],
      [describeBloomedCrops(crops), 'good'],
    ];
    const { floats, camera } = this.run;
    for (const [text, tone] of news) if (text) floats.showAwakeningEventFlyout(text, tone);
    if (tier === 100 && news.every(([text]) => !text)) floats.showAwakeningEventFlyout('Awakening peaks!', 'bad');

    const isRareTier = tier >= RARE_CROP_TIER && crops.some(({ cropType }) => cropType === RARE_CROP_TYPE);
    if (!isRareTier || this.hasAnnouncedRareCrop) return;
    this.hasAnnouncedRareCrop = true;
    camera.triggerScreenPulse(0.26, 4);
  }
}

function refill<T>(list: T[], items: readonly T[] = []): void {
  list.splice(0, list.length, ...items);
}
