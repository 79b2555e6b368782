export interface WindmillProduction {
  wheatQueued: number;
  processingElapsedSeconds: number;
}

export interface WindmillPace {
  wheatPerFlour: number;
  processIntervalSeconds: number;
}

export function isWindmillProcessing(
  { wheatQueued }: Readonly<WindmillProduction>,
  { wheatPerFlour }: Readonly<WindmillPace>,
): boolean {
  return wheatQueued >= wheatPerFlour;
}

/** Grinds for one frame and returns the flour made. Time counts only while there is enough wheat for one flour. */
export function stepWindmillProduction(
  production: WindmillProduction,
  dt: number,
  pace: Readonly<WindmillPace>,
): number {
  const { wheatPerFlour, processIntervalSeconds } = pace;
  let flour = 0;
  if (isWindmillProcessing(production, pace)) production.processingElapsedSeconds += dt;
  while (isWindmillProcessing(production, pace) && production.processingElapsedSeconds >= processIntervalSeconds) {
    production.processingElapsedSeconds -= processIntervalSeconds;
    production.wheatQueued -= wheatPerFlour;
    flour++;
  }
  if (!isWindmillProcessing(production, pace)) production.processingElapsedSeconds = 0;
  return flour;
}
