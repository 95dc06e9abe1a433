import { currentRoute } from '@/commons/navigation/history'

/** The learner has a paper before them: what other papers have left waits for its end. Results and old papers don't count. */
export const sitsExam = (): boolean => currentRoute().params.type === 'answer-paper'
