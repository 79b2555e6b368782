/** What plays for a while: all of it is stepped together, and who is over leaves the list. */
export class MotionList<T> {
  /** The newest last. */
  readonly members: T[] = [];

  constructor(
    /** Moves a member on and tells whether it is over. It also hears how many newer ones there are. */
    private readonly step: (member: T, dt: number, newerCount: number) => boolean,
    private readonly release: (member: T) => void = () => {},
  ) {}

  /** Moves from the next update on, also when it comes in the middle of one. */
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

  /** Ends it early. */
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
