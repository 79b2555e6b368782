/** Returns whether the element needs the keyboard for itself, such as a text field, a list or a slider. */
export function takesKeyboard(target: EventTarget | null): boolean {
  if (!(target instanceof HTMLElement)) return false;
  return target.isContentEditable || ['INPUT', 'TEXTAREA', 'SELECT'].includes(target.tagName);
}

export function isTextInputFocused(): boolean {
  return takesKeyboard(document.activeElement);
}
