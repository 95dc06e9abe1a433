import { decrypt } from '@/commons/session/crypto'
import { platformJson } from '@/commons/platformJson'
import { request, type RequestOptions } from '@/commons/request'
import { ruleTable, type RuleKey, type RuleRow, type RuleValue } from './ruleTable'

const paths = {
  ofOrganization: 'api/v1/system/rule-config/getkey',
  general: 'api/v1/system/rule-config/key',
  several: 'api/v1/system/rule-config/getkeys',
}

/** A rule as it travels. */
export type Rule = { value?: string; companyName?: string; organizationId?: string }

/** A rule as it reads, and the firm that has set it. */
export type ReadRule<Key extends RuleKey> = Omit<Rule, 'value'> & { value: RuleValue<Key> }

/** Screens and stores ask `firmRule`, which remembers the answer. */
export async function fetchFirmRule<Key extends RuleKey>(
  key: Key,
  organizationId: string,
  options?: RequestOptions,
): Promise<ReadRule<Key>> {
  const { travels, unset }: RuleRow = ruleTable[key]
  // A rule that nobody has set may come as nothing at all.
  const { value, ...firm } =
    (await (travels === 'general'
      ? request.get<Rule>(paths.general, { key }, options)
      : request.get<Rule>(paths.ofOrganization, { key, organizationId }, options))) ?? {}

  // A general rule may also come as the record itself.
  const valueOf = (sent: unknown): unknown =>
    typeof unset !== 'string' && typeof sent === 'string' ? platformJson(sent) : sent
  const read = value ? valueOf(travels === 'protected' ? decrypt(value) : value) : null
  // An emptied rule may also come as the text "null".
  return { value: (read ?? unset) as RuleValue<Key>, ...firm }
}

/** Several rules of an organisation at once, by their keys. */
export async function getRuleForSocket<Key extends string>(
  organizationId: string,
  keys: Key[],
): Promise<Partial<Record<Key, Rule>>> {
  return (await request.get(paths.several, { keys: keys.join(), organizationId })) ?? {}
}
