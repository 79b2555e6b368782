import { clampOrMin } from '../../core/Numbers.ts';
import { keysOf } from '../../core/Tables.ts';

/** What the slider of a number is called, its range, and its step unless that is 1. */
type SliderRow = readonly [label: string, min: number, max: number, step?: number];

/** One number that a developer can change. */
export interface TunerSliderSpec {
  /** With that of its group: "Timer X". */
  readonly name: string;
  readonly label: string;
  readonly min: number;
  readonly max: number;
  readonly step: number;
  readonly initial: number;
  /** Held to the range. */
  value: number;
}

export interface TunerGroup {
  readonly title: string;
  readonly sliders: readonly TunerSliderSpec[];
}

/** Sliders that change a record of numbers in place: who lays something out by it knows of no tuner. */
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
