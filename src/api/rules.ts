import { decrypt } from '@/commons/session/crypto'
import { platformJson } from '@/commons/platformJson'
import { request, type RequestOptions } from '@/commons/request'
import { ruleTable, type RuleKey, type RuleRow, type RuleValue } from './ruleTable'

const paths = {
  ofOrganization: 'api/v1/system/rule-config/getkey',
  general: 'api/v1/system/rule-config/key',
  several: 'api/v1/system/rule-config/getkeys',
}

/** A rule as it travels: its value mostly as text, but some platforms send the number or the record itself. */
export type Rule = { value?: unknown; companyName?: string; organizationId?: string }

/** What a rule says that travels as JSON; null where it is unset. */
export function recordOf<Value>({ value }: Rule = {}): Value | null {
  if (value == null || value === '') return null
  return typeof value === 'string' ? platformJson(value) : (value as Value)
}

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

  const sent = travels === 'protected' && value ? decrypt(value as string) : value
  const read = typeof unset === 'string' ? String(sent ?? '') || null : recordOf({ value: sent })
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
