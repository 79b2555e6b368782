interface HealthHudInput {
  /** The first levels have no health bar. */
  healthHudEnabled: boolean;
  playerVisible: boolean;
  extractionDiveActive: boolean;
  currentHealth: number;
  maxHealth: number;
}

/** The health bar is visible only while the worker is hurt. */
export function isHealthHudVisible(input: Readonly<HealthHudInput>): boolean {
  const { healthHudEnabled, playerVisible, extractionDiveActive, currentHealth, maxHealth } = input;
  return healthHudEnabled && playerVisible && !extractionDiveActive && currentHealth < maxHealth;
}
