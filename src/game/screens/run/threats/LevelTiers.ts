import type {
  AwakeningTier,
  CropPlacement,
  EnemyPlacement,
  LevelDefinition,
  ObstaclePlacement,
  PickupPlacement,
} from '../../../levels/LevelDefinition.ts';
import { AWAKENING_TIERS } from '../../../levels/LevelDefinition.ts';
import { boundaryTreesClearOfGate } from '../../../levels/Strokes.ts';
import type { RunContext } from '../RunContext.ts';

/** Content that joins the field at one tier of the awakening. */
export interface TierContent {
  readonly obstacles: readonly ObstaclePlacement[];
  readonly crops: readonly CropPlacement[];
  readonly enemies: readonly EnemyPlacement[];
  readonly pickups: readonly PickupPlacement[];
}

/**
 * Holds back what appears only when the field awakens. The level's own lists contain what is on the field now. They
 * grow in place, so that every system that refers to them sees new content.
 */
export class LevelTiers {
  /** Obstacles and crops of all tiers. */
  readonly allObstacles: readonly ObstaclePlacement[];
  readonly allCrops: readonly CropPlacement[];
  pendingEnemyCount: number;
  private readonly level: LevelDefinition;
  private readonly contents: ReadonlyMap<AwakeningTier, TierContent>;
  private heldCarrots: readonly CropPlacement[] = [];

  constructor({ level, facts }: Pick<RunContext, 'level' | 'facts'>) {
    const { cropPlacements, enemies = [], pickupPlacements = [] } = level;
    this.level = level;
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
    this.pendingEnemyCount = enemies.length - this.startEnemies.length;
    level.pickupPlacements = pickupPlacements;
    const start = this.contents.get(0);
    refill(level.obstacles, start?.obstacles);
    refill(cropPlacements, start?.crops);
    refill(pickupPlacements, start?.pickups);
    if (facts.useLevel1Ftue) this.holdLevel1FtueCarrotsUntilPotato();
    // The guided path brings its own crops.
    if (facts.legacyFtueActive) refill(cropPlacements);
  }

  get startEnemies(): readonly EnemyPlacement[] {
    return this.contents.get(0)?.enemies ?? [];
  }

  /** Adds the tier's content to the lists of the level and returns it. */
  release(tier: AwakeningTier): TierContent | null {
    const content = this.contents.get(tier) ?? null;
    if (!content) return null;
    this.pendingEnemyCount -= content.enemies.length;
    this.level.obstacles.push(...content.obstacles);
    this.level.cropPlacements.push(...content.crops);
    this.level.pickupPlacements?.push(...content.pickups);
    return content;
  }

  releaseCarrots(): readonly CropPlacement[] {
    const carrots = this.heldCarrots;
    this.heldCarrots = [];
    this.level.cropPlacements.push(...carrots);
    return carrots;
  }

  /** The tutorial of the first level begins with only one potato on the field. */
  private holdLevel1FtueCarrotsUntilPotato(): void {
    const { cropPlacements } = this.level;
    const isHeld = ({ cropType }: Readonly<CropPlacement>): boolean => cropType === 'Carrot';
    this.heldCarrots = cropPlacements.filter(isHeld);
    refill(
      cropPlacements,
      cropPlacements.filter((crop) => !isHeld(crop)),
    );
  }
}

function refill<T>(list: T[], items: readonly T[] = []): void {
  list.splice(0, list.length, ...items);
}
