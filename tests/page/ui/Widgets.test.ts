import { Container, Graphics, Ticker } from 'pixi.js';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { groupCurrencyImpactNodes } from '../../../src/game/ui/widgets/CurrencyImpact.ts';
import { attachDialogOpenAnimation } from '../../../src/game/ui/widgets/DialogOpenAnimation.ts';
import { makeTappable } from '../../../src/game/ui/widgets/HitAreas.ts';
import { attachPressFeedback } from '../../../src/game/ui/widgets/PressFeedback.ts';
import type { TestStage } from './TestStage.ts';
import { createTestStage } from './TestStage.ts';

const ticker = Ticker.shared;
let stage: TestStage;

/** Runs the shared ticker by hand, in steps too small for it to shorten. */
function run(milliseconds: number): void {
  const end = ticker.lastTime + milliseconds;
  while (ticker.lastTime < end) ticker.update(Math.min(end, ticker.lastTime + 5));
}

function addBox(x: number, y: number, width: number, height: number): Container {
  const box = new Container({ x, y });
  box.addChild(new Graphics().rect(0, 0, width, height).fill(0xffffff));
  return stage.app.stage.addChild(box);
}

function middleOf(node: Container): number[] {
  const { x, y, width, height } = node.getBounds();
  return [Math.round(x + width / 2), Math.round(y + height / 2)];
}

beforeAll(async () => {
  stage = await createTestStage();
  ticker.autoStart = false;
  ticker.stop();
});
beforeEach(() => {
  stage.app.stage.removeChildren();
});
afterAll(() => stage.app.destroy(true));

it('lets a button sink in and bounce about its middle, wherever the layout has put it since', () => {
  const button = addBox(100, 50, 80, 40);
  makeTappable(button, () => {});
  attachPressFeedback(button);
  stage.press(button);
  run(60);
  expect([button.scale.x, ...middleOf(button)]).toEqual([0.94, 140, 70]);
  stage.release(button);
  run(65);
  expect(button.scale.x).toBeCloseTo(1.055, 3);
  run(120);
  expect([button.scale.x, button.x]).toEqual([1, 100]);

  button.position.set(200, 200);
  button.scale.set(1.5);
  stage.press(button);
  run(60);
  expect(button.scale.x).toBeCloseTo(1.5 * 0.94);
  expect(middleOf(button)).toEqual([260, 230]);

  const running = ticker.count;
  stage.release(button);
  expect(ticker.count).toBe(running + 1);
  button.destroy();
  expect(ticker.count).toBe(running);
});

it('pops a dialog in when it appears, and leaves it whole when it goes early', () => {
  const dialog = addBox(95, 300, 200, 200);
  dialog.visible = false;
  const backdrop = addBox(0, 0, 390, 844);
  backdrop.alpha = 0.6;
  attachDialogOpenAnimation(dialog, { panel: dialog, backdrop });
  dialog.visible = true;
  expect([dialog.scale.x, backdrop.alpha]).toEqual([0.94, 0]);
  run(80);
  expect(dialog.scale.x).toBeCloseTo(1.045, 2);
  expect(middleOf(dialog)).toEqual([195, 400]);
  dialog.visible = false;
  expect([dialog.scale.x, dialog.x, backdrop.alpha]).toEqual([1, 95, 0.6]);
});

it('gathers the pieces of a counter to pulse as one, without moving them', () => {
  const panel = addBox(10, 10, 100, 30);
  const other = addBox(0, 0, 5, 5);
  const icon = addBox(15, 12, 20, 20);
  const before = icon.getBounds().x;
  const impact = groupCurrencyImpactNodes({ label: 'coins', nodes: [icon, panel], center: { x: 60, y: 25 } });
  const group = panel.parent;
  expect(stage.app.stage.children).toEqual([group, other]);
  expect(group?.children).toEqual([panel, icon]);
  expect(icon.getBounds().x).toBe(before);

  impact.play();
  impact.update(0.34 * 0.34);
  expect(group?.scale.x).toBeCloseTo(1.075);
  impact.play();
  expect(group?.scale.x).toBeCloseTo(1.075);
  impact.update(0.3);
  expect(group?.scale.x).toBe(1);
});
