import { reactive } from 'vue'

/** What the home page tells its frame, whose header takes its colours from the banner that is shown. */
export const headerEffect = reactive({
  /** The banner's picture; empty where the page has none. */
  picture: '',
  /** How far the page is scrolled, in px. */
  scrolled: 0,
})
