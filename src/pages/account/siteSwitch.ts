import { onUnmounted, ref, watch, type Ref } from 'vue'
import { siteAddressAction } from '@/api/account'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { startPlugin } from '@/commons/plugin'
import { writeText } from '@/commons/storage'

const typingPauseMilliseconds = 1500

type SiteSwitch = {
  /** The site of the name in the field is not known yet: nothing may be sent to the site of another firm. */
  isSubmit: Ref<boolean>
  /** The name could not be looked up. */
  hasFailed: Ref<boolean>
  siteAddress: (companyName: string, pause?: number) => void
}

/** Where firms with sites of their own share the app, the firm's name in the form decides which one it talks to. */
export function useSiteSwitch(companyname: Ref<string>): SiteSwitch {
  const isSubmit = ref(false)
  const hasFailed = ref(false)
  const lookups = new LatestAnswer()
  let changeCNTimer: ReturnType<typeof setTimeout> | undefined

  // The name that stands in the field at first counts, too: the phone may remember it from one visit, and the site from
  // another.
  watch(
    companyname,
    (name, before) => siteAddress(name, before === undefined ? 0 : typingPauseMilliseconds),
    {
      immediate: true,
    },
  )
  onUnmounted(() => {
    clearTimeout(changeCNTimer)
    lookups.void()
  })

  function siteAddress(companyName: string, pause = 0): void {
    if (!window._isOpenChangeSite_) return
    clearTimeout(changeCNTimer)
    const isLatest = lookups.ask()
    const name = companyName.trim()
    isSubmit.value = !!name
    hasFailed.value = false
    if (name) changeCNTimer = setTimeout(() => void lookUp(name, isLatest), pause)
  }

  async function lookUp(name: string, isLatest: () => boolean): Promise<void> {
    window._app_url_temp_root = ''
    const site = await siteAddressAction(name).catch((failure: unknown) => {
      console.warn(String(failure))
      return undefined
    })
    if (!isLatest()) return

    if (site?.accessAddress) {
      window._app_url_temp_root = site.accessAddress
      writeText('_app_url_temp_root', site.accessAddress)
      writeText('app_siteId', site.id ?? '')
      tellCollector(site.id)
    }
    writeText('_app_url_temp_changeCompanyName', site?.accessAddress ? '1' : '0')
    startPlugin('storageSaveNativeCache')
    hasFailed.value = site === undefined
    isSubmit.value = false
  }

  return { isSubmit, hasFailed, siteAddress }
}

declare global {
  interface Window {
    /** A firm's own code may count visits by site. */
    _collect_data_mulit_site_compatible?: { modifySiteId: (id?: string) => void }
  }
}

function tellCollector(siteId?: string): void {
  try {
    window._collect_data_mulit_site_compatible?.modifySiteId(siteId)
  } catch (error) {
    console.warn(error)
  }
}
