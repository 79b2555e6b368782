import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { MovementInput } from '../../../src/game/engine/input/MovementInput.ts';

let input: MovementInput;

beforeEach(() => {
  input = new MovementInput();
  input.setJoystickEnabled(true);
});
afterEach(() => {
  input.dispose();
  vi.restoreAllMocks();
});

/** Returns whether the browser may still handle the key itself. */
function press(code: string, target: EventTarget = document.body, options: KeyboardEventInit = {}): boolean {
  return target.dispatchEvent(new KeyboardEvent('keydown', { code, bubbles: true, cancelable: true, ...options }));
}

function point(type: string, x: number, y: number, options: PointerEventInit = {}): void {
  document.body.dispatchEvent(
    new PointerEvent(type, { pointerId: 1, pointerType: 'touch', clientX: x, clientY: y, bubbles: true, ...options }),
  );
}

const direction = (): number[] => {
  const { x, y } = input.getMovementVector();
  return [Number(x.toFixed(2)), Number(y.toFixed(2))];
};

it('walks by keys: diagonals are no faster, opposite keys cancel', () => {
  expect(press('KeyD')).toBe(false);
  press('ArrowUp');
  expect(direction()).toEqual([0.71, -0.71]);
  press('KeyA');
  expect(direction()).toEqual([0, -1]);
});

it.each(['blur', 'keyup'])('forgets a held key on %s', (type) => {
  press('KeyD');
  window.dispatchEvent(new KeyboardEvent(type, { code: 'KeyD' }));
  expect(direction()).toEqual([0, 0]);
});

it('leaves keys to text fields and to the browser', () => {
  const field = document.createElement('input');
  document.body.append(field);
  expect(press('KeyA', field)).toBe(true);
  expect(press('KeyS', document.body, { ctrlKey: true })).toBe(true);
  expect(direction()).toEqual([0, 0]);
  field.remove();
});

it('steers by a drag that starts anywhere, and by nothing else', () => {
  point('pointerdown', 100, 300);
  point('pointermove', 105, 300);
  expect(direction(), 'a tap').toEqual([0, 0]);
  point('pointermove', 129, 300);
  expect(direction(), 'half way').toEqual([0.5, 0]);
  point('pointermove', 100, 416);
  expect(direction(), 'past the edge').toEqual([0, 1]);
  point('pointerdown', 10, 10, { pointerId: 2 });
  point('pointermove', 90, 10, { pointerId: 2 });
  point('pointerup', 90, 10, { pointerId: 2 });
  expect(direction(), 'a second finger').toEqual([0, 1]);
  point('pointerup', 100, 416);
  expect(direction(), 'let go').toEqual([0, 0]);
  for (const interruption of ['pointercancel', 'blur', 'visibilitychange']) {
    point('pointerdown', 100, 300);
    point('pointermove', 129, 300);
    point(interruption, 129, 300);
    expect(direction(), interruption).toEqual([0, 0]);
  }
  point('pointerdown', 100, 300, { pointerType: 'mouse', button: 2 });
  point('pointermove', 200, 300, { pointerType: 'mouse' });
  expect(direction(), 'the other mouse button').toEqual([0, 0]);
});

it('shows how to steer in the lower middle of the page, also once the phone is turned, or at the preview', () => {
  const showGesture = () => {
    const { x = 0, y = 0 } = input.getJoystickTutorialGestureAnchor() ?? {};
    const still = { directionX: 0, directionY: 0, alpha: 1, scale: 1, handAlpha: 1, handScale: 1 };
    input.setJoystickTutorialGesturePreview({ centerX: x, centerY: y, ...still, glowAlpha: 0, glowScale: 1 });
    return [x, y];
  };
  expect(showGesture()).toEqual([195, 684]);
  vi.spyOn(window, 'innerWidth', 'get').mockReturnValue(844);
  vi.spyOn(window, 'innerHeight', 'get').mockReturnValue(390);
  expect(showGesture()).toEqual([422, 230]);
  input.setJoystickPreviewVisible(true, { x: 100, y: 200 });
  expect(showGesture()).toEqual([100, 200]);
  input.setJoystickPreviewVisible(false);
  expect(showGesture()).toEqual([422, 230]);
  input.setJoystickPreviewVisible(true, { x: 100, y: 200 });
  point('pointerdown', 50, 50);
  point('pointerup', 50, 50);
  expect(showGesture(), 'a touch ends the preview').toEqual([422, 230]);
});

it('lets a script go before the joystick, and the joystick before the keys', () => {
  press('KeyD');
  point('pointerdown', 100, 300);
  point('pointermove', 42, 300);
  expect(direction()).toEqual([-1, 0]);
  input.setScriptedMovementVector({ x: 0, y: 0 });
  expect(direction()).toEqual([0, 0]);
  input.setScriptedMovementVector(null);
  expect(direction()).toEqual([-1, 0]);
  input.setJoystickEnabled(false);
  expect(direction()).toEqual([1, 0]);
});
