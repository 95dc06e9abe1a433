/** Of courses, knowledge items and whatever else is sorted. */
export type Category = { id: string; name: string; parentId?: string | null }

export type CategoryTree = Category & { children: CategoryTree[] }

/** Of a flat list, all categories below one, each with those below it. */
export function treeBelow(parentId: string, categories: readonly Category[]): CategoryTree[] {
  const below = new Map<string, CategoryTree[]>()
  for (const { id } of categories) below.set(String(id), [])
  const top: CategoryTree[] = []
  for (const category of categories) {
    const siblings =
      String(category.parentId) === String(parentId) ? top : below.get(String(category.parentId))
    siblings?.push({ ...category, children: below.get(String(category.id)) ?? [] })
  }
  return top
}
