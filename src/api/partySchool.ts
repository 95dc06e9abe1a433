import { request } from '@/commons/request'

/** Who wants a party school of their own, and how to reach them. */
export type PartySchoolRequest = {
  name: string
  company: string
  duty: string
  phone: string
  email?: string
  captcha: string
  /** Time stamp of the captcha picture. */
  rid: string
}

export async function submitPartyschoolAction(form: PartySchoolRequest): Promise<void> {
  await request.post('api/v1/system/partyschool/send', form)
}
