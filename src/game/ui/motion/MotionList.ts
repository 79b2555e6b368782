/** Updates its members together, and removes each one when it is over. */
export class MotionList<T> {
  /** Ordered from oldest to newest. */
  readonly members: T[] = [];

  constructor(
    /** Updates a member and returns whether it is over. `newerCount` is the number of members that were added later. */
    private readonly step: (member: T, dt: number, newerCount: number) => boolean,
    private readonly release: (member: T) => void = () => {},
  ) {}

  /** Adds a member. Its first step is in the next update, even if it is added during one. */
  add(member: T): void {
    this.members.push(member);
  }

  update(dt: number): void {
    const { members } = this;
    const newest = members.length - 1;
    for (let i = newest; i >= 0; i--) {
      const member = members[i];
      if (member !== undefined && this.step(member, dt, newest - i)) this.remove(member);
    }
  }

  remove(member: T): void {
    const index = this.members.lastIndexOf(member);
    if (index < 0) return;
    this.members.splice(index, 1);
    this.release(member);
  }

  clear(): void {
    for (const member of this.members.splice(0)) this.release(member);
  }
}
