import type { Point } from '../../core/Geometry.ts';
import { formatMinutesSeconds } from '../../core/TimeTexts.ts';
import { createPointerLabel, RunOffscreenPointer } from '../../ui/effects/RunOffscreenPointer.ts';
import type { GameplayHud } from '../../ui/hud/GameplayHud.ts';
import { NumberLabel } from '../../ui/hud/HudDrawing.ts';
import type { RunCamera } from './RunCamera.ts';
import type { RunContext } from './RunContext.ts';
import type { RunExtraction } from './RunExtraction.ts';
import type { RunGoals } from './RunGoals.ts';
import type { WindmillPointerRules } from './rules/WindmillPointerRules.ts';

/** Distance between the gate and the timer above it. */
const TIMER_GAP = 14;

interface GateArrowNeeds extends Pick<RunContext, 'level' | 'facts' | 'state' | 'worker' | 'layers'> {
  hud: GameplayHud;
  goals: RunGoals;
  camera: RunCamera;
  extraction: RunExtraction;
  windmillRules: WindmillPointerRules;
}

/** Points to the gate once the goals are met, and to the windmill in the level that introduces it. */
export class GateArrow {
  private readonly gate: Readonly<Point>;
  private readonly gateTimer = createTimer(18);
  private readonly arrowTimer = createTimer(15, 8);
  private readonly gatePointer = new RunOffscreenPointer('Gate', this.arrowTimer.text);
  private readonly windmillPointer: RunOffscreenPointer | null;

  constructor(private readonly needs: GateArrowNeeds) {
    const { level, layers, facts } = needs;
    const { x, y, width, height } = level.gate;
    this.gate = { x: x + width / 2, y: y + height / 2 };
    this.gateTimer.text.anchor.set(0.5, 1);
    this.gateTimer.text.position.set(this.gate.x, y - TIMER_GAP);
    layers.worldUi.addChildAt(this.gateTimer.text, 0);
    this.arrowTimer.text.visible = !facts.useLevel1Ftue;
    layers.pointers.addChild(this.gatePointer);
    this.windmillPointer = level.windmill ? layers.pointers.addChild(new RunOffscreenPointer('Windmill')) : null;
  }

  update(): void {
    this.needs.extraction.updateEntranceIndicatorFrames();
    this.updateGateArrow();
    this.updateWindmillPointer();
  }

  /** Shows the remaining time above the gate, or in the pointer while the gate is out of view. */
  private updateGateArrow(): void {
    const { hud, goals, worker, camera, state, level, extraction } = this.needs;
    const { gatePointer, gateTimer, arrowTimer } = this;
    const isReady = goals.areGoalsMet();
    gatePointer.updateFromWorldTarget(this.gate, worker, camera, hud.coveredAreas);
    const isTimerFree = level.ftueVersion !== 'v2' && !extraction.isPlayerInGate();
    gateTimer.text.visible = isReady && !gatePointer.visible && isTimerFree;
    gatePointer.visible &&= isReady;
    const seconds = Math.ceil(state.secondsRemaining);
    if (gateTimer.text.visible) gateTimer.show(seconds);
    if (gatePointer.visible) arrowTimer.show(seconds);
  }

  private updateWindmillPointer(): void {
    const { windmillPointer } = this;
    const { hud, level, goals, worker, camera, windmillRules } = this.needs;
    if (!windmillPointer || !level.windmill) return;
    const isWanted = windmillRules.shouldShow(level.id, goals.computeGoalProgress());
    if (isWanted) windmillPointer.updateFromWorldTarget(level.windmill, worker, camera, hud.coveredAreas);
    else windmillPointer.visible = false;
  }
}

function createTimer(size: number, y = 0): NumberLabel {
  return new NumberLabel(createPointerLabel('', size, y), (seconds) => formatMinutesSeconds(seconds * 1000));
}
