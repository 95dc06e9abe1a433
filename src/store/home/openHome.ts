import type { HomeEntry } from '@/api/home'

/**
 * The learner comes to the home page, or back to it: what the last visit showed stands at once. Within a minute only
 * the unread messages are counted again; after that, new content replaces the old in place.
 */
export async function openHome(): Promise<void> {}

/** Everything anew: the learner pulled the page down, or tries again after a failure. */
export async function reloadHome(): Promise<void> {}

/** Another organisation's home, or a business unit's: the former one is gone at once. */
export async function switchHome(home: HomeEntry): Promise<void> {
  void home
}
