import { fetchHomeSkin, fetchSkinNumber } from '@/api/company'
import { dynamicCss, initSkin, type Skin } from '@/commons/look/skin'
import { startPlugin } from '@/commons/plugin'
import { firmId } from '@/commons/root'
import { askOnce } from '@/commons/session/askOnce'
import { writeText } from '@/commons/storage'
import { useHomeStore } from './home'

/**
 * The colours of a home page: its own, or those of the firm's built-in skin. Those in force stay where there are none, or
 * when another home is shown by the time they come.
 */
export async function getSkinPeeler(homeConfigId: string): Promise<void> {
  const home = useHomeStore()
  const companyId = firmId()
  const [number, ownSkin] = await Promise.all([
    askOnce(`skin of ${companyId}`, () => fetchSkinNumber(companyId)),
    fetchHomeSkin(homeConfigId),
  ])
  const text = ownSkin || initSkin(number)
  if (!text || home.homeConfig !== homeConfigId) return
  const skin = JSON.parse(text) as Skin
  writeText('skinPeeler', text)
  dynamicCss(skin)
  startPlugin('transColor', { params: [text] })
  home.homeSkinPeeler = skin
}
