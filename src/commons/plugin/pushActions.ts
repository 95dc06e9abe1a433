/*
 * Passes the app's push requests on to the shell's push service, and the clearing of notifications
 * with their badges to an iOS object. Failures take two routes: rows marked `dispensable` leave
 * them to the log, while the registration ID and the tags catch them here and show the learner a
 * box.
 */
import type { Call } from './call'
import type { Table } from './row'
import { phoneShell, type PushService } from './shell'
import { tellTrouble } from './trouble'

/** Nobody stays signed in, or out, for want of push messages. */
const noPush = '推送:'

/** The push service. */
export const pushActions = {
  pushPlugin_Init: { android: () => phoneShell().push.init() },
  pushPlugin_setDebugMode: {
    both: ({ params: isOn }: Call<boolean>) => phoneShell().push.setDebugMode(isOn),
  },
  pushPlugin_setStatisticsOpen: {
    both: ({ params: isOn }: Call<boolean>) => phoneShell().push.setStatisticsOpen(isOn),
  },
  pushPlugin_setApplicationIconBadgeNumber: {
    both: ({ params: count }: Call<number>) => phoneShell().push.setApplicationIconBadgeNumber(count),
    dispensable: noPush,
  },
  pushPlugin_setBadge: {
    ios: ({ params: count }: Call<number>) => phoneShell().push.setBadge(count),
    dispensable: noPush,
  },
  /** Answers with each notification that the learner opens. */
  pushPlugin_openNotificationCallback: {
    android: ({ done }) => phoneShell().push.openNotification(done),
    // Each call adds another listener that nothing here removes, so a second call would report
    // every notification twice.
    ios: ({ done }) => {
      // Hands on the event's `detail`, or the event itself where `detail` is null or undefined.
      const hear = (event: Event): void => done((event as CustomEvent).detail ?? event)
      // A notification kept on `window` came before this listener, which would miss it, so it is
      // told first.
      if (window.firstNotification) hear(window.firstNotification)
      document.addEventListener('jpush.openNotification', hear)
    },
  },
  pushPlugin_getRegistrationID: {
    both: ({ done }) => {
      try {
        // The `try` covers what the call throws at once, not a later failure.
        phoneShell().push.getRegistrationID(done)
      } catch (error) {
        tellTrouble('获取极光推送的registrationID:', error)
      }
    },
  },
  pushPlugin_setTagsWithAlias: {
    both: ({ params, done, failed }: Call<Parameters<PushService['setTagsWithAlias']>[0]>) => {
      try {
        phoneShell().push.setTagsWithAlias(params, done, failed)
      } catch (error) {
        tellTrouble('推送:', error)
      }
    },
  },
  pushPlugin_stopPush: { both: () => phoneShell().push.stopPush(), dispensable: noPush },
  pushPlugin_resumePush: { both: () => phoneShell().push.resumePush(), dispensable: noPush },
  pushPlugin_clearLocalNotifications: {
    both: () => phoneShell().push.clearLocalNotifications(),
    dispensable: noPush,
  },
  clearNotificationsAndIconBadges: {
    ios: ['Utils.clearNotificationsAndIconBadges', () => []],
    dispensable: noPush,
  },
} satisfies Table
