import { inPath } from '@/commons/address/inPath'
import { request } from '@/commons/request'

const paths = { boards: (memberId: string) => `api/v1/dashboard/dashboard/${inPath(memberId)}` }

/** Figures of the firm that are published to a member. */
export type Board = { id: string; name: string }

export function dashList(memberId: string): Promise<Board[]> {
  return request.list(paths.boards(memberId))
}
