/** `Object.keys` with the type of the table's keys. */
export function keysOf<Key extends string>(table: Readonly<Record<Key, unknown>>): readonly Key[] {
  return Object.keys(table) as Key[];
}

export function tableOf<Key extends string, Entry>(
  keys: readonly Key[],
  createEntry: (key: Key) => Entry,
): Record<Key, Entry> {
  return Object.fromEntries(keys.map((key) => [key, createEntry(key)])) as Record<Key, Entry>;
}
