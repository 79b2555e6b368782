let count = 0;

/** Returns a unique ending for a new thing's id: the time, and a counter for things of the same millisecond. */
export function nextEditorUid(): string {
  count++;
  return `${Date.now().toString(36)}-${count}`;
}
