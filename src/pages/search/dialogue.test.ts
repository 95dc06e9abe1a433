/*
 * Checks how replyOf turns an answer of the dialogue service into something the app can do. Each
 * row of the table is a single response with one action, wrapped as the service would send it, and
 * the last test covers answers that hold no action.
 */
import { expect, it } from 'vitest'
import type { DialogueAction, DialogueResponse } from '@/api/search'
import { replyOf } from './dialogue'

/**
 * The origin of a response is looked up here: 'talk' is built in, so its words are said even when
 * the action is a failure, while a failure of 'study' finds nothing.
 */
const skills = { talk: 'built', study: 'custom' }
const event = (func: string): DialogueAction => ({ type: 'event', custom_reply: `{"func":"${func}"}` })
const about = (...words: string[]) => ({
  slots: words.map((word) => ({ name: 'item', normalized_word: word })),
})

// The last three rows cover the choice of kind. Function 5 is translated to kind 3 and 17 to kind
// 4, but 2 has no translation and is itself the kind. The keyword is the last slot's word, '安全'
// and not '周老师', and empty without slots.
it.each<{ response: DialogueResponse & { action: DialogueAction }; reply: object }>([
  {
    response: { origin: 'study', schema: { intent: 'ASK_WHO' }, action: { type: 'satisfy', say: '同事' } },
    reply: { does: 'say', words: '同事' },
  },
  { response: { origin: 'study', action: { type: 'satisfy', say: '好' } }, reply: { does: 'nothing' } },
  {
    response: { origin: 'talk', action: { type: 'failure', say: '你好' } },
    reply: { does: 'say', words: '你好' },
  },
  { response: { origin: 'study', action: { type: 'failure' } }, reply: { does: 'findNothing' } },
  {
    response: { action: { type: 'clarify', refine_detail: { option_list: [{ option: '消防课程' }] } } },
    reply: { does: 'offer', options: ['消防课程'], sessionId: 's1' },
  },
  { response: { action: event('13') }, reply: { does: 'openCollections' } },
  { response: { action: event('14') }, reply: { does: 'openTasks' } },
  {
    response: { schema: about('周老师', '安全'), action: event('5') },
    reply: { does: 'search', kind: 3, keyword: '安全' },
  },
  { response: { action: event('17') }, reply: { does: 'search', kind: 4, keyword: '' } },
  { response: { action: event('2') }, reply: { does: 'search', kind: 2, keyword: '' } },
])('$response.origin $response.action.type leads to $reply', ({ response: { action, ...rest }, reply }) => {
  const answer = { result: { session_id: 's1', response_list: [{ ...rest, action_list: [action] }] } }
  expect(replyOf(answer, skills)).toEqual(reply)
})

it('an answer without a word is none', () => {
  expect(replyOf({}, skills)).toBeNull()
  expect(replyOf({ result: { response_list: [{ action_list: [] }] } }, skills)).toBeNull()
})
