/*
 * Makes the message that shares a yearly bill: the user's and the firm's ids go into the address,
 * and a missing value leaves its name with nothing after the equals sign.
 */
import type { PersonInfo } from '@/api/record/bill'
import { shareAddress } from '@/commons/address/addresses'
import { firmId, root } from '@/commons/root'
import type { ShareMessage } from '@/components/share/shareTargets'

export function cardToShare({ thumbnail = '' }: PersonInfo, year: number): ShareMessage {
  const { id, headPortraitPath } = root.global.currentUser ?? {}
  const query = Object.entries({ id: firmId(), personId: id, bgUrl: headPortraitPath, type: 1 })
  return {
    businessType: 11,
    title: `您的${year}年度账单已出炉, 快来查收!`,
    description: '在学习的旅途，遇见更好的自己',
    thumb: thumbnail,
    url: shareAddress({
      page: `/#/studybill?${query.map(([name, value]) => `${name}=${inQuery(value)}`).join('&')}`,
      screen: '/profile/mystudybill',
    }),
  }
}

/** Only what would end the value: the page that reads it takes the rest as it stands. */
function inQuery(value: string | number | null | undefined): string {
  // The percent sign is among them, or a `%23` already in a path would be read as `#`. The
  // question mark in `1.png?x=1` stays.
  return String(value ?? '').replace(/[#&+%\s]/g, encodeURIComponent)
}
