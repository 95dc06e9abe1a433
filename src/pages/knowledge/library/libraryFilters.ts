import type { Category } from '@/api/categories'
import { getCompanyOrgs, getLibraryCategory, getSupplierList, getTeacherLevel } from '@/api/library'
import { shownOrganization } from '@/store/home/businessHome'

/** One way to narrow a library. The platform is asked with the id of the choice under the filter's name. */
export type LibraryFilter<Name extends string> = {
  name: Name
  /** What it says while nothing is chosen. */
  label: string
  /** What counts while nothing is chosen, where that is one of the choices. */
  usual?: string
  /** Those to choose from. One without a name stands for all. */
  read: () => Promise<Category[]>
  /** Some choices lie below others. */
  hasLevels?: boolean
}

const everything: Category = { id: '', name: '' }

/** `libraryCategory` names the catalogue. */
export const readCatalogue = (libraryCategory: string): Promise<Category[]> =>
  getLibraryCategory(libraryCategory, shownOrganization())

export const readLevels = (): Promise<Category[]> => getTeacherLevel(shownOrganization())

/** The firm's own id stands for all of its organisations. */
export async function readOrganizations(): Promise<Category[]> {
  const organizations = await getCompanyOrgs(shownOrganization())
  const firm = organizations.filter(({ depth }) => depth === 1).pop()
  return [{ id: firm?.id ?? '', name: '' }, ...organizations.filter(({ depth }) => depth === 2)]
}

export const readSuppliers = async (): Promise<Category[]> => [everything, ...(await getSupplierList())]
