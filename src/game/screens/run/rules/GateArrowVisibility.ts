interface GateArrowInput {
  goalsMet: boolean;
  gateOnScreen: boolean;
  /** Whether the arrow also leads to a gate that is on the screen, until the worker stands in it. */
  forceGateArrow: boolean;
  playerInGate: boolean;
}

interface GateArrowVisibility {
  showArrow: boolean;
  /** Whether the remaining time is shown above the gate. */
  showTimer: boolean;
  shouldLayoutArrow: boolean;
}

/** Once the goals are met, either an arrow leads to the gate or the remaining time is shown above it. */
export function gateArrowVisibility(input: Readonly<GateArrowInput>): GateArrowVisibility {
  const { goalsMet, gateOnScreen, forceGateArrow, playerInGate } = input;
  const isPointing = !gateOnScreen || (forceGateArrow && !playerInGate);
  return {
    showArrow: goalsMet && isPointing,
    showTimer: goalsMet && !isPointing,
    shouldLayoutArrow: goalsMet && (!gateOnScreen || forceGateArrow),
  };
}
