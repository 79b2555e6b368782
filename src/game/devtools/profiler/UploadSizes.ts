/** Returns the size of a `bufferData` call in bytes. The call takes either a size or the data. */
export function bufferDataBytes(data: unknown): number {
  return Math.max(0, typeof data === 'number' ? data : byteLength(data));
}

/** Returns the size of a `bufferSubData` call in bytes. The call counts in elements of the data. */
export function bufferSubDataBytes(data: unknown, count?: unknown): number {
  if (typeof count !== 'number' || !ArrayBuffer.isView(data) || data instanceof DataView) return byteLength(data);
  return Math.max(0, count) * (data as Uint8Array).BYTES_PER_ELEMENT;
}

function byteLength(data: unknown): number {
  return ArrayBuffer.isView(data) || data instanceof ArrayBuffer ? data.byteLength : 0;
}
