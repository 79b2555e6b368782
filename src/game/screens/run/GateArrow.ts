import type { Point, Rect } from '../../core/Geometry.ts';
import { rectCenter } from '../../core/Geometry.ts';
import { formatMinutesSeconds } from '../../core/TimeTexts.ts';
import { createPointerLabel, RunOffscreenPointer } from '../../ui/effects/RunOffscreenPointer.ts';
import { NumberLabel } from '../../ui/hud/HudDrawing.ts';
import type { RunBasics } from './RunBasics.ts';
import type { RunExtraction } from './RunExtraction.ts';
import { gateArrowVisibility } from './rules/GateArrowVisibility.ts';
import type { WindmillPointerRules } from './rules/WindmillPointerRules.ts';

/** Distance between the gate and the timer above it; while the worker digs in the gate, the timer is above his bar. */
const TIMER_GAP = 14;
const TIMER_GAP_WITH_BAR = 98;

interface GateArrowNeeds
  extends Pick<RunBasics, 'level' | 'facts' | 'state' | 'worker' | 'layers' | 'hud' | 'goals' | 'camera' | 'banner'> {
  extraction: RunExtraction;
  windmillRules: WindmillPointerRules;
}

/** Points to the gate once the goals are met, and to the windmill in the level that introduces it. */
export class GateArrow {
  /** Set by a tutorial: the arrow also leads to a gate that is on the screen, until the worker stands in it. */
  forceGateArrow = false;
  private readonly gate: Readonly<Point>;
  private readonly gateTimer = createTimer(18);
  private readonly arrowTimer = createTimer(15, 8);
  private readonly gatePointer = new RunOffscreenPointer('Gate', this.arrowTimer.text);
  private readonly windmillPointer: RunOffscreenPointer | null;
  /** Areas that the pointers avoid, collected anew every frame. */
  private readonly covered: Readonly<Rect>[] = [];

  constructor(private readonly needs: GateArrowNeeds) {
    const { level, layers, facts } = needs;
    this.gate = rectCenter(level.gate);
    this.gateTimer.text.anchor.set(0.5, 1);
    this.gateTimer.text.x = this.gate.x;
    layers.worldUi.addChildAt(this.gateTimer.text, 0);
    this.arrowTimer.text.visible = !facts.useLevel1Ftue;
    layers.pointers.addChild(this.gatePointer);
    this.windmillPointer = level.windmill ? layers.pointers.addChild(new RunOffscreenPointer('Windmill')) : null;
  }

  update(): void {
    const { extraction, hud, banner } = this.needs;
    extraction.updateEntranceIndicatorFrames();
    this.covered.length = 0;
    for (const area of hud.coveredAreas) this.covered.push(area);
    for (const area of banner.coveredAreas) this.covered.push(area);
    this.updateGateArrow();
    this.updateWindmillPointer();
  }

  /** Shows the remaining time above the gate, or in the pointer while the gate is out of view. */
  private updateGateArrow(): void {
    const { goals, worker, camera, state, level, extraction } = this.needs;
    const { gatePointer, gateTimer, arrowTimer, forceGateArrow } = this;
    const playerInGate = extraction.isPlayerInGate();
    gatePointer.pointsIntoView = forceGateArrow;
    gatePointer.updateFromWorldTarget(this.gate, worker, camera, this.covered);
    const { showArrow, showTimer } = gateArrowVisibility({
      goalsMet: goals.areGoalsMet(),
      gateOnScreen: gatePointer.isTargetInView,
      forceGateArrow,
      playerInGate,
    });
    gateTimer.text.y = level.gate.y - (playerInGate ? TIMER_GAP_WITH_BAR : TIMER_GAP);
    gateTimer.text.visible = showTimer && level.ftueVersion !== 'v2' && !state.end;
    gatePointer.visible = showArrow;
    const seconds = Math.ceil(state.secondsRemaining);
    if (gateTimer.text.visible) gateTimer.show(seconds);
    if (gatePointer.visible) arrowTimer.show(seconds);
  }

  private updateWindmillPointer(): void {
    const { windmillPointer } = this;
    const { level, goals, worker, camera, windmillRules } = this.needs;
    if (!windmillPointer || !level.windmill) return;
    const isWanted = windmillRules.shouldShow(level.id, true, goals.computeGoalProgress());
    if (isWanted) windmillPointer.updateFromWorldTarget(level.windmill, worker, camera, this.covered);
    else windmillPointer.visible = false;
  }
}

function createTimer(size: number, y = 0): NumberLabel {
  return new NumberLabel(createPointerLabel('', size, y), (seconds) => formatMinutesSeconds(seconds * 1000));
}
