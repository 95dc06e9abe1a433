import { defineComponent, h, inject, provide, type Component, type InjectionKey } from 'vue'
import { openScreen } from '@/commons/navigation/screens'

/**
 * Who has a class before them. A visitor came by a link of another platform: they take part like every learner, without
 * what belongs to the firm's own people.
 */
export type Audience = 'learner' | 'visitor'

const key: InjectionKey<Audience> = Symbol('audience')

export const useAudience = (): Audience => inject(key, 'learner')

/** A screen of a class, as visitors have it. */
export function forVisitors(load: () => Promise<{ default: Component }>): () => Promise<Component> {
  return async () => {
    const { default: screen } = await load()
    return defineComponent({
      name: `Visitor${(screen as { __name?: string }).__name}`,
      inheritAttrs: false,
      setup(_, { attrs }) {
        provide(key, 'visitor')
        return () => h(screen, { class: attrs.class, id: attrs.id ?? attrs.resourceId })
      },
    })
  }
}

const pagesOfVisitors = { todo: 'outTodo', calendar: 'outCalendar', info: 'outInfo' } as const

/** Opens another page of the class: a visitor's stay theirs. */
export function useClassPages(): (
  page: keyof typeof pagesOfVisitors,
  id: string,
  query?: Record<string, string>,
) => void {
  const audience = useAudience()
  return (page, id, query) =>
    void openScreen(audience === 'visitor' ? pagesOfVisitors[page] : page, { id }, { query })
}
