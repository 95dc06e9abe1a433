/**
 * Tasks of which each is begun once at a time. Whoever wants one that is still under way gets the same end:
 *
 *     const posts = new UnderWay<boolean>()
 *     const isPosted = await posts.join(text, () => post(text))
 */
export class UnderWay<Result> {
  private readonly tasks = new Map<string, Promise<Result>>()

  has(name: string): boolean {
    return this.tasks.has(name)
  }

  join(name: string, begin: () => Promise<Result>): Promise<Result> {
    const task = this.tasks.get(name) ?? begin().finally(() => this.tasks.delete(name))
    this.tasks.set(name, task)
    return task
  }
}
