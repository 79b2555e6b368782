import type { Container } from 'pixi.js';
import { FIELD_WORD_COLORS } from '../../core/GameConstants.ts';
import { hapticsService } from '../../engine/page/HapticsService.ts';
import { audioManager } from '../../engine/sound/AudioManager.ts';
import { GatePlayerAnimator } from '../../entities/worker/GatePlayerAnimator.ts';
import type { GateRect } from '../../levels/LevelDefinition.ts';
import { isUnderHud } from '../../ui/effects/ClearOfHud.ts';
import type { RunField } from './field/RunField.ts';
import type { RunGrass } from './field/RunGrass.ts';
import { GateIndicator } from './GateIndicator.ts';
import type { Exit } from './MobileGate.ts';
import { MobileGate } from './MobileGate.ts';
import type { RunBasics } from './RunBasics.ts';
import type { RunHazards } from './threats/RunHazards.ts';

const EXTRACTION_BASE_SECONDS = 2;
const EXTRACTION_SECONDS_PER_AWAKENING_POINT = 0.04;

const TUTORIAL_HOLD_SECONDS = 0.8;
const HOLD_FACTOR = 0.82;
/** Seconds in which complete progress is lost again outside the gate. */
const EXTRACTION_DECAY_DIVISOR = 4;
/** Height at which a warning starts. It rises from there, above the bar that shows the progress. */
const WARNING_OVER_GATE = 110;
/** The same below the gate, where the warning appears if the HUD covers the place above. */
const WARNING_UNDER_GATE = 80;
/** What the warning covers while it rises and the camera follows the worker into the gate. */
const WARNING_REACH = { side: 76, up: 110, down: 9 };
const COLLECT_LOOP = { volumeMultiplier: 0.72 };

interface RunExtractionNeeds extends RunBasics {
  field: RunField;
  grass: RunGrass;
  hazards: RunHazards;
}

/** Lets the worker leave the field: he digs while he stands in a gate, and then dives into it. */
export class RunExtraction {
  /** Time that the worker has to dig; fixed when the run begins. */
  readonly extractionHoldSeconds: number;
  extractionSeconds = 0;
  private readonly mainExit: Exit;
  private readonly mobileGate: MobileGate;
  private readonly jump: GatePlayerAnimator;
  private wereGoalsMet = false;

  constructor(private readonly needs: RunExtractionNeeds) {
    const { level, options, awakening, layers, field, worker } = needs;
    this.extractionHoldSeconds = computeExtractionHoldSeconds(
      awakening.getPoints(),
      level.isTutorial,
      options.modifiers.extractionHoldMultiplier,
    );
    const indicator = new GateIndicator({ gate: level.gate, name: 'main-entrance' });
    layers.worldUi.addChildAt(indicator, 0);
    this.mainExit = { zone: level.gate, indicator, entrance: field.mainEntrance };
    this.mobileGate = new MobileGate(needs);
    this.jump = new GatePlayerAnimator(worker);
  }

  /** Frame around the main gate, which glows while the worker hops out. */
  get gateFrame(): Container {
    return this.mainExit.indicator.frame;
  }

  get isDiving(): boolean {
    return this.jump.isExtractionDiveActive;
  }

  isPlayerInGate(): boolean {
    return this.findPlayerExit() !== null;
  }

  /** Whether the worker is digging. In the first levels he cannot dig before the goals are met. */
  isExtractionProgressActive(): boolean {
    return this.isPlayerInGate() && this.needs.goals.canEscape();
  }

  updateEntranceIndicatorFrames(): void {
    const { pulseSeconds } = this.needs.state;
    this.mainExit.indicator.updateEntranceIndicatorFrame(pulseSeconds);
    this.mobileGate.exit?.indicator.updateEntranceIndicatorFrame(pulseSeconds);
  }

  /** Runs in every phase, so that the digging sound also stops when the run is held or over. */
  update(dt: number): void {
    const { phase } = this.needs.state;
    if (phase === 'playing') {
      this.updateExtraction(dt);
      return;
    }
    this.setExtractionCollectLoop(false);
    if (phase === 'ended') this.jump.updateExtractionDive(dt);
  }

  private updateExtraction(dt: number): void {
    const { state, level, events } = this.needs;
    const isActive = this.isExtractionProgressActive();
    if (isActive && !state.isDigging) {
      this.warnOfMissingGoal();
      events.emit('run:extraction-started', { levelId: level.id });
    }
    state.isDigging = isActive;
    this.setExtractionCollectLoop(isActive);
    this.startAnewOnLostGoal();
    const change = isActive ? dt : (-dt * this.extractionHoldSeconds) / EXTRACTION_DECAY_DIVISOR;
    this.extractionSeconds = Math.max(0, Math.min(this.extractionHoldSeconds, this.extractionSeconds + change));
    const progress = this.extractionSeconds / this.extractionHoldSeconds;
    if (isActive) hapticsService.extractionPulse(progress);
    this.showProgress(this.mainExit, progress);
    if (this.mobileGate.exit) this.showProgress(this.mobileGate.exit, progress);
    if (progress >= 1) state.finishRun('extracted');
  }

  /** Leaving now costs energy, so the player must know it while the worker can still walk away. */
  private warnOfMissingGoal(): void {
    const { goals, floats, worker, camera, hud } = this.needs;
    if (goals.areGoalsMet()) return;
    const { zone } = this.findPlayerExit() ?? this.mainExit;
    const above = { x: worker.x, y: zone.y - WARNING_OVER_GATE };
    const isHidden = isUnderHud(camera.worldToScreen(above), WARNING_REACH, hud.coveredAreas);
    const y = isHidden ? zone.y + zone.height + WARNING_UNDER_GATE : above.y;
    floats.showFloatingText('Goal not met yet!', worker.x, y, FIELD_WORD_COLORS.loss);
  }

  /** Resets the progress if a hit costs the worker a goal crop while he digs, so that he has time to pick it up. */
  private startAnewOnLostGoal(): void {
    const areGoalsMet = this.needs.goals.areGoalsMet();
    if (this.wereGoalsMet && !areGoalsMet) {
      this.extractionSeconds = 0;
      if (this.needs.state.isDigging) this.warnOfMissingGoal();
    }
    this.wereGoalsMet = areGoalsMet;
  }

  setExtractionCollectLoop(isOn: boolean): void {
    audioManager.setLoop('collect', isOn, COLLECT_LOOP);
  }

  /** Returns the duration of the dive in seconds. */
  startExtractionDive(): number {
    const { zone, entrance, indicator } = this.findPlayerExit() ?? this.mainExit;
    this.mainExit.indicator.showProgress(0);
    this.mobileGate.exit?.indicator.showProgress(0);
    return this.jump.startExtractionDive({ gateZone: zone, entrance, gateGlow: indicator.frame });
  }

  private findPlayerExit(): Exit | null {
    const { exit } = this.mobileGate;
    if (exit && this.isInZone(exit.zone)) return exit;
    return this.isInZone(this.mainExit.zone) ? this.mainExit : null;
  }

  private isInZone({ x, y, width, height }: Readonly<GateRect>): boolean {
    const { worker } = this.needs;
    return worker.x >= x && worker.x <= x + width && worker.y >= y && worker.y <= y + height;
  }

  private showProgress({ zone, indicator }: Exit, progress: number): void {
    const beat = 0.5 + 0.5 * Math.sin(6 * this.needs.state.pulseSeconds);
    indicator.glow(beat, this.isInZone(zone));
    indicator.showProgress(progress);
  }
}

/** `points` does not lengthen the time yet: the awakening is still 0 when the run calls this. */
function computeExtractionHoldSeconds(points: number, isTutorial: boolean, holdMultiplier: number): number {
  if (isTutorial) return TUTORIAL_HOLD_SECONDS;
  return (EXTRACTION_BASE_SECONDS + points * EXTRACTION_SECONDS_PER_AWAKENING_POINT) * holdMultiplier * HOLD_FACTOR;
}
