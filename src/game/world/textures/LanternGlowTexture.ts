/*
 * Draws a radial gradient on a canvas once and keeps it as a module-wide texture. Since callers
 * share it, destroying it for one would break it for the others.
 */
import { CanvasSource, Texture } from 'pixi.js';

export const LANTERN_GLOW_TEXTURE_SIZE = 256;
/**
 * Pairs of distance from the centre, as a share of the radius, and opacity. At 0.42, about 54 of
 * 128 pixels out, opacity is 0.34.
 */
const GRADIENT = [
  [0, 1],
  [0.18, 0.86],
  [0.42, 0.34],
  [0.72, 0.08],
  [1, 0],
] as const;

let glowTexture: Texture | null = null;

/** Returns a soft white disc for tinting, created on first use and shared by all callers. */
export function createLanternGlowTexture(): Texture {
  glowTexture ??= drawGlowTexture();
  return glowTexture;
}

function drawGlowTexture(): Texture {
  const canvas = document.createElement('canvas');
  canvas.width = LANTERN_GLOW_TEXTURE_SIZE;
  canvas.height = LANTERN_GLOW_TEXTURE_SIZE;
  const context = canvas.getContext('2d');
  if (!context) throw new Error('Unable to create lantern glow texture.');
  const radius = LANTERN_GLOW_TEXTURE_SIZE / 2;
  const gradient = context.createRadialGradient(radius, radius, 0, radius, radius, radius);
  for (const [stop, alpha] of GRADIENT) gradient.addColorStop(stop, `rgba(255, 255, 255, ${alpha})`);
  context.fillStyle = gradient;
  // The corners lie beyond the radius and take the last stop, so the square's edges stay
  // invisible.
  context.fillRect(0, 0, LANTERN_GLOW_TEXTURE_SIZE, LANTERN_GLOW_TEXTURE_SIZE);
  return new Texture({ source: new CanvasSource({ resource: canvas }) });
}
