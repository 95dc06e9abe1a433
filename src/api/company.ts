import { request } from '@/commons/request'

const paths = {
  company: 'api/v1/system/company-sync/get-company-by-id',
  skin: 'api/v1/system/skin-config',
}

/** A firm's chosen skin: the number of a built-in one. */
export async function fetchSkinNumber(companyId: string): Promise<number> {
  return (await request.get<{ skin?: number }>(paths.company, { id: companyId }))?.skin ?? 1
}

/** JSON text of a skin that belongs to one home page alone. */
export async function fetchHomeSkin(homeConfigId: string): Promise<string | undefined> {
  const answer = await request.get<{ styles?: string }>(paths.skin, { homeConfigId, clientType: 2 })
  return answer?.styles
}
