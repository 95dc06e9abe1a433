import { approvals } from './approvals'
import { papers } from './papers'
import { reports } from './reports'
import { surveys } from './surveys'
import type { TodoKind } from './todo'
import { works } from './works'

/** In the order of the tabs. */
export const todoKinds: TodoKind<{ id: string }>[] = [surveys, papers, works, reports, approvals]
