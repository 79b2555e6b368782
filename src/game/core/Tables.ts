/** The keys of a table whose type names them all, in their order. */
export function keysOf<Key extends string>(table: Readonly<Record<Key, unknown>>): readonly Key[] {
  return Object.keys(table) as Key[];
}

/** A table with an entry for every key. */
export function tableOf<Key extends string, Entry>(
  keys: readonly Key[],
  createEntry: (key: Key) => Entry,
): Record<Key, Entry> {
  return Object.fromEntries(keys.map((key) => [key, createEntry(key)])) as Record<Key, Entry>;
}
