import { expect, it, vi } from 'vitest';
import { RunEventBus } from '../../../src/game/tutorials/RunEventBus.ts';

const EVENT = { levelId: 'level-1' };

it('calls a handler once, however often it subscribed, and no more after that', () => {
  const bus = new RunEventBus();
  const handler = vi.fn();
  const unsubscribe = bus.subscribe(handler);
  bus.subscribe(handler);
  bus.emit('run:started', EVENT);
  unsubscribe();
  unsubscribe();
  bus.emit('run:started', EVENT);
  expect(handler).toHaveBeenCalledExactlyOnceWith('run:started', EVENT);
});

it('finishes an event with those who listened when it began', () => {
  const bus = new RunEventBus();
  const calls: string[] = [];
  bus.subscribe((type) => {
    calls.push(`first ${type}`);
    if (type !== 'run:started') return;
    unsubscribeSecond();
    bus.subscribe((late) => calls.push(`late ${late}`));
    bus.emit('run:completed', EVENT);
  });
  const unsubscribeSecond = bus.subscribe((type) => calls.push(`second ${type}`));
  bus.emit('run:started', EVENT);
  expect(calls).toEqual(['first run:started', 'first run:completed', 'late run:completed', 'second run:started']);
});

it('tells all others too when one of them fails', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const bus = new RunEventBus();
  const other = vi.fn();
  bus.subscribe(() => {
    throw new Error('Lost.');
  });
  bus.subscribe(other);
  bus.emit('run:started', EVENT);
  bus.emit('run:completed', EVENT);
  expect([other.mock.calls.length, error.mock.calls.length]).toEqual([2, 1]);
  error.mockRestore();
});
