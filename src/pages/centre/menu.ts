import type { MenuEntry, MenuGroup } from '@/api/centre/profile'
import type { Role } from '@/store/centre/profile'

/** What decides which entries a learner finds. */
export type Rights = {
  roles: Partial<Record<Role, boolean>>
  hasBoards: boolean
  isShowPellow: boolean
  outsidePlatform?: string
  isGameOff?: boolean
}

export type CentreMenu = {
  /** Title of the open tasks; empty where the firm doesn't show them. */
  tasks: string
  groups: MenuGroup[]
}

/** Keys under which firms put what is only for some. */
const roleKeys: Partial<Record<string, Role>> = {
  woshizhuanjia: 'expert',
  banwuguanli: 'headTeacher',
  woshijiangshi: 'lecturer',
  wodexiashu: 'supervisor',
  wodeshenpi: 'approver',
}

/** The firm's menu as one learner finds it: in its order, without what isn't for them. */
export function menuOf(groups: MenuGroup[], rights: Rights): CentreMenu {
  const tasks = groups.find(({ id }) => Number(id) === 0)
  const hasRoleGroup = groups.some(isRoleGroup)
  const shown = inOrder(groups)
    .filter((group) => group !== tasks && isGroupShown(group, rights))
    .map((group) => ({ ...group, childs: entriesOf(group, rights, hasRoleGroup) }))
    .filter(({ childs }) => childs.length)
  return { tasks: tasks?.isShow ? tasks.name : '', groups: shown }
}

export function isBannerGroup({ id }: MenuGroup): boolean {
  return Number(id) === 5
}

function isRoleGroup({ key }: MenuGroup): boolean {
  return key === 'profileMyRole'
}

/** Until the platform has told of any role, the firm's own word counts. */
function isGroupShown(group: MenuGroup, { roles }: Rights): boolean {
  const answers = Object.values(roles)
  return isRoleGroup(group) && answers.length ? answers.includes(true) : !!group.isShow
}

function entriesOf(group: MenuGroup, rights: Rights, hasRoleGroup: boolean): MenuEntry[] {
  const entries = group.childs ?? []
  if (isBannerGroup(group)) return inOrder(entries.filter(({ status }) => Number(status) === 1))
  return inOrder(entries, Number(group.id) === 4).filter((entry) => isEntryShown(entry, rights, hasRoleGroup))
}

function isEntryShown(
  { id, key, url = '', isShow = false }: MenuEntry,
  rights: Rights,
  hasRoleGroup: boolean,
): boolean {
  const { roles, hasBoards, isShowPellow, outsidePlatform, isGameOff } = rights
  if (url === '/my-iflow') return false
  if (url === '/profile/mypellow') return isShow && isShowPellow
  if (url === '/game') return isShow && !isGameOff
  if (id === '4-2') return isShow && hasBoards
  // Firms without a group for roles decide by themselves who finds what.
  if (!hasRoleGroup) return isShow
  if (id === '2-5' && outsidePlatform) return isShow && outsidePlatform === '3'
  const role = roleKeys[key || id]
  return (role && roles[role]) ?? isShow
}

/** As the firm has numbered them. In the last group, what bears no number yet comes after the first. */
function inOrder<Item extends { sort?: number | string }>(items: Item[], zeroIsLate = false): Item[] {
  const place = ({ sort }: Item): number => Number(sort ?? 0) || (zeroIsLate ? 0.1 : 0)
  return [...items].sort((one, other) => place(one) - place(other))
}
