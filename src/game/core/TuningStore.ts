import { clampOrMin } from './Numbers.ts';
import { createSafeLocalStorage } from './SafeStorage.ts';

export interface TuningField {
  readonly default: number;
  readonly min: number;
  readonly max: number;
  /** Rounded to a whole number. */
  readonly whole?: boolean;
}

type TuningGroup = { readonly [field: string]: TuningField };

/** The fields of a tuning record, each alone or in a group. Defaults, ranges and the developers' sliders come from it. */
export type TuningTable = { readonly [name: string]: TuningField | TuningGroup };

export type TuningRecord<Table extends TuningTable> = {
  -readonly [Name in keyof Table]: Table[Name] extends TuningField
    ? number
    : { -readonly [Field in keyof Table[Name]]: number };
};

interface TuningStoreOptions<Table extends TuningTable> {
  table: Table;
  storageKey: string;
  /** Updates a record stored by an older version, in place, before it is read. */
  migrate?: (stored: Record<string, unknown>) => void;
}

export interface TuningStore<Values> {
  /** Returns the current record itself. It is never edited, but replaced on every change. */
  get(): Readonly<Values>;
  /** `change` gets a copy of the record, which it may edit and return. */
  update(change: (copy: Values) => Values): void;
  reset(): void;
  /** Returns a function that ends the subscription. */
  subscribe(listener: () => void): () => void;
  exportJson(): string;
}

/** A record of numbers that developers change while the game runs, and that this device remembers. */
export function createTuningStore<Table extends TuningTable>({
  table,
  storageKey,
  migrate,
}: TuningStoreOptions<Table>): TuningStore<TuningRecord<Table>> {
  const storage = createSafeLocalStorage();
  const listeners = new Set<() => void>();
  let current = load();

  function load(): TuningRecord<Table> {
    try {
      const stored: unknown = JSON.parse(storage.get(storageKey) || 'null');
      if (stored === null) return readDefaults(table);
      const values = asRecord(stored);
      migrate?.(values);
      return mapFields(table, values, (field, value) => clampField(field, value === undefined ? field.default : value));
    } catch {
      return readDefaults(table);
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
    reset: () => replace(readDefaults(table)),
    subscribe(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    exportJson: () => JSON.stringify(current, null, 2),
  };
}

export function field(value: number, min: number, max: number): TuningField {
  return { default: value, min, max };
}

/** Defaults are not clamped: one may lie outside its own range until the first update. */
export function readDefaults<Table extends TuningTable>(table: Table): TuningRecord<Table> {
  return mapFields(table, {}, (field) => field.default);
}

/** A value that is not a finite number becomes the field's minimum. */
function clampField(field: TuningField, value: unknown): number {
  const clamped = clampOrMin(value, field.min, field.max);
  return field.whole ? Math.round(clamped) : clamped;
}

/** Builds exactly the table's fields; `values` may have others, which are left out. */
function mapFields<Table extends TuningTable>(
  table: Table,
  values: object,
  read: (field: TuningField, value: unknown) => number,
): TuningRecord<Table> {
  const given = asRecord(values);
  const entries = Object.entries(table).map(([name, entry]) => [
    name,
    isField(entry) ? read(entry, given[name]) : mapFields(entry, asRecord(given[name]), read),
  ]);
  return Object.fromEntries(entries);
}

function isField(entry: TuningField | TuningGroup): entry is TuningField {
  return typeof entry.default === 'number';
}

function asRecord(value: unknown): Record<string, unknown> {
  return typeof value === 'object' ? { ...value } : {};
}

/** Returns a new record with exactly the table's fields, each within its range. */
export function clampTuning<Table extends TuningTable>(table: Table, values: object): TuningRecord<Table> {
  return mapFields(table, values, clampField);
}
