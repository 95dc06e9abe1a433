import { ref } from 'vue'

export type Language = 'zh' | 'en'

type TextTree = { readonly [key: string]: Text }
type Text = string | readonly string[] | ((...values: never[]) => string) | TextTree

/**
 * The layout that the other language has to follow: same keys, any words. Texts that take values bear the `Mark`. With
 * `symbol`, the compiler lets nobody join them to other texts without their values: learners would read program text.
 */
export type SameKeys<T, Mark = unknown> = {
  readonly [K in keyof T]: T[K] extends string
    ? string
    : T[K] extends readonly string[]
      ? readonly string[]
      : T[K] extends (...values: infer Values) => string
        ? Mark & ((...values: Values) => string)
        : SameKeys<T[K], Mark>
}

/** The language that every text follows at once. */
export const language = ref<Language>('zh')

/**
 * The texts of an area in both languages: `studyStrings.tips.title` reads as the learner's language has it, and so does
 * `title` of a `tips` that a screen has held on to. Chinese fixes the keys; the compiler names each English text that is
 * missing or left over.
 */
export function defineTexts<const Chinese extends TextTree>({
  zh,
  en,
}: {
  zh: Chinese
  en: SameKeys<NoInfer<Chinese>>
}): SameKeys<Chinese, symbol> {
  return inBoth(zh, en as TextTree) as SameKeys<Chinese, symbol>
}

function inBoth(zh: TextTree, en: TextTree): TextTree {
  const texts = {}
  for (const [key, text] of Object.entries(zh)) {
    const isTree = typeof text === 'object' && !Array.isArray(text)
    const tree = isTree && inBoth(text as TextTree, en[key] as TextTree)
    Object.defineProperty(texts, key, {
      enumerable: true,
      get: () => tree || (language.value === 'zh' ? zh : en)[key],
    })
  }
  return texts
}

/** Puts values into the places "{0}", "{1}" ... of a text. */
export function fillIn(text: string, ...values: (string | number)[]): string {
  return text.replace(/\{(\d)\}/g, (place, index: string) => String(values[Number(index)] ?? place))
}

/** A fact and what it is called, as the learner's language joins them. */
export function labelled(label: string, text: string | number): string {
  return language.value === 'zh' ? `${label}：${text}` : `${label}: ${text}`
}

/** The English word for so many: "point" or "points". */
export function wordFor(count: number | string | undefined, one: string, many = `${one}s`): string {
  return Number(count) === 1 ? one : many
}

/** An English number of things: "1 point", "2 points". */
export function counted(count: number | string, one: string, many?: string): string {
  return `${count} ${wordFor(count, one, many)}`
}
