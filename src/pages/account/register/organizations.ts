import { computed, ref, watch, type ComputedRef, type Ref } from 'vue'
import { getRootIdByName, type OrganizationNode } from '@/api/accountSetup'
import { showFailure } from '@/commons/failure'
import { firmRule } from '@/commons/firmRule'
import { masked } from '@/commons/loadingMask'
import { localforageKeys } from '@/commons/storage/localforageKeys'
import { readJson, removeStored } from '@/commons/storage'
import { showToast } from '@/commons/toast'
import { useOnce } from '@/commons/useOnce'
import { useLoginStore } from '@/store/account/login'
import { accountStrings } from '../i18n/accounts'

type Entry = Pick<OrganizationNode, 'id' | 'name' | 'code'>

export type Organizations = {
  /** From the firm itself down to the learner's place, which is the last one. */
  selectedOrg: Ref<Entry[]>
  choice: ComputedRef<Entry | undefined>
  popupVisible: Ref<boolean>
  orgLoading: Ref<boolean>
  /** The level that the sheet shows. */
  level: ComputedRef<OrganizationNode[]>
  open: () => Promise<unknown>
  choose: (entry: OrganizationNode) => Promise<void>
  /** Back to the level below an entry of the path. */
  returnTo: (index: number) => Promise<void>
}

/** A newcomer finds their place in the organisation of the firm that they have named, level by level. */
export function useOrganizations(companyName: Ref<string>): Organizations {
  const login = useLoginStore()
  const selectedOrg = ref<Entry[]>([])
  const popupVisible = ref(false)
  const orgLoading = ref(false)
  /** How many entries of the path stand above the level that is shown. */
  let above = 1

  watch(companyName, () => {
    selectedOrg.value = []
    popupVisible.value = false
  })

  /** Finds the firm while the sheet shows already. */
  let search: Promise<unknown> = Promise.resolve()

  const { run: open } = useOnce(async () => {
    const name = companyName.value.trim()
    if (!name) return showToast(accountStrings.rOrgCompanynameRequi)
    if (selectedOrg.value.length > 1) return void (popupVisible.value = true)
    try {
      if (showKept(name)) {
        popupVisible.value = true
        search = findRoot(name).then((isFound) => (popupVisible.value &&= isFound))
        await search
      } else {
        popupVisible.value = await masked(async () => (await findRoot(name)) && showLevel(0))
      }
    } catch (failure) {
      popupVisible.value = false
      showFailure(failure)
    }
  })

  /** Puts the firm itself at the head of the path, if it takes newcomers. */
  async function findRoot(name: string): Promise<boolean> {
    if (selectedOrg.value.length) return true
    const found = await getRootIdByName({ name })
    if (!found) return tell(accountStrings.rOrgNotFindOrg)
    const rule = await firmRule('REGISTER_CONFIG', { organizationId: found.id, anew: true })
    if (Number(rule.user_register ?? 1) === 0) return tell(accountStrings.registerCloseStr)
    // Another firm may have been named meanwhile.
    if (name !== companyName.value.trim()) return false
    selectedOrg.value = [{ ...found, name }]
    return true
  }

  function showKept(name: string): boolean {
    const key = localforageKeys.register.ROG_LIST
    const kept = readJson<{ rootName: string; list: OrganizationNode[] }>(key, 'sessionStorage')
    if (kept?.rootName !== name) {
      removeStored(key, 'sessionStorage')
      return false
    }
    login.SET_ORGANIZATION_LIST(kept.list)
    above = 1
    return true
  }

  /** Shows what lies below an entry of the path; false where nothing does, and the level before stays. */
  async function showLevel(index: number): Promise<boolean> {
    const { id, name } = selectedOrg.value[index]!
    const before = login.sOrganizationList
    orgLoading.value = true
    try {
      const count = await login.orgFindChildsByOrgId({ orgId: id, rootName: name })
      if (count) above = index + 1
      else login.SET_ORGANIZATION_LIST(before)
      return count > 0
    } finally {
      orgLoading.value = false
    }
  }

  async function choose(entry: OrganizationNode): Promise<void> {
    await search.catch(() => undefined)
    const before = selectedOrg.value
    // The firm was not found, or another one has been named.
    if (!before.length) return
    selectedOrg.value = [...before.slice(0, above), entry]
    try {
      const goesDeeper = entry.isParent && (await showLevel(above))
      if (!goesDeeper) popupVisible.value = false
    } catch (failure) {
      selectedOrg.value = before
      showFailure(failure)
    }
  }

  async function returnTo(index: number): Promise<void> {
    if (orgLoading.value || index === selectedOrg.value.length - 1) return
    const before = selectedOrg.value
    selectedOrg.value = before.slice(0, index + 1)
    try {
      if (index > 0 || !showKept(before[0]!.name)) await showLevel(index)
    } catch (failure) {
      selectedOrg.value = before
      showFailure(failure)
    }
  }

  return {
    selectedOrg,
    choice: computed(() => selectedOrg.value[selectedOrg.value.length - 1]),
    popupVisible,
    orgLoading,
    level: computed(() => login.sOrganizationList),
    open,
    choose,
    returnTo,
  }
}

function tell(message: string): false {
  showToast(message)
  return false
}
