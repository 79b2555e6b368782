import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { HapticsService } from '../../../src/game/engine/page/HapticsService.ts';
import { openPhone } from './PhoneStandIn.ts';

const vibrate = vi.fn(async (_options: { duration: number }) => {});
const felt = (): number[] => vibrate.mock.calls.map(([{ duration }]) => duration);

function openPage(): void {
  vi.stubGlobal('document', { visibilityState: 'visible' });
  openPhone('ios', { Haptics: { vibrate } });
}

/** The first vibration waits until the code that talks to the phone is loaded. */
beforeAll(async () => {
  openPage();
  new HapticsService().cropHarvested();
  await vi.waitFor(() => expect(vibrate).toHaveBeenCalled(), 30_000);
});
beforeEach(() => {
  vi.useFakeTimers({ now: 1000 });
  vibrate.mockClear();
  openPage();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('plays a pattern as single vibrations with its pauses between', async () => {
  new HapticsService().backpackFull();
  await vi.advanceTimersByTimeAsync(64);
  expect(felt()).toEqual([25]);
  await vi.advanceTimersByTimeAsync(1);
  expect(felt()).toEqual([25, 25]);
});

it('drops what repeats too soon, but a refused vibration blocks nothing', async () => {
  const haptics = new HapticsService();
  haptics.setUserEnabled(false);
  haptics.cropHarvested();
  haptics.setUserEnabled(true);
  haptics.cropHarvested();
  vi.advanceTimersByTime(50);
  haptics.cropHarvested();
  vi.advanceTimersByTime(30);
  haptics.cropHarvested();
  await vi.advanceTimersByTimeAsync(0);
  expect(felt()).toEqual([3, 3]);
});

it('pulses longer and closer towards the end of the hold', async () => {
  const haptics = new HapticsService();
  haptics.extractionPulse(0.5);
  vi.advanceTimersByTime(162);
  haptics.extractionPulse(1);
  vi.advanceTimersByTime(1);
  haptics.extractionPulse(1);
  await vi.advanceTimersByTimeAsync(0);
  expect(felt()).toEqual([13, 22]);
});
