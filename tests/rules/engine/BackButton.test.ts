import { afterEach, expect, it, vi } from 'vitest';
import { BackButton } from '../../../src/game/engine/page/BackButton.ts';
import { openPhone } from './PhoneStandIn.ts';

afterEach(() => vi.unstubAllGlobals());

it('of Android closes what is open in the game, and otherwise leaves the app as it is in the background', async () => {
  vi.stubGlobal('window', new EventTarget());
  const minimizeApp = vi.fn();
  const addListener = vi.fn<(options: unknown, press: () => void) => void>();
  openPhone('android', { App: { addListener, minimizeApp } });
  let isCaught = true;
  const onPress = vi.fn();
  new BackButton({ isCaught: () => isCaught, isTooSoon: () => false, onPress });
  await vi.waitFor(() => expect(addListener).toHaveBeenCalled(), 30_000);
  const press = addListener.mock.lastCall?.[1];

  press?.();
  expect([onPress.mock.calls.length, minimizeApp.mock.calls.length]).toEqual([1, 0]);
  isCaught = false;
  press?.();
  await vi.waitFor(() => expect(minimizeApp).toHaveBeenCalledOnce());
  expect(onPress).toHaveBeenCalledOnce();
});
