import type { Container } from 'pixi.js';
import { onPress } from './ButtonPress.ts';

/** The close buttons of everything that exists, and whatever else the back button closes. */
const closeActions = new Map<Container, () => void>();

/** Makes the node a close button, which the phone's back button presses too. */
export function onClosePress(node: Container, close: () => void, { peakScale = 1.05 } = {}): void {
  onPress(node, close, { peakScale });
  closeOnBack(node, close);
}

/** Lets the phone's back button close something that has no button of its own, as long as the node can be tapped. */
export function closeOnBack(node: Container, close: () => void): void {
  closeActions.set(node, close);
  node.once('destroyed', () => closeActions.delete(node));
}

/** Presses the close button that the player could tap now. Returns false if there is none. */
export function pressCloseButton(isTappable: (button: Container) => boolean): boolean {
  const close = [...closeActions].find(([button]) => isTappable(button))?.[1];
  close?.();
  return close !== undefined;
}
