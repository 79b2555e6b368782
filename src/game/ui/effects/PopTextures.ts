/*
 * Draws two small textures on canvases, a dot and a ring, each at its first request. Both exported
 * functions pass a drawing callback to one helper and keep the result in a module variable, so
 * later calls return the same Texture. Destroying it in one place would therefore break it for
 * every other user.
 */
import { CanvasSource, Texture } from 'pixi.js';

const DOT_TEXTURE_SIZE = 24;
/** Of the dot in its texture. */
export const CROP_POP_DOT_RADIUS = 8;
const RING_TEXTURE_SIZE = 64;

let cropPopDot: Texture | null = null;
let popRing: Texture | null = null;

/** A white dot with a soft rim, to be tinted. Made when it is first needed and shared by all, as is the ring. */
export function createCropPopParticleTexture(): Texture {
  cropPopDot ??= drawTexture(DOT_TEXTURE_SIZE, 'crop pop particle texture', (context, middle) => {
    context.fillStyle = 'white';
    context.strokeStyle = 'rgba(34,23,19,0.45)';
    context.lineWidth = 2;
    context.arc(middle, middle, CROP_POP_DOT_RADIUS, 0, 2 * Math.PI);
    context.fill();
    context.stroke();
  });
  return cropPopDot;
}

export function createPopEffectRingTexture(): Texture {
  popRing ??= drawTexture(RING_TEXTURE_SIZE, 'pop effect ring texture', (context, middle) => {
    context.fillStyle = 'rgba(255,255,255,0.18)';
    context.arc(middle, middle, 9, 0, 2 * Math.PI);
    context.fill();
    // Starts a new path. Without this, the filled disc of radius 9 would still be part of the path
    // and get the thick white stroke too.
    context.beginPath();
    context.strokeStyle = 'white';
    context.lineWidth = 5;
    context.arc(middle, middle, 13, 0, 2 * Math.PI);
    context.stroke();
  });
  return popRing;
}

function drawTexture(
  size: number,
  name: string,
  draw: (context: CanvasRenderingContext2D, middle: number) => void,
): Texture {
  const canvas = document.createElement('canvas');
  canvas.width = size;
  canvas.height = size;
  const context = canvas.getContext('2d');
  // The throw comes before the assignment in the caller, so its variable stays null and the next
  // call tries again.
  if (!context) throw new Error(`Unable to create ${name}.`);
  draw(context, size / 2);
  return new Texture({ source: new CanvasSource({ resource: canvas }) });
}
