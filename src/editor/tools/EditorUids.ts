let count = 0;

/** The end of a new thing's id: the time, and a number that keeps two of one millisecond apart. */
export function nextEditorUid(): string {
  count++;
  return `${Date.now().toString(36)}-${count}`;
}
