import { defineStore } from 'pinia'

/** Who looks after one tab of a list, looks after it the next time, too. */
export const useChosenTabs = defineStore('chosenTabs', {
  state: () => ({
    tasks: 0,
    lives: 0,
    todos: 0,
    collections: 0,
    community: 0,
    /** The id of a category; empty for all news. */
    news: '',
  }),
})
