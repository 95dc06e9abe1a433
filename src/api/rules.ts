import { decryptJson } from '@/commons/crypto'
import { request, type RequestOptions } from '@/commons/request'

const paths = {
  ofOrganization: 'api/v1/system/rule-config/getkey',
  plain: 'api/v1/system/rule-config/key',
  several: 'api/v1/system/rule-config/getkeys',
}

/** A setting that the platform's administrators make for a firm. */
export type Rule = { value?: string; companyName?: string }

export function fetchRuleOf(organizationId: string, key: string, options?: RequestOptions): Promise<Rule> {
  return request.get(paths.ofOrganization, { key, organizationId }, options)
}

/** Rules with a protected value: no value is an empty record. */
export async function fetchProtectedRule<T extends object>(
  organizationId: string,
  key: string,
): Promise<Partial<T>> {
  return decryptJson<T>((await fetchRuleOf(organizationId, key)).value)
}

export function fetchRule(key: string): Promise<Rule> {
  return request.get(paths.plain, { key })
}

/** Several rules of an organisation at once, by their keys. */
export function getRuleForSocket<Key extends string>(
  organizationId: string,
  keys: Key[],
): Promise<Partial<Record<Key, Rule>>> {
  return request.get(paths.several, { keys: keys.join(), organizationId })
}
