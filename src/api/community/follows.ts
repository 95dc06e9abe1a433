import { inPath } from '@/commons/address/inPath'
import { promised, request } from '@/commons/request'

const follows = 'api/v1/ask-bar/attention'

/** Gives the id by which the follow is taken back. 1 an expert, 2 a topic; posts have their `followCodes`. */
export async function addFollow(businessId: string, businessType: number): Promise<string> {
  return (await promised(request.post<{ id: string }>(follows, { businessId, businessType }))).id
}

export async function deleteFollow(followId: string): Promise<void> {
  await request.delete(`${follows}/${inPath(followId)}`)
}
