import { keysOf } from '../../core/Tables.ts';
import type { TuningField } from '../../core/TuningStore.ts';

export interface TunerSliderSpec<Values> {
  /** Begins with the title of the group: "Timer X". */
  readonly name: string;
  readonly label: string;
  readonly min: number;
  readonly max: number;
  readonly step: number;
  readonly get: (values: Readonly<Values>) => number;
  readonly set: (values: Values, value: number) => void;
}

export interface TunerGroup<Values> {
  readonly title: string;
  readonly sliders: readonly TunerSliderSpec<Values>[];
}

/** A slider's label, and its step, which is 1 by default. */
type SliderRow = string | readonly [label: string, step: number];

/**
 * Creates sliders for fields of one group of a tuning record, in the order of `rows`. `fields` is the group in the
 * record's table, which holds the ranges.
 */
export function createTunerSliders<Group extends string, Field extends string>(
  title: string,
  group: Group,
  fields: Readonly<Record<NoInfer<Field>, TuningField>>,
  rows: Readonly<Record<Field, SliderRow>>,
): TunerGroup<Record<Group, Record<Field, number>>> {
  const sliders = keysOf(rows).map((field) => {
    const row = rows[field];
    const [label, step] = typeof row === 'string' ? [row, 1] : row;
    const { min, max } = fields[field];
    return {
      name: `${title} ${label}`,
      label,
      min,
      max,
      step,
      get: (values: Readonly<Record<Group, Record<Field, number>>>) => values[group][field],
      set: (values: Record<Group, Record<Field, number>>, value: number) => {
        values[group][field] = value;
      },
    };
  });
  return { title, sliders };
}
