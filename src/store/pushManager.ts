import { isAndroid } from '@/commons/env'
import { commonsStrings } from '@/commons/i18n'
import { showMessageBox } from '@/commons/messageBox'
import { newWish } from '@/commons/navigation/wishes'
import { startPlugin } from '@/commons/plugin'
import { tellTrouble } from '@/commons/plugin/trouble'

/** A notification that the learner opened, as the phone hands it over. */
export type Notification = {
  /** Android. */
  title?: string
  alert?: string
  extras?: { url?: string }
  /** iOS. */
  aps?: { alert?: string }
  url?: string
}

const registrationDelay = 1000
/** How often an empty registration id is asked for again, as long as the app runs. */
let retriesLeft = 5

/** Starts the push service and listens for notifications that the learner opens. */
export function jPushInitial(): void {
  try {
    setTimeout(askForRegistration, registrationDelay)
    startPlugin('pushPlugin_Init')
    startPlugin('pushPlugin_setDebugMode', { params: false })
    startPlugin('pushPlugin_setStatisticsOpen', { params: true })
    startPlugin('pushPlugin_openNotificationCallback', {
      done: (notification: Notification | Event) => void keepNotification(recordOf(notification)),
    })
  } catch (error) {
    tellTrouble('极光推送:', error)
  }
}

/** The service registers the phone in its own time: until it has an id, it is asked again. */
function askForRegistration(): void {
  startPlugin('pushPlugin_getRegistrationID', {
    done: (registrationId: string) => {
      if (registrationId !== '' || retriesLeft === 0) return
      retriesLeft -= 1
      setTimeout(askForRegistration, registrationDelay)
    },
  })
}

/** On an iPhone, what the platform has sent may stand on the event itself. All of it counts: some say the same every day. */
function recordOf(notification: Notification | Event): Notification {
  if (!(notification instanceof Event)) return notification
  const usual = new Event('')
  return Object.fromEntries(Object.entries(notification).filter(([name]) => !(name in usual)))
}

/** The phone may hand over the same notification again, even after a restart: it counts once. */
async function keepNotification(notification: Notification): Promise<void> {
  const { useHomeStore } = await import('./home/home')
  const home = useHomeStore()
  if (JSON.stringify(notification) !== JSON.stringify(home.pushCacheMsg)) home.PUSH_CACAHE_MSG(notification)
}

/** Shows an opened notification; the learner may follow its link. */
export async function pushMsghander(notification: Notification | ''): Promise<void> {
  if (notification === '') return
  const { title, message, link } = contentOf(notification)
  const wantsToFollow = await showMessageBox({
    title: commonsStrings.settingspushMsgTitle,
    message: (await wordsOf(message)) || commonsStrings.settingspushMsgContent,
    allowHtml: true,
    cancel: true,
    closeOnOutsideTap: true,
    mustRead: true,
  })
  if (!wantsToFollow || !link) return
  newWish()
  const { jumpToUrl } = await import('./openLink')
  await jumpToUrl(link, { title })
}

/** The message may be laid out in HTML. Empty where no words are left of it. */
async function wordsOf(message = ''): Promise<string> {
  if (!/[<&]/.test(message)) return message
  const filter = await import('@/commons/html/xssFilter').catch(console.warn)
  const html = filter?.xssFilter(message) ?? ''
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  // In the box, a link would take the app's own page away: its words stay.
  for (const link of body.querySelectorAll('a')) link.replaceWith(...link.childNodes)
  return body.textContent.trim() && body.innerHTML
}

function contentOf({ alert, title, extras, aps, url }: Notification): {
  title?: string
  message?: string
  link?: string
} {
  if (isAndroid) return { title, message: alert, link: extras?.url }
  return aps ? { message: aps.alert, link: url } : {}
}
