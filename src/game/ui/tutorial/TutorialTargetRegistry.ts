import type { TutorialTargetShape } from './TutorialTargetShape.ts';

export type TutorialTargetResolver = () => TutorialTargetShape | null;

/** Where screens publish what tutorials may point at, by id, without handing out the controls themselves. */
export class TutorialTargetRegistry {
  private readonly resolvers = new Map<string, TutorialTargetResolver>();

  /** A second registration replaces the first, whose unregister function then does nothing. */
  register(id: string, resolver: TutorialTargetResolver): () => void {
    this.resolvers.set(id, resolver);
    return () => {
      if (this.resolvers.get(id) === resolver) this.resolvers.delete(id);
    };
  }

  /** Where the target is right now: asked anew each time, since controls move. */
  resolve(id: string | null | undefined): TutorialTargetShape | null {
    return this.resolvers.get(id ?? '')?.() ?? null;
  }
}
