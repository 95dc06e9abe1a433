import { startPlugin } from '@/commons/plugin'

/* Whom the push service reaches on this phone. */

/** Nobody is signed in any more: no badge, no notifications, no push. */
export function cleanJpushService(): void {
  clearNotifications()
  startPlugin('pushPlugin_stopPush')
}

/** They are for whoever was signed in when they came. */
export function clearNotifications(): void {
  startPlugin('pushPlugin_setApplicationIconBadgeNumber', { params: 0 })
  startPlugin('pushPlugin_setBadge', { params: 0 })
  startPlugin('pushPlugin_clearLocalNotifications')
  startPlugin('clearNotificationsAndIconBadges')
}

export function resumeJpushService(): void {
  startPlugin('pushPlugin_resumePush')
}

/** Files the learner under firm and person, so that push messages find them. */
export function onTagsWithAlias(rootOrganizationId: string, userId: string): void {
  const tag = (id: string): string => String(id).replace(/-/g, '_')
  startPlugin('pushPlugin_setTagsWithAlias', {
    params: { tags: [tag(rootOrganizationId)], alias: tag(userId) },
    failed: (failure) => console.warn(failure),
  })
}
