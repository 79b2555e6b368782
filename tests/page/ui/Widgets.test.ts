/*
 * Builds real buttons, dialogs and counters on a test stage and checks how they move, frame by
 * frame. All tests share one stage, which is emptied before each of them. Time passes only through
 * the local run helper, which steps the stage's clock by hand, so a test can stop at an exact
 * moment of a motion and compare numbers. The usual path is to place a box, attach a behaviour,
 * trigger it, run a fraction of a second and read scale, position or bounds.
 */
import { Container, Graphics } from 'pixi.js';
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { poseOnArc } from '../../../src/game/ui/motion/ArcFlight.ts';
import { animate } from '../../../src/game/ui/motion/TimedMotion.ts';
import { onPress } from '../../../src/game/ui/widgets/ButtonPress.ts';
import { groupCurrencyImpactNodes } from '../../../src/game/ui/widgets/CurrencyImpact.ts';
import { attachDialogOpenAnimation } from '../../../src/game/ui/widgets/DialogOpenAnimation.ts';
import type { TestStage } from './TestStage.ts';
import { createTestStage } from './TestStage.ts';

let stage: TestStage;

/**
 * Counts whole frames instead of adding up seconds, so 0.06 s at 200 frames is 12 steps of 5 ms.
 * The product is rounded because 0.065 * 200 need not come out as exactly 13.
 */
function run(seconds: number, framesPerSecond = 200): void {
  for (let frame = Math.round(seconds * framesPerSecond); frame > 0; frame--) stage.clock.update(1 / framesPerSecond);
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
  // The ticker stands still, so that no real frame slips in between the counted ones.
  stage.app.ticker.stop();
});
beforeEach(() => {
  stage.app.stage.removeChildren();
});
afterAll(() => stage.app.destroy(true));

it('lets a button sink in and bounce about its middle, wherever the layout has put it since', () => {
  const button = addBox(100, 50, 80, 40);
  const action = vi.fn();
  onPress(button, action, { peakScale: 1.055 });
  stage.press(button);
  run(0.06);
  // An 80 by 40 box at (100, 50) has its middle at (140, 70), and shrinking to 0.94 must not shift
  // it.
  expect([button.scale.x, ...middleOf(button)]).toEqual([0.94, 140, 70]);
  stage.release(button);
  expect(action).toHaveBeenCalledOnce();
  run(0.065);
  expect(button.scale.x).toBeCloseTo(1.055, 3);
  run(0.12);
  // Both numbers must be exact: if the shift that keeps the middle in place were not fully undone,
  // each press would move the button a little.
  expect([button.scale.x, button.x]).toEqual([1, 100]);

  // The resting pose has to be taken anew at each press. At scale 1.5 the box is 120 by 60, so its
  // middle is (200 + 60, 200 + 30).
  button.position.set(200, 200);
  button.scale.set(1.5);
  stage.press(button);
  run(0.06);
  expect(button.scale.x).toBeCloseTo(1.5 * 0.94);
  expect(middleOf(button)).toEqual([260, 230]);
});

it('lets go of a button when the system takes the touch away', () => {
  const button = addBox(100, 50, 80, 40);
  const action = vi.fn();
  onPress(button, action);
  const lose = [
    () => stage.app.canvas.dispatchEvent(new PointerEvent('pointercancel', { pointerId: 1, bubbles: true })),
    () => window.dispatchEvent(new Event('blur')),
  ];
  // One button goes through both losses, so the second round also shows that the first left it
  // ready to be pressed again.
  for (const loseTouch of lose) {
    stage.press(button);
    run(0.06);
    expect(button.scale.x).toBe(0.94);
    loseTouch();
    run(0.06);
    expect(button.scale.x).toBe(1);
  }
  expect(action).not.toHaveBeenCalled();
});

it('moves buttons and flights alike at 30 and at 120 frames a second', () => {
  const flight = { from: { x: 0, y: 0 }, to: { x: 90, y: 40 }, height: 60, spin: 2, startScale: 0.5, endScale: 1 };
  // 0.1 s is 3 frames at 30 a second and 12 at 120. The flight is still in the air after the three
  // rounds, which take 0.3 of its 0.5 s.
  const looks = [30, 120].map((framesPerSecond) => {
    const button = addBox(100, 50, 80, 40);
    onPress(button, () => {});
    const thing = stage.app.stage.addChild(new Container());
    animate(thing, { seconds: 0.5, onStep: (t) => poseOnArc(thing, { ...flight, peakScale: 0.3 }, t) });
    const seen = [];
    // The functions are called without their stage, so press and release must not rely on "this".
    // The empty one just lets time go on.
    for (const act of [stage.press, stage.release, () => {}]) {
      act(button);
      run(0.1, framesPerSecond);
      seen.push(
        ...[button.scale.x, button.x, thing.x, thing.y, thing.rotation, thing.scale.x].map((n) => n.toFixed(6)),
      );
    }
    button.destroy();
    return seen;
  });
  expect(looks[0]).toEqual(looks[1]);
});

it('pops a dialog in when it appears, and leaves it whole when it goes early', () => {
  const dialog = addBox(95, 300, 200, 200);
  dialog.visible = false;
  const backdrop = addBox(0, 0, 390, 844);
  backdrop.alpha = 0.6;
  attachDialogOpenAnimation(dialog, { panel: dialog, backdrop });
  dialog.visible = true;
  // No frame has run yet: becoming visible must set the first pose at once, or the dialog would
  // flash at full size.
  expect([dialog.scale.x, backdrop.alpha]).toEqual([0.94, 0]);
  run(0.08);
  expect(dialog.scale.x).toBeCloseTo(1.045, 2);
  expect(middleOf(dialog)).toEqual([195, 400]);
  dialog.visible = false;
  // Hiding it halfway must restore everything without another frame, including the backdrop's own
  // 0.6 rather than 1.
  expect([dialog.scale.x, dialog.x, backdrop.alpha]).toEqual([1, 95, 0.6]);
});

it('gathers the pieces of a counter to pulse as one, without moving them', () => {
  const panel = addBox(10, 10, 100, 30);
  const other = addBox(0, 0, 5, 5);
  const icon = addBox(15, 12, 20, 20);
  const before = icon.getBounds().x;
  const impact = groupCurrencyImpactNodes({ label: 'coins', nodes: [icon, panel], center: { x: 60, y: 25 } });
  const group = panel.parent;
  // The nodes are given as icon, panel, but the stage holds panel, other, icon. The group takes
  // the place of the lowest piece and keeps the pieces in stage order, so the icon stays above the
  // panel.
  expect(stage.app.stage.children).toEqual([group, other]);
  expect(group?.children).toEqual([panel, icon]);
  expect(icon.getBounds().x).toBe(before);

  impact.play();
  run(0.115);
  expect(group?.scale.x).toBeCloseTo(1.075, 3);
  // A second pulse at the peak must go on from the present size instead of jumping back to 1.
  impact.play();
  expect(group?.scale.x).toBeCloseTo(1.075, 3);
  run(0.3);
  expect(group?.scale.x).toBe(1);
});
