/**
 * Learners move on faster than a slow network answers. Whoever asks takes a turn; when the answer comes, the turn
 * tells whether anyone has asked since:
 *
 *     const isLatest = answers.ask()
 *     const course = await fetchCourse(id)
 *     if (isLatest()) this.course = course
 */
export class LatestAnswer {
  private turn = 0

  ask(): () => boolean {
    const own = ++this.turn
    return () => own === this.turn
  }

  /** The screen was left or shows something else: whatever is under way comes too late. */
  void(): void {
    this.turn += 1
  }
}
