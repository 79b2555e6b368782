import type { Container } from 'pixi.js';
import { onPress } from './ButtonPress.ts';

/** The close buttons of everything that exists, and what they do. */
const closeActions = new Map<Container, () => void>();

/** Makes the node a close button, which the phone's back button presses too. */
export function onClosePress(node: Container, close: () => void, { peakScale = 1.05 } = {}): void {
  onPress(node, close, { peakScale });
  closeActions.set(node, close);
  node.once('destroyed', () => closeActions.delete(node));
}

/** Presses the close button that the player could tap now. Returns false if there is none. */
export function pressCloseButton(isTappable: (button: Container) => boolean): boolean {
  const close = [...closeActions].find(([button]) => isTappable(button))?.[1];
  close?.();
  return close !== undefined;
}
