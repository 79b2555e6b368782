/*
 * Declares the bundle of dependencies that later systems take by name. RunEnding and RunExtraction
 * extend it with the further systems they need, whereas RunCamera and RunClock, being members
 * themselves, ask only for picked parts of the context. All imports are type-only, so the bundle
 * adds no import cycle at run time.
 */
import type { AwakeningMeter } from '../../entities/mechanics/AwakeningMeter.ts';
import type { GameplayHud } from '../../ui/hud/GameplayHud.ts';
import type { TutorialBanner } from '../../ui/tutorial/TutorialBanner.ts';
import type { WorldCulling } from './field/WorldCulling.ts';
import type { RunCamera } from './RunCamera.ts';
import type { RunClock } from './RunClock.ts';
import type { RunContext } from './RunContext.ts';
import type { RunEffectPools } from './RunEffectPools.ts';
import type { RunFloatEffects } from './RunFloatEffects.ts';
import type { RunGoals } from './RunGoals.ts';
import type { RunMovement } from './RunMovement.ts';
import type { LevelTiers } from './threats/LevelTiers.ts';

/** The context of a run and the systems that are built first. All later systems may use them. */
export interface RunBasics extends RunContext {
  readonly hud: GameplayHud;
  readonly pools: RunEffectPools;
  readonly awakening: AwakeningMeter;
  readonly tiers: LevelTiers;
  readonly goals: RunGoals;
  readonly camera: RunCamera;
  readonly culling: WorldCulling;
  /**
   * Its constructor asks for the HUD, so that has to exist first.
   */
  readonly clock: RunClock;
  readonly banner: TutorialBanner;
  readonly floats: RunFloatEffects;
  readonly movement: RunMovement;
}
