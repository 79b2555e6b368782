/*
 * Runs a booster lesson in two phases: it waits until the gate may open, then shows the gate on
 * each update until the chosen booster is used. Options supply the start condition, text, priority
 * and delay, while subclasses can override isReady and openGate to change the wait or add effects.
 */
import type { InGameBoosterId } from '../systems/Boosters.ts';
import type { RunEvent } from './RunEventBus.ts';
import type { RunTutorialId, TutorialContext, TutorialSnapshot, TutorialStep } from './RunTutorial.ts';
import { RunTutorial, TAP_BUTTON } from './RunTutorial.ts';

export interface BoosterGateOptions {
  id: RunTutorialId;
  boosterId: InGameBoosterId;
  message: string;
  isDue: (snapshot: TutorialSnapshot) => boolean;
  priority?: number;
  /**
   * Without a delay the gate opens as soon as the tutorial starts, because onStart runs an update
   * with 0 seconds and 0 >= 0 holds.
   */
  delaySeconds?: number;
}

/**
 * Teaches a booster on its first level: the run pauses at this step, the gate, until the player has used the booster.
 */
export class BoosterGateTutorial extends RunTutorial {
  override readonly id: RunTutorialId;
  override readonly priority: number;
  protected isGateOpen = false;
  private readonly gate: TutorialStep;
  private waitedSeconds = 0;

  constructor(private readonly options: Readonly<BoosterGateOptions>) {
    super();
    this.id = options.id;
    this.priority = options.priority ?? 80;
    this.gate = { ...TAP_BUTTON, message: options.message, targetId: `${options.boosterId}-button` };
  }

  override shouldStart({ snapshot }: TutorialContext): boolean {
    return this.options.isDue(snapshot);
  }

  override onStart(context: TutorialContext): void {
    this.onUpdate(0, context);
  }

  override onUpdate(dt: number, context: TutorialContext): void {
    // Once the gate is open, isReady is not called again. The second check is separate so that the
    // gate shows in the same update that opens it.
    if (!this.isGateOpen && this.isReady(dt, context)) this.openGate(context);
    if (this.isGateOpen) context.show(this.gate);
  }

  override onEvent({ type, payload }: RunEvent, context: TutorialContext): void {
    const isTaught = type === 'run:booster-used' && payload.boosterId === this.options.boosterId;
    // Using the booster before the gate opens does not complete the lesson.
    if (isTaught && this.isGateOpen) context.completeTutorial(this.id);
  }

  /** Called every frame until it returns true, which opens the gate. */
  protected isReady(dt: number, _context: TutorialContext): boolean {
    // A negative dt must not undo time already waited.
    this.waitedSeconds += Math.max(0, dt);
    return this.waitedSeconds >= (this.options.delaySeconds ?? 0);
  }

  protected openGate({ effects }: TutorialContext): void {
    const { boosterId } = this.options;
    this.isGateOpen = true;
    effects.grantBooster(boosterId, 1);
    effects.setTutorialBoosterUseEnabled(boosterId, true);
  }
}
