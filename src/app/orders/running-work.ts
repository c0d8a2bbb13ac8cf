/** Lets a second press join the work that the first one started for the same order. */
export class RunningWork<Result> {
  private readonly running = new Map<unknown, Promise<Result>>();

  join(id: unknown, start: () => Promise<Result>): Promise<Result> {
    const work = this.running.get(id) ?? start().finally(() => this.running.delete(id));
    this.running.set(id, work);
    return work;
  }
}
