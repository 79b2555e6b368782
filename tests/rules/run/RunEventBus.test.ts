/*
 * Checks the delivery rules of the run event bus with handlers that unsubscribe, subscribe, emit
 * and throw while an event is under way. An emit reaches those who were subscribed when it began,
 * and a handler that throws costs neither the others nor the sender anything.
 */
import { expect, it, vi } from 'vitest';
import { RunEventBus } from '../../../src/game/tutorials/RunEventBus.ts';

const PAYLOAD = { levelId: 'level-1' };

it('calls a handler once, however often it subscribed, and no more after that', () => {
  const bus = new RunEventBus();
  const handler = vi.fn();
  const unsubscribe = bus.subscribe(handler);
  bus.subscribe(handler);
  bus.emit('run:started', PAYLOAD);
  unsubscribe();
  unsubscribe();
  bus.emit('run:started', PAYLOAD);
  expect(handler).toHaveBeenCalledExactlyOnceWith({ type: 'run:started', payload: PAYLOAD });
});

it('finishes an event with those who listened when it began', () => {
  const bus = new RunEventBus();
  const calls: string[] = [];
  bus.subscribe(({ type }) => {
    calls.push(`first ${type}`);
    if (type !== 'run:started') return;
    // The constant is assigned further down, which works because this handler first runs at the
    // emit after it.
    unsubscribeSecond();
    bus.subscribe((late) => calls.push(`late ${late.type}`));
    bus.emit('run:completed', PAYLOAD);
  });
  const unsubscribeSecond = bus.subscribe(({ type }) => calls.push(`second ${type}`));
  bus.emit('run:started', PAYLOAD);
  // The nested event starts after the second handler left and the late one joined, so it goes to
  // first and late. Then the outer event resumes with its old audience: second still hears it,
  // late does not.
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
  bus.emit('run:started', PAYLOAD);
  bus.emit('run:completed', PAYLOAD);
  // The failing handler throws at both events, yet only one error is logged.
  expect([other.mock.calls.length, error.mock.calls.length]).toEqual([2, 1]);
  error.mockRestore();
});
