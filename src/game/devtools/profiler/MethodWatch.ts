type MethodName<Owner> = {
  [Name in keyof Owner]: Owner[Name] extends (...args: never[]) => unknown ? Name : never;
}[keyof Owner];
type ArgumentsOf<Method> = Parameters<Extract<Method, (...args: never[]) => unknown>>;

/** Observes calls to an object's methods. `stop` restores the original methods. */
export class MethodWatch {
  private readonly restorers: (() => void)[] = [];

  /** `before` receives the arguments of each call; `after` runs when the call ends, even if it throws. */
  watch<Owner extends object, Name extends MethodName<Owner>>(
    owner: Owner,
    name: Name,
    before: (...args: ArgumentsOf<Owner[Name]>) => void,
    after?: () => void,
  ): void {
    const own = Object.getOwnPropertyDescriptor(owner, name);
    const method: unknown = owner[name];
    if (typeof method !== 'function') return;
    const value = (...args: ArgumentsOf<Owner[Name]>): unknown => {
      before(...args);
      try {
        return Reflect.apply(method, owner, args);
      } finally {
        after?.();
      }
    };
    Object.defineProperty(owner, name, { value, configurable: true, writable: true });
    this.restorers.push(() => {
      if (own) Object.defineProperty(owner, name, own);
      else Reflect.deleteProperty(owner, name);
    });
  }

  stop(): void {
    for (const restore of this.restorers.splice(0).reverse()) restore();
  }
}
