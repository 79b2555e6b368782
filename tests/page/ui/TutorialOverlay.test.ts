/*
 * Puts a tutorial message over two real buttons and checks that only the one under the highlighted
 * rectangle can be tapped, and that the long message is wrapped.
 */
import type { Container } from 'pixi.js';
import { Graphics } from 'pixi.js';
import { beforeAll, expect, it } from 'vitest';
import { loadPictures } from '../../../src/game/engine/pictures/Pictures.ts';
import { TutorialOverlay } from '../../../src/game/ui/tutorial/TutorialOverlay.ts';
import { createTestStage } from './TestStage.ts';

beforeAll(loadPictures);

it('lets taps through to its target alone, and breaks a long message into even lines', async () => {
  const { app, tap } = await createTestStage();
  const tapped: string[] = [];
  const addButton = (label: string, x: number): Container => {
    const button = new Graphics({ label, x, y: 700, eventMode: 'static' }).rect(0, 0, 60, 60).fill(0xffffff);
    button.on('pointertap', () => tapped.push(label));
    return app.stage.addChild(button);
  };
  const target = addButton('target', 40);
  const other = addButton('other', 240);
  const overlay = app.stage.addChild(new TutorialOverlay());
  // The rectangle covers exactly the 60 x 60 button at x = 40; the other one, at x = 240, lies
  // outside it and is blocked.
  overlay.render(
    { message: 'Use Freeze to stop time and enemies.', blockInput: true, finger: 'above' },
    { kind: 'rect', rect: { x: 40, y: 700, width: 60, height: 60 } },
  );

  tap(other);
  tap(target);
  expect(tapped).toEqual(['target']);

  const message = overlay.children.find((child) => child.visible && 'text' in child);
  // If no visible text is found, both sizes are undefined and the checks below fail.
  const { width, height } = message?.getBounds() ?? {};
  // Higher than 45 and narrower than 240 means that the message has more than one line.
  expect(height).toBeGreaterThan(45);
  expect(width).toBeLessThan(240);
  expect(overlay.getBounds().width).toBe(390);
});
