/*
 * Turns a fixed set of providers, which may name one another as children, into one list of flags
 * for a screen. The constructor rejects duplicate ids, unknown children and cycles, so that the
 * recursion in `refresh` can rely on a sound graph. `refresh` is the one step that evaluates;
 * `snapshot` and `isDue` just read its last result. An owner can poll `isDue` with the time and
 * call `refresh` when it returns true or when its input has changed.
 */
import { finiteOrNull, minOfNullable } from '../../core/Numbers.ts';
import type { MarkerFlag } from './MarkerFlagSnapshot.ts';
import { MarkerFlagSnapshot } from './MarkerFlagSnapshot.ts';

/** Evaluates the marker of one place on the screen. Its count includes the counts of its children. */
export interface MarkerProvider<Input> {
  readonly id: string;
  readonly children?: readonly string[];
  /**
   * Without a `count`, an active marker counts as 1 and an inactive one as 0.
   */
  evaluate(input: Input): { active?: boolean; count?: number; nextRecheckAtMs?: number | null };
}

/** Evaluates the attention markers of a whole screen. */
export class MarkerManager<Input> {
  private readonly providers = new Map<string, MarkerProvider<Input>>();
  private current = MarkerFlagSnapshot.empty();
  /** The last flags as JSON, to detect changes. */
  private signature = '';

  constructor(providers: readonly MarkerProvider<Input>[]) {
    for (const provider of providers) {
      if (this.providers.has(provider.id)) throw new Error(`Duplicate marker provider "${provider.id}".`);
      this.providers.set(provider.id, provider);
    }
    // Has to come before the cycle check, which looks up each child and would fail on an unknown
    // one with a less helpful message.
    this.checkChildren();
    this.checkForCycles();
  }

  snapshot(): MarkerFlagSnapshot {
    return this.current;
  }

  /** Returns the previous snapshot if nothing has changed. */
  refresh(input: Input): MarkerFlagSnapshot {
    // Shared by the whole pass, so a provider that is both listed and a child of others is
    // evaluated once.
    const done = new Map<string, MarkerFlag>();
    const flags = [...this.providers.keys()]
      .map((id) => this.evaluate(id, input, done))
      .sort((a, b) => a.id.localeCompare(b.id));
    // The recheck times are part of the signature, so a new time alone also yields a new snapshot
    // and revision.
    const signature = JSON.stringify(flags);
    if (signature === this.signature) return this.current;
    this.signature = signature;
    this.current = new MarkerFlagSnapshot(flags, this.current.revision + 1);
    return this.current;
  }

  /**
   * Stays true once the time is reached, until `refresh` yields a later time or none.
   */
  isDue(now: number): boolean {
    const { nextRecheckAtMs } = this.current;
    return nextRecheckAtMs !== null && now >= nextRecheckAtMs;
  }

  private evaluate(id: string, input: Input, done: Map<string, MarkerFlag>): MarkerFlag {
    const known = done.get(id);
    if (known) return known;
    const provider = this.provider(id);
    const own = provider.evaluate(input);
    const flags = (provider.children ?? []).map((child) => this.evaluate(child, input, done));
    // A marker that is active without a count and has children with 2 and 3 gets 1 + 2 + 3 = 6. A
    // descendant reached through two children is counted twice.
    const count = flags.reduce(
      (sum, child) => sum + child.count,
      Math.max(0, Math.floor(own.count ?? (own.active ? 1 : 0))),
    );
    const flag: MarkerFlag = {
      id,
      active: own.active || count > 0 || flags.some(({ active }) => active),
      count,
      nextRecheckAtMs: flags.reduce<number | null>(
        (earliest, { nextRecheckAtMs }) => minOfNullable(earliest, nextRecheckAtMs),
        finiteOrNull(own.nextRecheckAtMs),
      ),
    };
    done.set(id, flag);
    return flag;
  }

  private provider(id: string): MarkerProvider<Input> {
    const provider = this.providers.get(id);
    if (!provider) throw new Error(`Marker provider "${id}" is not registered.`);
    return provider;
  }

  private checkChildren(): void {
    for (const { id, children = [] } of this.providers.values()) {
      const missing = children.find((child) => !this.providers.has(child));
      if (missing !== undefined) {
        throw new Error(`Marker provider "${id}" references missing child "${missing}".`);
      }
    }
  }

  /**
   * Walks depth first. `path` holds the ids above the current one, so meeting one of them again is
   * a cycle; `finished` lets two parents share a child without an error.
   */
  private checkForCycles(): void {
    const path = new Set<string>();
    const finished = new Set<string>();
    const walk = (id: string): void => {
      if (finished.has(id)) return;
      if (path.has(id)) throw new Error(`Marker provider graph contains a cycle at "${id}".`);
      path.add(id);
      for (const child of this.provider(id).children ?? []) walk(child);
      path.delete(id);
      finished.add(id);
    };
    for (const id of this.providers.keys()) walk(id);
  }
}
