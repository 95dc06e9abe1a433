import type { LocationQuery } from 'vue-router'
import { takePartnerReturn } from '@/commons/address/partnerReturn'
import { suitStatusBar } from '@/commons/firmRule'
import { hasShell } from '@/commons/plugin'
import { accessToken } from '@/commons/request'
import { useLoginStore } from '@/store/account/login'
import { wantedPathOf } from './loginPath'

/** After every sign-in on the login page: on to where the learner was heading, which the page's address tells. */
export async function getSetting(login_method: string, query: LocationQuery): Promise<void> {
  void import('@/store/home/whichHome').then(({ askAhead }) => askAhead())
  await useLoginStore().getSettingAction({ login_method, loginPath: wantedPathOf(query) })
  // The login page has colours of its own.
  if (hasShell()) suitStatusBar().catch(console.warn)
  const partnerSite = takePartnerReturn(accessToken())
  if (partnerSite) location.href = partnerSite
}
