import { loadVendor } from '@/commons/address/vendorScript'
import { tellDingTalk } from '@/commons/look/pageTitle'

/** Brings the script through which DingTalk hears the page's title, where the edition's settings name it. */
export async function followDingTalk(): Promise<void> {
  const script = import.meta.env.VITE_DINGTALK_SCRIPT
  if (!script) return
  await loadVendor(script, 'dd')
  tellDingTalk()
}
