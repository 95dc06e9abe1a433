import type { Component } from 'vue'
import type { Page, PagedList, PageQuery } from './usePagedList'

type Value = string | number

/** What a list is narrowed to and how it is ordered, under the names that its request has for them. */
export type ListChoices = Record<string, Value>

/** The first option is the one to begin with, and leaves nothing out. */
export type ListFilter<Chosen = Value> = {
  label: string
  options: readonly { value: Chosen; text: string }[]
}

/** The values of a filter with their words, in the same order. */
export function optionsOf<const Chosen extends Value>(
  values: readonly Chosen[],
  words: Readonly<Record<number, string>>,
): { value: Chosen; text: string }[] {
  return values.map((value, at) => ({ value, text: words[at]! }))
}

/** By time, from one end or the other. */
export type ListOrder<Chosen = Value> = {
  label: string
  newestFirst: Chosen
  oldestFirst: Chosen
  beginsWithOldest?: boolean
}

type Filters<Choices> = { [Name in keyof Choices]: ListFilter<Choices[Name]> | ListOrder<Choices[Name]> }

/** What can be done with a row, beside opening it. */
export type RowAction = { text: string; color: string; icon?: Component; run: () => unknown }

/** One kind of thing in a list: where its rows come from, what one tells, and what can be done with it. */
export type ListKind<Row extends { id: string }, Card = unknown> = {
  /** On its tab, where a screen has several lists. */
  name?: string
  pageSize?: number
  fetch(query: PageQuery & ListChoices): Promise<Page<Row>>
  filters?: Filters<ListChoices>
  /** What the learner looks for goes with the request under this name. */
  search?: { name: string; placeholder: string }
  /** Puts all rows in the order to read in, whenever some have come. */
  arrange?(rows: Row[]): Row[]
  cardOf(row: Row): Card
  open(row: Row, list: PagedList<Row>): unknown
  actionsOf?(row: Row, list: PagedList<Row>): RowAction[]
  /** For a learner who finds nothing. */
  wayOn?: { text: string; open: () => unknown }
}

/** A `ListKind` with filters that fit the request. */
export type TypedKind<Row extends { id: string }, Card, Choices> = Omit<
  ListKind<Row, Card>,
  'fetch' | 'filters' | 'search'
> & {
  fetch: (query: PageQuery & Choices) => Promise<Page<Row>>
  filters?: Partial<Filters<Omit<Choices, keyof PageQuery>>>
  search?: { name: keyof Choices & string; placeholder: string }
}

/** Gives the kind back. The compiler sees to it that its parts fit together. */
export function listKind<Row extends { id: string }, Card, Choices = object>(
  kind: TypedKind<Row, Card, Choices>,
): ListKind<Row, Card> {
  return kind as ListKind<Row, Card>
}
