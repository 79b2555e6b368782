/** What the windmill has to grind. */
export interface WindmillProduction {
  wheatQueued: number;
  /** Time spent on the next flour. */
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

/** Grinds for one frame and gives the flour made in it. Time counts only while there is wheat enough for one flour. */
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
