/*
 * Keeps slider values that differ from their initial ones across page loads. The constructor puts
 * stored values into the sliders and then calls `onChange`. Later, `change` and `reset` set values
 * first and then go through `commit`, which stores the differences and tells the listeners.
 */
import { createLogger } from '../../core/Logger.ts';
import { StoredRecord } from '../../core/StoredRecord.ts';
import type { PlainObject } from '../../levels/FieldChecks.ts';
import { requireObject } from '../../levels/FieldChecks.ts';
import type { TunerGroup, TunerSliderSpec } from './TunerSliders.ts';

export interface TuningOptions {
  groups: readonly TunerGroup[];
  storageKey: string;
  /** Applies changed values to the layout. */
  onChange: () => void;
}

/** Values that a developer changed with sliders. The device stores only these; all others follow the game. */
export class Tuning {
  readonly groups: readonly TunerGroup[];
  private readonly sliders: ReadonlyMap<string, TunerSliderSpec>;
  private readonly stored: StoredRecord<PlainObject>;
  private readonly listeners: Set<() => void>;

  constructor({ groups, storageKey, onChange }: TuningOptions) {
    this.groups = groups;
    this.sliders = new Map(groups.flatMap(({ sliders }) => sliders.map((slider) => [slider.name, slider])));
    this.listeners = new Set([onChange]);
    this.stored = new StoredRecord({ key: storageKey, parse: parseChanges, logger: createLogger('Tuner') });
    for (const [name, value] of Object.entries(this.stored.read() ?? {})) {
      // A stored name that no longer has a slider is skipped, so renaming a slider drops its saved
      // value.
      const slider = this.sliders.get(name);
      if (slider) slider.value = Number(value);
    }
    onChange();
  }

  get(name: string): TunerSliderSpec {
    const slider = this.sliders.get(name);
    if (!slider) throw new Error(`There is no slider "${name}".`);
    return slider;
  }

  change(values: Readonly<Record<string, number>>): void {
    // All values are set before the one commit, so listeners run once per call and not once per
    // value.
    for (const [name, value] of Object.entries(values)) this.get(name).value = value;
    this.commit();
  }

  reset(): void {
    for (const slider of this.sliders.values()) slider.value = slider.initial;
    this.commit();
  }

  subscribe(listener: () => void): () => void {
    // Listeners form a set, so the same function added twice is called once.
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  private commit(): void {
    // With initial values 10 and 20 and current values 10 and 25, only the second is written.
    // After a reset the record is empty.
    const changed = [...this.sliders.values()].filter(({ value, initial }) => value !== initial);
    this.stored.write(Object.fromEntries(changed.map(({ name, value }) => [name, value])));
    for (const listener of this.listeners) listener();
  }
}

function parseChanges(stored: unknown): PlainObject {
  requireObject(stored, 'The stored tuning');
  return stored;
}
