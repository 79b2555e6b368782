import type { WebGLRenderer } from 'pixi.js';
import { Application, Graphics } from 'pixi.js';
import { expect, it, vi } from 'vitest';
import { waitOutContextLoss } from '../../../src/game/engine/rendering/ContextLoss.ts';

it('draws what it first drew just as the graphics context was lost', async () => {
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  const application = new Application<WebGLRenderer>();
  await application.init({ width: 10, height: 10, preference: ['webgl'], autoStart: false });
  waitOutContextLoss(application);
  const { renderer, stage } = application;
  const { gl, canvas } = renderer;
  stage.addChild(new Graphics().rect(0, 0, 10, 10).fill(0x8ca064));

  const loss = gl.getExtension('WEBGL_lose_context');
  const isBack = new Promise((resolve) => canvas.addEventListener('webglcontextrestored', resolve));
  // A context can be restored only after its loss was reported.
  canvas.addEventListener('webglcontextlost', () => setTimeout(() => loss?.restoreContext()));
  loss?.loseContext();
  application.render();
  await isBack;

  application.render();
  const pixel = new Uint8Array(4);
  gl.readPixels(5, 5, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
  expect([...pixel]).toEqual([0x8c, 0xa0, 0x64, 0xff]);
  application.destroy(true);
});
