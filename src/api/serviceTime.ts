import { request } from '@/commons/request'

/** The platform's clock, in milliseconds. */
export async function getServiceTime(): Promise<number> {
  return Number(await request.record<number | string>('api/v1/profile/getServiceTime'))
}
