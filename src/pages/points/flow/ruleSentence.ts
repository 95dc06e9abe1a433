import type { PointsRule, RuleGroup } from '@/api/points/rules'

/** Parts of the platform in the order in which the rules tell of them. */
const aspects = ['comment', 'bar', 'knowledge', 'userinfo', 'study', 'other']

/** Of each part its last group; others are not for learners. */
export function inOrder(groups: readonly RuleGroup[]): RuleGroup[] {
  const byAspect = new Map(groups.map((group) => [group.aspectType, group]))
  return aspects.flatMap((aspect) => byAspect.get(aspect) ?? [])
}

/** These tell first how often something has to happen, all others how many points it brings. */
const countFirst = [
  'bar_view_num',
  'bar_been_care',
  'bar_discuss_num',
  'bar_praise_num',
  'lib_view',
  'lib_collect',
  'lib_download',
]

/** Words and figures in turn, beginning with words. */
export function sentenceOf(rule: PointsRule): (string | number)[] {
  const { ruleKey, descFirst, descSecond, descThird, ruleNum = 0, ruleScore = 0 } = rule
  const [first, second] = countFirst.includes(ruleKey) ? [ruleNum, ruleScore] : [ruleScore, ruleNum]
  return [descFirst, first, descSecond, ...(descThird ? [second, descThird] : [])]
}
