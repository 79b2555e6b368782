import { clampOrMin } from '../../core/Numbers.ts';
import { keysOf } from '../../core/Tables.ts';

/** A slider's label, range, and step, which is 1 by default. */
type SliderRow = readonly [label: string, min: number, max: number, step?: number];

export interface TunerSliderSpec {
  /** Begins with the title of the group: "Timer X". */
  readonly name: string;
  readonly label: string;
  readonly min: number;
  readonly max: number;
  readonly step: number;
  readonly initial: number;
  /** Clamped to the range when it is set. */
  value: number;
}

export interface TunerGroup {
  readonly title: string;
  readonly sliders: readonly TunerSliderSpec[];
}

/** Creates sliders that change a record of numbers in place, so that the layout code does not depend on the tuner. */
export function createTunerSliders<Field extends string>(
  title: string,
  numbers: NoInfer<Record<Field, number>>,
  rows: Readonly<Record<Field, SliderRow>>,
): TunerGroup {
  const sliders = keysOf(rows).map((field) => {
    const [label, min, max, step = 1] = rows[field];
    return {
      name: `${title} ${label}`,
      label,
      min,
      max,
      step,
      initial: numbers[field],
      get value() {
        return numbers[field];
      },
      set value(value) {
        numbers[field] = clampOrMin(value, min, max);
      },
    };
  });
  return { title, sliders };
}
