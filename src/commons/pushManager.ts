import { startPlugin } from './plugin'

/** Nobody is signed in any more: no badge, no notifications, no push. */
export function cleanJpushService(): void {
  startPlugin('pushPlugin_setApplicationIconBadgeNumber', { params: 0 })
  startPlugin('pushPlugin_setBadge', { params: 0 })
  startPlugin('pushPlugin_clearLocalNotifications')
  startPlugin('pushPlugin_stopPush')
}

export function resumeJpushService(): void {
  startPlugin('pushPlugin_resumePush')
}

/** Files the learner under firm and person, so that push messages find them. */
export function onTagsWithAlias(rootOrganizationId: string, userId: string): void {
  const tag = (id: string): string => id.replace(/-/g, '_')
  startPlugin('pushPlugin_setTagsWithAlias', {
    params: { tags: [tag(rootOrganizationId)], alias: tag(userId) },
    failed: (failure) => console.warn(failure),
  })
}

export function jPushInitial(): void {}

export async function pushMsghander(_notification: object): Promise<void> {}
