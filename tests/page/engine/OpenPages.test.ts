import { expect, test } from 'vitest';
import { OpenPages } from '../../../src/game/engine/page/OpenPages.ts';

test('a page that the player has left counts as closed until they come back to it', async () => {
  const [left, other] = [new OpenPages('left'), new OpenPages('other')];
  const isOpen = async () => (await other.list()).has(left.ownId);
  await expect.poll(isOpen).toBe(true);
  window.dispatchEvent(new PageTransitionEvent('pagehide'));
  await expect.poll(isOpen).toBe(false);
  window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  await expect.poll(isOpen).toBe(true);
});
