import type { Point } from '../../core/Geometry.ts';
import { formatMinutesSeconds } from '../../core/TimeTexts.ts';
import { createPointerLabel, RunOffscreenPointer } from '../../ui/effects/RunOffscreenPointer.ts';
import { NumberLabel } from '../../ui/hud/HudDrawing.ts';
import type { RunContext } from './RunContext.ts';
import { WindmillPointerRules } from './rules/PointerRules.ts';

/** The time over the gate stands this far above it. */
const TIMER_GAP = 14;

/** Leads the worker home once he has what he came for, and to the windmill while that is new to the player. */
export class GateArrow {
  /** To be told of every item that goes into the backpack. */
  readonly windmillRules = new WindmillPointerRules();
  private readonly gate: Readonly<Point>;
  private readonly gateTimer = createTimer(18);
  private readonly arrowTimer = createTimer(15, 8);
  private readonly gatePointer = new RunOffscreenPointer('Gate', this.arrowTimer.text);
  private readonly windmillPointer: RunOffscreenPointer | null;

  constructor(private readonly run: RunContext) {
    const { level, layers, facts } = run;
    const { x, y, width, height } = level.gate;
    this.gate = { x: x + width / 2, y: y + height / 2 };
    this.gateTimer.text.anchor.set(0.5, 1);
    this.gateTimer.text.position.set(this.gate.x, y - TIMER_GAP);
    layers.worldUi.addChildAt(this.gateTimer.text, 0);
    this.arrowTimer.text.visible = !facts.hasFirstLevelGuide;
    layers.pointers.addChild(this.gatePointer);
    this.windmillPointer = level.windmill ? layers.pointers.addChild(new RunOffscreenPointer('Windmill')) : null;
  }

  /** The time left stands over the gate, until the worker does, or in the arrow that points to it. */
  updateGateArrow(): void {
    const { goals, player, camera, state, level, extraction } = this.run;
    const { gatePointer, gateTimer, arrowTimer } = this;
    const isReady = goals.areGoalsMet();
    gatePointer.updateFromWorldTarget(this.gate, player, camera, level.goal.length > 0);
    const isTimerFree = level.ftueVersion !== 'v2' && !extraction.isPlayerInGate();
    gateTimer.text.visible = isReady && !gatePointer.visible && isTimerFree;
    gatePointer.visible &&= isReady;
    const seconds = Math.ceil(state.secondsRemaining);
    if (gateTimer.text.visible) gateTimer.show(seconds);
    if (gatePointer.visible) arrowTimer.show(seconds);
  }

  updateWindmillPointer(): void {
    const { windmillPointer } = this;
    const { level, goals, player, camera } = this.run;
    if (!windmillPointer || !level.windmill) return;
    const isWanted = this.windmillRules.shouldShow(level.id, true, goals.computeGoalProgress());
    if (isWanted) windmillPointer.updateFromWorldTarget(level.windmill, player, camera, level.goal.length > 0);
    else windmillPointer.visible = false;
  }
}

/** Of whole seconds. */
function createTimer(size: number, y = 0): NumberLabel {
  return new NumberLabel(createPointerLabel('', size, y), (seconds) => formatMinutesSeconds(seconds * 1000));
}
