/*
 * Answers a typed sentence by testing it against fixed patterns, in order: greeting, question
 * about a person, thing to look for, broad subject, and otherwise failure. The first match
 * decides, so the order of the tests is part of the script. Nothing is remembered between calls
 * except the session id, which is handed back.
 */
import type { DialogueAction, DialogueAnswer, DialogueResponse } from '@/api/search'

export const botId = 'bot-study'
export const skills = { 'skill-talk': 'built', 'skill-study': 'custom' }

/** What the learner may ask for, with the code that tells the app to look for it. */
const wanted: [word: RegExp, func: string][] = [
  [/任务/, '14'],
  [/收藏/, '13'],
  [/直播/, '5'],
  [/课程/, '1'],
  [/专题/, '2'],
  [/考试/, '3'],
  [/调研|活动/, '4'],
  [/班级|培训班/, '6'],
  [/知识|资料|资源|文档/, '7'],
  [/赛事|比赛/, '12'],
  [/商品|积分/, '18'],
  [/专家|讲师/, '19'],
]

/** Words that say what to do, not what to look for. */
const fillers =
  /^(请|帮我|我想|我要|我能|我)*(打开|查一下|查下|查|找一下|找|看下|看|学|参加)?(什么|有什么|推荐我学的|热门的|相关的)*|(相关|老师|的|学习)+$/g

/** A dialogue service with a script. */
export function replyTo(query: string, sessionId: string): DialogueAnswer {
  // An empty session id gets a new one made from the clock; any other is returned unchanged.
  const answer = (response: DialogueResponse): DialogueAnswer => ({
    result: { session_id: sessionId || `dialogue-${Date.now()}`, response_list: [response] },
  })
  // `rest` is spread last, so a caller can replace the origin, as the greeting does.
  const act = (action: DialogueAction, rest: DialogueResponse = {}): DialogueAnswer =>
    answer({ origin: 'skill-study', action_list: [action], ...rest })

  if (/^(你好|您好|谢谢)/.test(query)) {
    return act({ type: 'satisfy', say: '你好，想学点什么？' }, { origin: 'skill-talk' })
  }
  // Tested before the kinds of things, or 讲师是谁 would be taken as a search for experts.
  const who = /^(.+?)是谁/.exec(query)?.[1]
  if (who) {
    const say = `${who}是我们的同事，在专家里可以找到。`
    return act({ type: 'satisfy', say }, { schema: { intent: 'ASK_WHO' } })
  }
  // The first pattern in the list wins: 直播课程 gives '5', not '1', and 课程 stays in the keyword.
  const [word, func] = wanted.find(([pattern]) => pattern.test(query)) ?? []
  if (word && func) {
    // 我想找消防的课程 loses 课程, then 我想找 at the start and 的 at the end, which leaves 消防. The fillers need
    // their `g` flag, as the start and the end are two separate matches.
    const keyword = query
      .replace(/(第一课|有什么)/g, '')
      .replace(word, '')
      .replace(fillers, '')
    // 有什么课程 leaves nothing, so the app is sent to the whole kind without a keyword.
    const slots = keyword ? [{ name: 'user_resource_item', normalized_word: keyword }] : []
    return act(
      { type: 'event', custom_reply: JSON.stringify({ func }) },
      { schema: { intent: 'FIND', slots } },
    )
  }
  // Reached only when no kind was named. Each option adds one, so choosing 安全课程 is answered by the
  // step above instead of asking again.
  if (/安全|消防|销售/.test(query)) {
    const options = ['课程', '考试', '直播'].map((kind) => ({ option: `${query}${kind}` }))
    return act({ type: 'clarify', say: '请选择', refine_detail: { option_list: options } })
  }
  return act({ type: 'failure', say: '我还不会回答这个问题' })
}
