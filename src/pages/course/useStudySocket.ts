import { h, onActivated, onMounted, onScopeDispose, readonly, ref, watch, type Ref } from 'vue'
import { useRouter } from 'vue-router'
import { getRuleForSocket, recordOf } from '@/api/rules'
import { closeMessageBox, showMessageBox } from '@/commons/messageBox'
import { goBack } from '@/commons/navigation/history'
import type { ScreenName } from '@/commons/navigation/screens'
import { backFromHere } from '@/commons/navigation/stillHere'
import { startPlugin } from '@/commons/plugin'
import { accessToken } from '@/commons/request'
import { root } from '@/commons/root'
import { settings } from '@/commons/settings'
import { useSocketIo } from '@/commons/socket'
import { askOnce } from '@/commons/session/askOnce'
import { showToast } from '@/commons/toast'
import { studyStrings } from './i18n'

/** What a course opens above its page: something to read, which a learner can be called away from ... */
const viewers: ScreenName[] = [
  'CoursePDF',
  'CourseUrl',
  'course-detail-photo',
  'reply',
  'subject-details-download',
]
/** ... or something to hand in, at which nobody is disturbed. */
const assignments: ScreenName[] = ['activity-exam', 'activity-research', 'workDetails']

/** What the platform tells a course page. */
const messages = { displaced: 1002, displacing: 1003, full: 1004 }

const secondsToRead = 5
/** By then, the platform has noticed that a line was lost. */
const pauseMilliseconds = 60_000

/**
 * Where the firm lets its people study on one device at a time, or only so many people at once, the platform watches
 * the open course pages. The line to it stands from the moment that the learner enters a course until they are neither
 * there nor on one of the course's own screens. `stop` clears the player.
 */
export function useStudySocket(stop: () => void): {
  /** The learner has opened a course elsewhere. */
  isDisplaced: Readonly<Ref<boolean>>
  /** The learner studies here again: the other device makes way. */
  takeOver: () => void
} {
  const { currentRoute } = useRouter()
  const isDisplaced = ref(false)
  const isOn = (screens: ScreenName[]): boolean => screens.includes(currentRoute.value.name as ScreenName)
  const isInCourse = (): boolean => isOn(['course-detail-index', ...viewers, ...assignments])

  const line = useSocketIo(
    () => ({
      address: `${settings().global.hostName}/course-study`,
      path: '/api/v1/ws',
      transports: ['websocket'],
      query: { token: accessToken() },
    }),
    (socket) => {
      let connections = 0
      socket.on('connect', () => (connections += 1))
      socket.on('message', ({ type }: { type?: number }) => {
        // After a lost network, the platform may count the lost line still, and take this page for a second one.
        const isCertain = connections <= 1
        if (type === messages.displaced) makeWay()
        else if (type === messages.full) void (isCertain ? leaveFullCourse() : comeAgainLater())
        else if (type === messages.displacing && isCertain) showToast(studyStrings.device.displacing)
      })
    },
  )

  /** The course goes on meanwhile. */
  let pause: ReturnType<typeof setTimeout> | undefined
  function comeAgainLater(): void {
    line.disconnect()
    pause = setTimeout(() => {
      pause = undefined
      void connect()
    }, pauseMilliseconds)
  }
  onScopeDispose(() => clearTimeout(pause))

  async function connect(): Promise<void> {
    if (pause) return
    // Without an answer the learner studies unwatched.
    const isWatched = await isStudyWatched().catch((failure: unknown) => console.warn(String(failure)))
    if (isWatched && isInCourse() && !isDisplaced.value) line.connect()
  }
  const enter = (): void => void (isDisplaced.value || connect())
  onMounted(enter)
  onActivated(enter)
  watch(currentRoute, () => isInCourse() || line.disconnect(), { flush: 'sync' })

  function takeOver(): void {
    isDisplaced.value = false
    void connect()
  }

  function makeWay(): void {
    isDisplaced.value = true
    line.disconnect()
    stop()
    startPlugin('colseNativePage')
    if (!isOn(assignments)) showToast(studyStrings.device.displaced)
    leadBack()
  }

  /** From a document or link to the page of its course, and no further. */
  function leadBack(): void {
    if (!isDisplaced.value || !isOn(viewers)) return
    watch(currentRoute, leadBack, { once: true })
    goBack()
  }

  async function leaveFullCourse(): Promise<void> {
    stop()
    const place = currentRoute.value
    const goBackFromHere = backFromHere()
    const secondsLeft = ref(secondsToRead)
    const timer = setInterval(() => {
      // The learner has left by another way, and the box has gone with the page.
      if (currentRoute.value !== place) return clearInterval(timer)
      stop() // The course may have come only now, and begun to play.
      if (secondsLeft.value) secondsLeft.value -= 1
      else leave()
    }, 1000)
    function leave(): void {
      clearInterval(timer)
      closeMessageBox()
      goBackFromHere()
    }
    await showMessageBox({
      message: () => h('span', [studyStrings.device.full, h('br'), `${secondsLeft.value}s`]),
    })
    leave()
  }

  return { isDisplaced: readonly(isDisplaced), takeOver }
}

async function isStudyWatched(): Promise<boolean> {
  const organizationId = root.global.currentUser?.organization.id ?? ''
  const rules = await askOnce(`study rules of ${organizationId}`, () =>
    getRuleForSocket(organizationId, ['ANTI_BRUSH_COURSE_MECHANISM', 'ONLINE_USER_NUMBER_CONTROL']),
  )
  const device = recordOf<{ enableUnique?: unknown }>(rules.ANTI_BRUSH_COURSE_MECHANISM)
  const limit = recordOf<{ courseDetailMaxNumber?: unknown }>(rules.ONLINE_USER_NUMBER_CONTROL)
  return Number(device?.enableUnique) === 1 || Number(limit?.courseDetailMaxNumber) > 0
}
