import { askAssistant, fetchAssistantConfig, fetchSkillCategories, type SkillCategories } from '@/api/search'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { masked } from '@/commons/loadingMask'
import { ownId } from '@/commons/root'
import { askOnce } from '@/commons/session/askOnce'
import { useSearchStore } from '@/store/search/search'
import { replyOf, type Reply } from './dialogue'

/** The dialogue service, which understands what a learner asks for. */
export function useAssistant(): {
  /** Null when the learner has gone on meanwhile. To whoever still waits, it rejects where there is no answer. */
  ask: (words: string, sessionId?: string) => Promise<Reply | null>
  /** Whatever is under way comes too late; the next question learns the service's skills anew. */
  leave: () => void
} {
  const answers = new LatestAnswer()
  let skills: SkillCategories | undefined

  function ask(words: string, sessionId = ''): Promise<Reply | null> {
    const isLatest = answers.ask()
    return masked(async () => {
      const [known, { serviceId, version, botId }] = await Promise.all([
        skills ?? fetchSkillCategories(),
        askOnce('the assistant', fetchAssistantConfig),
      ])
      const answer = await askAssistant({
        log_id: Date.now(),
        version,
        service_id: serviceId,
        session_id: sessionId,
        request: {
          query: words,
          user_id: ownId(),
          hyper_params: { [botId]: { bernard_level: 0 } },
        },
        dialog_state: { contexts: { SYS_REMEMBERED_SKILLS: [botId] } },
      })
      useSearchStore().assistantActionQuest('answered', words)
      if (!isLatest()) return null
      skills = known
      const reply = replyOf(answer, known)
      if (!reply) throw new Error('The assistant has answered nothing.')
      return reply
    }).catch((failure: unknown) => {
      if (isLatest()) throw failure
      return null
    })
  }

  function leave(): void {
    answers.void()
    skills = undefined
  }

  return { ask, leave }
}
