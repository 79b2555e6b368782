const DEFAULTS = {
  /** 0 is grey, 1 leaves the colours as they are. */
  saturation: 1,
  brightness: 1,
  /** Spreads the colours around middle grey. */
  contrast: 1,
  colorBalanceRed: 1,
  colorBalanceGreen: 1,
  colorBalanceBlue: 1,
  overlayRed: 1,
  overlayGreen: 1,
  overlayBlue: 1,
  overlayAlpha: 0,
  vignetteAlpha: 0,
  nightStrength: 0,
  /** How far everything that is not scenery keeps its daytime colours. */
  figureColors: 0,
  /** How far lamps cancel the grading where they shine. */
  lightCancelStrength: 0.64,
  lightGlowStrength: 0.14,
  lightWarmth: 0.24,
};

/** Grading of the world's finished picture. The run writes it each frame, and `RenderPipeline` reads it. */
export type PostProcessState = typeof DEFAULTS;

export function createDefaultPostProcessState(): PostProcessState {
  return { ...DEFAULTS };
}

export function resetPostProcessStateValues(state: PostProcessState): void {
  Object.assign(state, DEFAULTS);
}

/** Whether the state grades nothing, so that without lamps the picture stays as it is. */
export function leavesColorsAlone(state: PostProcessState): boolean {
  return (
    state.saturation === 1 &&
    state.brightness === 1 &&
    state.contrast === 1 &&
    state.colorBalanceRed === 1 &&
    state.colorBalanceGreen === 1 &&
    state.colorBalanceBlue === 1 &&
    state.overlayAlpha === 0 &&
    state.vignetteAlpha === 0 &&
    state.nightStrength === 0
  );
}
