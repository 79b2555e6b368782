/*
 * Keeps a running total and a maximum for a fixed list of figures, both starting at 0.
 */
import { tableOf } from '../../core/Tables.ts';

/** Sums up figures over frames and keeps the maximum of each. */
export class Tally<Figure extends string> {
  readonly total: Record<Figure, number>;
  readonly max: Record<Figure, number>;

  constructor(private readonly figures: readonly Figure[]) {
    this.total = tableOf(figures, () => 0);
    this.max = tableOf(figures, () => 0);
  }

  add(values: Readonly<Record<Figure, number>>): void {
    for (const figure of this.figures) {
      // Every listed figure must be present, since one undefined value would turn its total into
      // NaN for good.
      this.total[figure] += values[figure];
      this.max[figure] = Math.max(this.max[figure], values[figure]);
    }
  }
}
