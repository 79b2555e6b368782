/*
 * Turns rising awakening points into things on the field. Each update reads the points afresh: it
 * aims the scanner arrow, shows a one-time warning, then releases the tiers the points have
 * reached. A release first goes through `tiers`, which extends the level's own lists, and only
 * then are the obstacles, crops, enemies and pickups handed to the systems that put them on the
 * field. The flags and `releasedTier` only move forward, so nothing here is taken back or repeated
 * if the points fall again.
 */
import type { AwakeningTier, CropPlacement } from '../../../levels/LevelDefinition.ts';
import { AWAKENING_TIERS } from '../../../levels/LevelDefinition.ts';
import type { EventFinds } from '../boosters/EventFinds.ts';
import type { RunPickups } from '../boosters/RunPickups.ts';
import type { RunField } from '../field/RunField.ts';
import type { CropSpawns } from '../harvest/CropSpawns.ts';
import type { RunBasics } from '../RunBasics.ts';
import { describeAppearedObstacles, describeBloomedCrops, describeSpawnedEnemies } from '../rules/AwakeningTexts.ts';
import { RARE_CROP_TYPE } from '../rules/RunTuning.ts';
import type { AwakeningEventTone } from './AwakeningEventFlyout.ts';
import type { TierContent } from './LevelTiers.ts';
import type { RunHazards } from './RunHazards.ts';
import { ScannerArrow } from './ScannerArrow.ts';

const STIR_POINTS = 25;
const SCANNER_POINTS = 75;
/** The first rare crop that appears at this tier or a later one shakes the screen. */
const RARE_CROP_TIER = 75;

interface AwakeningTiersNeeds
  extends Pick<RunBasics, 'options' | 'worker' | 'layers' | 'awakening' | 'tiers' | 'camera' | 'floats'> {
  field: RunField;
  crops: CropSpawns;
  pickups: RunPickups;
  finds: EventFinds;
  hazards: RunHazards;
}

/** Adds the content of each tier to the field when the awakening reaches it, and tells the player. */
export class AwakeningTiers {
  /**
   * Starts at 0 because `LevelTiers` already leaves the content of tier 0 in the level's lists, so
   * that tier must not be released again.
   */
  private releasedTier: AwakeningTier = 0;
  private hasStirred = false;
  private hasAnnouncedRareCrop = false;
  private readonly scannerArrow = new ScannerArrow();

  constructor(private readonly needs: AwakeningTiersNeeds) {
    // Index 0 puts the arrow beneath whatever `worldUi` already holds.
    needs.layers.worldUi.addChildAt(this.scannerArrow, 0);
  }

  update(): void {
    this.updateScannerArrow();
    this.updateAwakeningEvents();
    this.checkAwakeningTierCrossing();
  }

  /** Adds the carrots that the tutorial of the first level holds back. */
  revealLevel1FtueCarrots(): void {
    // `releaseCarrots` empties its held list, so a second call adds nothing.
    this.addCrops(this.needs.tiers.releaseCarrots());
  }

  private updateScannerArrow(): void {
    const { options, awakening, crops, worker } = this.needs;
    const isScanning = options.modifiers.fieldScanner && awakening.getPoints() >= SCANNER_POINTS;
    // Runs on each update, so the arrow follows the worker and moves on to another crop; null
    // hides it.
    this.scannerArrow.point(worker, isScanning ? crops.getNearestRareCrop() : null);
  }

  private updateAwakeningEvents(): void {
    const { awakening, floats } = this.needs;
    if (this.hasStirred || awakening.getPoints() < STIR_POINTS) return;
    this.hasStirred = true;
    floats.showAwakeningEventFlyout('The field stirs...', 'bad');
  }

  /** Releases every tier that has been reached, even if the points have skipped some. */
  private checkAwakeningTierCrossing(): void {
    const points = this.needs.awakening.getPoints();
    // Relies on `AWAKENING_TIERS` being in ascending order: releasing a higher tier first would
    // raise `releasedTier` past the lower ones, and they would be lost.
    for (const tier of AWAKENING_TIERS) if (tier > this.releasedTier && tier <= points) this.applyAwakeningTier(tier);
  }

  private applyAwakeningTier(tier: AwakeningTier): void {
    const { tiers, field, hazards, pickups, finds, camera } = this.needs;
    // Must be set for each release, since `tiers.release` appends the content to the level's lists
    // again whenever it is called.
    this.releasedTier = tier;
    const content = tiers.release(tier);
    if (!content) return;
    for (const obstacle of content.obstacles) field.addObstacleVisual(obstacle);
    this.addCrops(content.crops);
    for (const enemy of content.enemies) hazards.addEnemyPlacement(enemy);
    pickups.addLevelPickupPlacements(content.pickups);
    finds.addLevelPickupPlacements(content.pickups);
    this.showAwakeningTierFlyouts(tier, content);
    if (!this.shouldAnnounceRareCrops(content.crops)) return;
    // Set only when a crop qualifies, so a tier without rare crops leaves the pulse for a later
    // one.
    this.hasAnnouncedRareCrop = true;
    camera.triggerScreenPulse(0.26, 4);
  }

  private shouldAnnounceRareCrops(crops: readonly CropPlacement[]): boolean {
    if (this.hasAnnouncedRareCrop) return false;
    // A crop without a tier counts as tier 0 and cannot qualify.
    return crops.some(({ cropType, awakeningTier = 0 }) => {
      return cropType === RARE_CROP_TYPE && awakeningTier >= RARE_CROP_TIER;
    });
  }

  private addCrops(crops: readonly CropPlacement[]): void {
    for (const crop of crops) this.needs.crops.addCropPlacement(crop);
  }

  private showAwakeningTierFlyouts(tier: AwakeningTier, { obstacles, enemies, crops }: TierContent): void {
    const news: readonly [text: string | null, tone: AwakeningEventTone][] = [
      [describeAppearedObstacles(obstacles), 'bad'],
      [describeSpawnedEnemies(enemies), 'bad'],
      [describeBloomedCrops(crops), 'good'],
    ];
    const { floats } = this.needs;
    for (const [text, tone] of news) if (text) floats.showAwakeningEventFlyout(text, tone);
    // The last tier is announced even when it brings nothing worth a flyout, but not on top of
    // other news.
    if (tier === 100 && news.every(([text]) => !text)) floats.showAwakeningEventFlyout('Awakening peaks!', 'bad');
  }
}
