/*
 * Owns the enemies of a run and steps them one by one. An enemy enters through `addEnemyPlacement`
 * or, when already built, through `addHazard`; both put it in `list`. Each update picks one way of
 * moving for each enemy, resolves its collisions, and then measures the distance to the worker to
 * decide on sounds and contact. Garden bed spiders are steered by `SpiderPursuit`, while damage,
 * cooldowns and protection are left to `RunHealth`. The order within a step matters, because a
 * touch can end the run.
 */
import { FIELD_WORD_COLORS, GAME_COLORS, PLAYER_RADIUS } from '../../../core/GameConstants.ts';
import type { Point } from '../../../core/Geometry.ts';
import { distanceBetween } from '../../../core/Geometry.ts';
import { clamp } from '../../../core/Numbers.ts';
import { hapticsService } from '../../../engine/page/HapticsService.ts';
import { audioManager } from '../../../engine/sound/AudioManager.ts';
import { Hazard } from '../../../entities/hazards/Hazard.ts';
import type { EnemyKind, EnemyPlacement } from '../../../levels/LevelDefinition.ts';
import { moveToFreePosition } from '../../../levels/MovementBlockers.ts';
import type { BoosterUse } from '../boosters/BoosterUse.ts';
import type { Scarecrow } from '../boosters/Scarecrow.ts';
import type { RunBasics } from '../RunBasics.ts';
import { ENEMY_BANNER_TEXTS } from '../rules/AwakeningTexts.ts';
import { scarecrowTargetFor } from '../rules/BoosterEffects.ts';
import { EnemyCalls } from './EnemyCalls.ts';
import type { RunHealth } from './RunHealth.ts';
import type { SpiderPursuit } from './SpiderPursuit.ts';

/** Maximum distance that enemies push the worker in levels where they are harmless. */
const HARMLESS_KNOCKBACK = 16;
const BANNER_SECONDS = 2.25;
const GUARDIAN_BANNER_SECONDS = 2.8;
/** Enemy of a tutorial in the second level, which introduces it in its own words. */
const INTRODUCED_ENEMY_ID = 'l2-tutorial-chomp';

interface RunHazardsNeeds extends RunBasics {
  scarecrow: Scarecrow;
  boosts: BoosterUse;
  health: RunHealth;
  spiders: SpiderPursuit;
}

/** Updates the enemies on the field: whom each of them chases, and what its touch does to the worker. */
export class RunHazards {
  /** All enemies; none is removed during a run. */
  readonly list: Hazard[] = [];
  /** True in the first tutorials, in which enemies only push the worker. */
  private readonly areHarmless: boolean;
  private readonly isScarecrowLesson: boolean;
  /**
   * One object, overwritten each time the worker hides and handed to the enemies as it is.
   */
  private readonly hidingPlace: Point = { x: 0, y: 0 };
  private wasHidden = false;
  private readonly calls = new EnemyCalls();
  private readonly enemyBannersShown = new Set<EnemyKind>();

  constructor(private readonly needs: RunHazardsNeeds) {
    const { options, facts, tiers } = needs;
    const { pendingTutorials = [] } = options;
    this.areHarmless = facts.tutorialMode || pendingTutorials.includes('level-2-run');
    this.isScarecrowLesson = pendingTutorials.includes('level-6-scarecrow');
    // These go through the same path as later arrivals, so enemies present at the start also
    // trigger their banners.
    for (const enemy of tiers.startEnemies) this.addEnemyPlacement(enemy);
  }

  addEnemyPlacement({ id, kind, x, y }: Readonly<EnemyPlacement>): void {
    const { spiders, facts, options } = this.needs;
    const hazard = new Hazard(x, y, Math.random() * 2 * Math.PI, kind);
    const isChaser = spiders.isOn && kind === 'spiderling';
    // A hidden spider skips its spawn animation here, because `SpiderPursuit.wake` plays it when
    // the chase begins.
    const isHidden = isChaser && facts.gardenBedMode.hideInitialSpidersUntilSpawnDelay;
    this.addHazard(hazard, { playSpawnAnimation: !isHidden });
    if (isChaser) spiders.addScriptedSpiderChaser(hazard, !isHidden);
    const isIntroduced = id === INTRODUCED_ENEMY_ID && options.pendingTutorials?.includes('level-2-run');
    if (!isIntroduced) this.showEnemyBanner(kind);
  }

  /** Announces the first enemy of each kind. */
  private showEnemyBanner(kind: EnemyKind): void {
    if (this.enemyBannersShown.has(kind)) return;
    this.enemyBannersShown.add(kind);
    const seconds = kind === 'guardian' ? GUARDIAN_BANNER_SECONDS : BANNER_SECONDS;
    this.needs.banner.setTutorialBanner(ENEMY_BANNER_TEXTS[kind], seconds);
  }

  addHazard(hazard: Hazard, { playSpawnAnimation = true } = {}): void {
    const { facts, culling, movement } = this.needs;
    // An enemy between trees or water without enough room would tremble forever.
    if (!hazard.isRooted) moveToFreePosition(hazard.position, hazard.radius, movement.blockers);
    hazard.setWorldBounds(facts.worldWidth, facts.worldHeight);
    this.list.push(hazard);
    culling.registerDepthItem({
      view: hazard,
      // Depth is read through a callback because the enemy moves, whereas the cull bounds are
      // fetched once.
      getDepthY: () => hazard.getDepthY(),
      cullBounds: hazard.getCullBounds(),
    });
    if (playSpawnAnimation) hazard.playSpawnAnimation();
  }

  /** Stops as soon as a touch ends the run. */
  update(dt: number): void {
    const { movement, spiders, worker, awakening, scarecrow, facts, state } = this.needs;
    const isFrozen = state.boosterSeconds.freeze > 0;
    // Taken once before the loop, because the call also updates `wasHidden`; a second call in the
    // same step would no longer see the worker enter the grass.
    const hidingPlace = this.getGrassLostSightPosition();
    this.calls.update(dt);
    for (const hazard of this.list) {
      const chaser = spiders.getScriptedSpiderChaser(hazard);
      // A spider that is still hiding neither moves nor touches the worker.
      if (chaser && !spiders.wake(chaser)) continue;
      const blockers = movement.getHazardWorldBlockers(hazard);
      hazard.setNavigationBlockers(blockers);
      // A scarecrow nearby attracts enemies even while the worker hides. Spiders that follow his trail ignore it.
      const lure = scarecrowTargetFor(hazard, scarecrow.getScarecrowPosition());
      // The order of these cases sets the priority: hiding stops even trail spiders, unless a lure
      // applies. With a lure, a trail spider still follows the trail and other enemies get the
      // lure passed to `update`.
      if (hidingPlace && !lure) hazard.updateLostSight(dt, hidingPlace, isFrozen);
      else if (chaser) spiders.updateScriptedSpiderChaser(chaser, dt, isFrozen);
      else {
        const forceNotice = this.shouldForceLevel6TutorialPursuit(hazard);
        hazard.update(dt, worker, awakening.getPoints(), lure, isFrozen, forceNotice);
      }
      movement.resolveHazardWorldCollision(hazard, blockers);
      // Measured after the collision is resolved, so that contact is judged from where the enemy
      // really ends up.
      const distance = distanceBetween(hazard, worker);
      this.calls.call(hazard.newMark, distance);
      // For trail spiders `biteRadius` is the whole distance between the centres; the worker's
      // radius is not added.
      const reach = chaser ? facts.gardenBedMode.biteRadius : hazard.radius + PLAYER_RADIUS;
      if (distance >= reach) continue;
      // A frozen enemy does no harm but still acts as an obstacle. The push is 45% of its radius,
      // kept between 8 and 22: a radius of 10 gives 8 instead of 4.5, 40 gives 18, and 60 gives 22
      // instead of 27.
      if (isFrozen) movement.pushAwayFrom(hazard, clamp(hazard.radius * 0.45, 8, 22));
      else this.touchPlayer(hazard, chaser !== null);
      if (state.end) return;
    }
  }

  private touchPlayer(hazard: Hazard, isChaser: boolean): void {
    const { level, state, worker, events, awakening, movement, floats, health } = this.needs;
    // The worker is checked first, so an enemy's contact hit is not used up while a cooldown or
    // the Play On protection shields him.
    if (!health.canBeHit || !hazard.consumeContactHit()) return;
    const profile = hazard.getContactProfile();
    audioManager.play('grunt');
    hapticsService.enemyHit(profile.haptic);
    // Comes before the harmless case, so a guardian ends the run even in levels where other
    // enemies only push. It bypasses health, cooldown and the hit event.
    if (hazard.kind === 'guardian') {
      state.finishRun('guardian');
      return;
    }
    // Started before the harmless case as well; otherwise the sound, the event and the text would
    // not be held back by it there.
    health.startHitCooldown(profile.contactCooldownSeconds);
    events.emit('run:player-hit', { levelId: level.id });
    if (this.areHarmless) {
      // Weaker knockbacks stay as they are: 10 remains 10, while 30 becomes 16.
      movement.pushAwayFrom(hazard, Math.min(HARMLESS_KNOCKBACK, profile.knockback));
      floats.showFloatingText('Careful!', worker.x, worker.y - 32, FIELD_WORD_COLORS.loss);
      return;
    }
    awakening.add(profile.awakeningBump);
    const { biteDamage } = this.needs.facts.gardenBedMode;
    // A trail spider deals at least `biteDamage`: with a profile damage of 1 and a bite of 2, it
    // takes 2. The profile is copied rather than changed.
    health.applyEnemyHit(isChaser ? { ...profile, damage: Math.max(profile.damage, biteDamage) } : profile);
    // `applyEnemyHit` may have finished the run, and then there is no push or text.
    if (state.end) return;
    movement.pushAwayFrom(hazard, profile.knockback);
    const text = isChaser ? 'Bite!' : profile.floatingText;
    floats.showFloatingText(text, worker.x, worker.y - 30, FIELD_WORD_COLORS.loss);
    if (isChaser) floats.showPopEffect(worker.x, worker.y - 10, GAME_COLORS.warning);
  }

  /** During the scarecrow tutorial, enemies chase the worker from any distance until the player may use the booster. */
  private shouldForceLevel6TutorialPursuit(hazard: Hazard): boolean {
    // Once the booster is enabled or a scarecrow stands, enemies go back to noticing the worker by
    // their own rules. Rooted enemies are never forced.
    const { boosts, scarecrow } = this.needs;
    return (
      this.isScarecrowLesson &&
      !boosts.tutorialBoosterUseEnabled.has('scarecrow') &&
      !scarecrow.getScarecrowPosition() &&
      !hazard.isRooted
    );
  }

  /** Returns null while the enemies can see the worker. */
  private getGrassLostSightPosition(): Readonly<Point> | null {
    const { state, worker } = this.needs;
    // Records the place only at the moment he enters the grass. Updating it while he stays hidden
    // would let the enemies follow him through it.
    if (state.playerHiddenByGrass && !this.wasHidden) {
      this.hidingPlace.x = worker.x;
      this.hidingPlace.y = worker.y;
    }
    // Must follow the check above, which compares with the state of the previous update.
    this.wasHidden = state.playerHiddenByGrass;
    return this.wasHidden ? this.hidingPlace : null;
  }
}
