export interface WindmillProduction {
  wheatQueued: number;
  processingElapsedSeconds: number;
}

export interface WindmillPace {
  wheatPerFlour: number;
  processIntervalSeconds: number;
}

export interface WindmillProductionStep extends WindmillProduction {
  flourProduced: number;
  /** Whether there was enough wheat for one flour before this step, and whether there still is. */
  wasProcessing: boolean;
  isProcessing: boolean;
  /** Progress of the next flour, from 0 to 1. */
  progress: number;
}

/** Grinds for one frame. Time counts only while there is enough wheat for one flour. */
export function stepWindmillProduction(
  { wheatQueued, processingElapsedSeconds }: Readonly<WindmillProduction>,
  dt: number,
  { wheatPerFlour, processIntervalSeconds }: Readonly<WindmillPace>,
): WindmillProductionStep {
  const wasProcessing = wheatQueued >= wheatPerFlour;
  const seconds = wasProcessing ? processingElapsedSeconds + dt : 0;
  const flourProduced = Math.min(Math.floor(wheatQueued / wheatPerFlour), Math.floor(seconds / processIntervalSeconds));
  const wheatLeft = wheatQueued - flourProduced * wheatPerFlour;
  const isProcessing = wheatLeft >= wheatPerFlour;
  const secondsLeft = isProcessing ? seconds - flourProduced * processIntervalSeconds : 0;
  return {
    wheatQueued: wheatLeft,
    processingElapsedSeconds: secondsLeft,
    flourProduced,
    wasProcessing,
    isProcessing,
    progress: secondsLeft / processIntervalSeconds,
  };
}
