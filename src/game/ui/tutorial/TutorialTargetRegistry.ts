import type { TutorialTargetShape } from './TutorialTargetShape.ts';

export type TutorialTargetResolver = () => TutorialTargetShape | null;

/** Lets screens register the targets of tutorials by id, without exposing the controls themselves. */
export class TutorialTargetRegistry {
  private readonly resolvers = new Map<string, TutorialTargetResolver>();

  /** Returns a function that unregisters the target. It does nothing if another registration has replaced this one. */
  register(id: string, resolver: TutorialTargetResolver): () => void {
    this.resolvers.set(id, resolver);
    return () => {
      if (this.resolvers.get(id) === resolver) this.resolvers.delete(id);
    };
  }

  clear(): void {
    this.resolvers.clear();
  }

  /** Returns the current shape of a target. The shape is never cached, because controls move. */
  resolve(id: string | null | undefined): TutorialTargetShape | null {
    return this.resolvers.get(id ?? '')?.() ?? null;
  }
}
