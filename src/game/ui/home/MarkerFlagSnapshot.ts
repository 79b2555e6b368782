import { minOfNullable, wholeCount } from '../../core/Numbers.ts';

/** Tells whether a place on the screen needs the player's attention, and for how many things. */
export interface MarkerFlag {
  readonly id: string;
  readonly active: boolean;
  readonly count: number;
  /** When the flag may change by itself, in milliseconds since the epoch. */
  readonly nextRecheckAtMs: number | null;
}

/** All marker flags at one moment. */
export class MarkerFlagSnapshot {
  /** The earliest recheck of all flags. */
  readonly nextRecheckAtMs: number | null;
  private readonly flags: ReadonlyMap<string, MarkerFlag>;

  constructor(
    flags: readonly MarkerFlag[],
    /** Grows by 1 with each change. */
    readonly revision: number,
  ) {
    this.flags = new Map(flags.map((flag) => [flag.id, { ...flag, count: wholeCount(flag.count) }]));
    this.nextRecheckAtMs = flags.reduce<number | null>(
      (earliest, { nextRecheckAtMs }) => minOfNullable(earliest, nextRecheckAtMs),
      null,
    );
  }

  static empty(): MarkerFlagSnapshot {
    return new MarkerFlagSnapshot([], 0);
  }

  get(id: string): MarkerFlag {
    return this.flags.get(id) ?? { id, active: false, count: 0, nextRecheckAtMs: null };
  }

  isActive(id: string): boolean {
    return this.get(id).active;
  }

  count(id: string): number {
    return this.get(id).count;
  }

  entries(): MarkerFlag[] {
    return [...this.flags.values()];
  }
}
