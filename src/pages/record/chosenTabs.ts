import { reactive } from 'vue'

/** Who looks after one tab, looks after it the next time, too. */
export const chosenTabs = reactive({ tasks: 0, lives: 0 })
