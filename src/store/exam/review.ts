import { fetchScoreDetail } from '@/api/exam'
import { isWritten } from '@/api/questionTypes'
import { isAnswered, paperOf, pointsOf, sumOf, type Paper, type Question } from './paper'

/** A paper with its answers and scores, as far as the exam's rules show them. */
export type Review = {
  paper: Paper
  /** In points; missing where the rules hide it. While something is still to be marked, what is sure already. */
  score?: number
  /** Known once all is marked, where the exam can be passed. */
  hasPassed?: boolean
  /** Missing where the rules hide them. */
  counts?: Record<Verdict, number>
}

export type Verdict = 'correct' | 'wrong' | 'unanswered' | 'unmarked'

/** "score-detail" shows the latest result of an exam, "answer-records" one attempt by its own id. */
export async function openReview(type: string, id: string): Promise<Review> {
  const answer = await fetchScoreDetail(type === 'answer-records' ? { examRecordId: id } : { examId: id })
  const paper = paperOf(answer)
  if (paper.showAnswerRule === -1 || paper.showAnswerRule === 10) return { paper }

  const counts = { correct: 0, wrong: 0, unanswered: 0, unmarked: 0 }
  for (const question of paper.questions) counts[verdictOf(question)] += 1
  const score = answer.examRecord?.score ?? sumOf(paper.questions.map(markedByItself))
  const isSure = !counts.unmarked && paper.passScore !== undefined
  return {
    paper,
    score: pointsOf(score),
    hasPassed: isSure ? score / 100 >= paper.passScore! : undefined,
    counts,
  }
}

/** A reading question is right when one of its answers earned something. */
export function verdictOf(question: Question): Verdict {
  const answered = (question.subs.length ? question.subs : [question]).filter(isAnswered)
  if (!answered.length) return 'unanswered'
  const scores = answered.map(({ answerRecord }) => answerRecord.score)
  if (scores.includes(null)) return 'unmarked'
  return scores.some((score) => Number(score) > 0) ? 'correct' : 'wrong'
}

/** While a teacher has still to mark the paper, fill-in questions and essays don't count. */
function markedByItself(question: Question): number {
  if (question.subs.length) return sumOf(question.subs.map(markedByItself))
  return isWritten(question) ? 0 : (question.answerRecord.score ?? 0)
}
