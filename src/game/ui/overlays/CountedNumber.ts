import type { Text } from 'pixi.js';
import { setTextFittedToWidth } from '../layout/TextFit.ts';
import { IntroPiece } from './IntroPiece.ts';
import type { Count } from './ResultsTimeline.ts';
import { countedValue, endOf } from './ResultsTimeline.ts';

export interface CountedNumberOptions {
  count: Count;
  maxWidth: number;
  /** Position of the right edge, for a number that grows to the left. Without it, the number stays centred. */
  right?: number;
}

/** A number that counts up from 0 to its value, and pulses when it gets there. */
export class CountedNumber extends IntroPiece {
  private value = 0;
  private format: (value: number) => string = String;
  private shownValue = Number.NaN;

  constructor(
    private readonly text: Text,
    private readonly counting: CountedNumberOptions,
  ) {
    const { count, right } = counting;
    if (right !== undefined) {
      text.anchor.x = 1;
      text.x = right;
    }
    super(text, { pulse: { startMs: endOf(count), lengthMs: 210, amplitude: 0.11 } });
  }

  countTo(value: number, format: (value: number) => string): void {
    this.value = value;
    this.format = format;
    this.shownValue = Number.NaN;
  }

  override showAt(introMs: number): void {
    super.showAt(introMs);
    const value = countedValue(introMs, this.counting.count, this.value);
    if (value === this.shownValue) return;
    this.shownValue = value;
    setTextFittedToWidth(this.text, this.format(value), this.counting.maxWidth);
  }
}
