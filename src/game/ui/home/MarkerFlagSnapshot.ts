import { minOfNullable } from '../../core/Numbers.ts';

/** How much of the player's attention one place wants. */
export interface MarkerFlag {
  readonly id: string;
  readonly active: boolean;
  readonly count: number;
  /** When this may have changed by itself, in milliseconds since the epoch. */
  readonly nextRecheckAtMs: number | null;
}

/** All marker flags as they stood at one moment. */
export class MarkerFlagSnapshot {
  /** The earliest of its flags. */
  readonly nextRecheckAtMs: number | null;
  private readonly flags: ReadonlyMap<string, MarkerFlag>;

  constructor(flags: readonly MarkerFlag[]) {
    this.flags = new Map(flags.map((flag) => [flag.id, flag]));
    this.nextRecheckAtMs = flags.reduce<number | null>(
      (earliest, { nextRecheckAtMs }) => minOfNullable(earliest, nextRecheckAtMs),
      null,
    );
  }

  get(id: string): MarkerFlag {
    return this.flags.get(id) ?? { id, active: false, count: 0, nextRecheckAtMs: null };
  }

  count(id: string): number {
    return this.get(id).count;
  }
}
