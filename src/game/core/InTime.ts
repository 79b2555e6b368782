/** What adorns the game may hold its start back for so long. */
const PATIENCE_MS = 2000;

/** Waits for a moment and then goes on with the stand-in. What comes later is still taken in by whoever fetches it. */
export function inTime<Value, StandIn>(coming: Promise<Value>, standIn: StandIn): Promise<Value | StandIn> {
  return Promise.race([coming, new Promise<StandIn>((resolve) => setTimeout(resolve, PATIENCE_MS, standIn))]);
}
