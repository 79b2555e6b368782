import { clampOrMin } from './Numbers.ts';
import type { SafeStorage } from './SafeStorage.ts';
import { createSafeLocalStorage } from './SafeStorage.ts';

export interface TuningField {
  readonly default: number;
  readonly min: number;
  readonly max: number;
  /** Rounded to a whole number. */
  readonly whole?: boolean;
}

type TuningGroup = { readonly [field: string]: TuningField };

/** One line a field, alone or in a group. Defaults, clamps and the developer's sliders all read it. */
export type TuningTable = { readonly [name: string]: TuningField | TuningGroup };

export type TuningRecord<Table extends TuningTable> = {
  -readonly [Name in keyof Table]: Table[Name] extends TuningField
    ? number
    : { -readonly [Field in keyof Table[Name]]: number };
};

export interface TuningStoreOptions<Table extends TuningTable> {
  table: Table;
  storageKey: string;
  storage?: SafeStorage;
  /** May mend a record stored by an older version, in place, before it is read. */
  migrate?: (stored: Record<string, unknown>) => void;
}

export interface TuningStore<Values> {
  /** The current record itself: readers leave it as it is. It is replaced on every change, never edited. */
  get(): Readonly<Values>;
  /** The change may edit the copy it receives and hand it back. */
  update(change: (copy: Values) => Values): void;
  reset(): void;
  /** Gives the function that ends the subscription. */
  subscribe(listener: () => void): () => void;
  exportJson(): string;
}

/** A record of numbers that developers tune live and the device remembers. */
export function createTuningStore<Table extends TuningTable>({
  table,
  storageKey,
  storage = createSafeLocalStorage(),
  migrate,
}: TuningStoreOptions<Table>): TuningStore<TuningRecord<Table>> {
  const listeners = new Set<() => void>();
  let current = load();

  function load(): TuningRecord<Table> {
    try {
      const stored: unknown = JSON.parse(storage.get(storageKey) || 'null');
      if (stored === null) return defaultTuning(table);
      const values = asRecord(stored);
      migrate?.(values);
      return mapFields(table, values, (field, value) => clampField(field, value === undefined ? field.default : value));
    } catch {
      return defaultTuning(table);
    }
  }

  function replace(next: TuningRecord<Table>): void {
    current = next;
    storage.set(storageKey, JSON.stringify(next));
    for (const listener of [...listeners]) listener();
  }

  return {
    get: () => current,
    update: (change) => replace(clampTuning(table, change(structuredClone(current)))),
    reset: () => replace(defaultTuning(table)),
    subscribe(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    exportJson: () => JSON.stringify(current, null, 2),
  };
}

/** Builds exactly the table's fields; a value that is no finite number becomes the field's minimum. */
export function clampTuning<Table extends TuningTable>(table: Table, values: object): TuningRecord<Table> {
  return mapFields(table, asRecord(values), clampField);
}

/** The defaults as they stand in the table; one may lie outside its own range until the first update. */
function defaultTuning<Table extends TuningTable>(table: Table): TuningRecord<Table> {
  return mapFields(table, {}, (field) => field.default);
}

function clampField(field: TuningField, value: unknown): number {
  const clamped = clampOrMin(value, field.min, field.max);
  return field.whole ? Math.round(clamped) : clamped;
}

function mapFields<Table extends TuningTable>(
  table: Table,
  values: Record<string, unknown>,
  read: (field: TuningField, value: unknown) => number,
): TuningRecord<Table> {
  const entries = Object.entries(table).map(([name, entry]) => [
    name,
    isField(entry) ? read(entry, values[name]) : mapFields(entry, asRecord(values[name]), read),
  ]);
  return Object.fromEntries(entries);
}

function isField(entry: TuningField | TuningGroup): entry is TuningField {
  return typeof entry.default === 'number';
}

function asRecord(value: unknown): Record<string, unknown> {
  return typeof value === 'object' ? { ...value } : {};
}
