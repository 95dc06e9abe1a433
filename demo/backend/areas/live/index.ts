/*
 * Serves live broadcasts: entering a room, a lecturer's own announcements, details, subscriptions,
 * and the live service with its stream. Routes of the platform find a room by broadcast id through
 * `rooms.find`, those of the live service by cast id through `roomOf`, which refuses with 404.
 * Someone who joins through `join-live` gets a name entry in the room, a token for its chat and
 * the address of the playlist, which in turn names the pieces to fetch. The state of a room lives
 * in `rooms`, so a command that pauses or ends a broadcast shows in the next answer here.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type {
  AttendeeJoin,
  DemandItem,
  GenseeAccess,
  GenseeBusinessItem,
  GenseeForm,
  GenseeRecord,
  GenseeSimple,
  LiveReview,
  RoomMember,
  RoomParams,
  RtcInfo,
} from '@/api/live'
import type { Summary } from '@/api/summaries'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { oneOf, only, someOf, type ById, type ByIds } from '../../lists.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { minute, timeOf } from '../../time.ts'
import { createTitles } from '../../titles.ts'
import { originOf } from '../../visitor.ts'
import { createCourses } from '../course/courses.ts'
import { createDeeds } from '../record/deeds.ts'
import { createAudience } from './audience.ts'
import { createBroadcasts, isHeldBy, worth, type Broadcast } from './broadcasts.ts'
import { createLiveRooms, platformStatus, type LiveRoom } from './rooms.ts'
import { findPiece, playlistAt, wholeLoop } from './stream.ts'

const service = '/api/v1/course-study/gensee-student'
const rtc = '/api/v1/live/rtc'
const notThere = 40318
const nameTaken = 40312
/** Opens every broadcast to visitors. */
const key = '8888'

/** How a room counts what comes with it, by the state that it has elsewhere: 1 done, 2 waits, 3 not finished, 4 begun. */
const stateInRoom = [0, 4, 1, 0, 1, 2, 3, 2]

type OfLive = { Querystring: { genseeId: string } }

/** Live broadcasts: the way in, what belongs to them, and the live service with its stream. */
export const area: Area = (app, demo) => {
  const { of, sessions } = demo
  // The code relies on `of` handing this same array to `createLiveRooms`: a broadcast pushed below
  // has to be found by `rooms.find`.
  const broadcasts = of(createBroadcasts)
  const rooms = of(createLiveRooms)
  const titles = of(createTitles)

  app.get<ByIds>('/api/v1/course-study/gensee/front/find-by-ids', (request): Summary[] =>
    someOf(rooms.listed(), request.query.ids).map((live) =>
      only(live, 'id', 'subject', 'coverPath', 'viewNumber', 'url', 'avgScore', 'genseeDesc'),
    ),
  )

  const audience = of(createAudience)
  /** Rooms of a test's own count for the broadcast that they are copies of. */
  const listedAs = ({ id }: Broadcast): Broadcast => oneOf(broadcasts, id.split('+')[0])
  /** Whoever holds a broadcast is there, but isn't its audience. */
  const watch = (member: DemoMember, { broadcast }: LiveRoom): void =>
    isHeldBy(member, broadcast)
      ? audience.visit(member, listedAs(broadcast))
      : audience.finish(member, listedAs(broadcast), Date.now())
  // Room states 3 and 4 both map to 2, so a paused broadcast still counts as on air.
  const isOnAir = (room: LiveRoom): boolean => platformStatus[room.status()] === 2

  /* The way in */

  app.get<ById>(`${service}/simple-detail/:id`, (request): GenseeSimple => {
    sessions.memberOf(request)
    return { genseeStatus: 3, liveType: rooms.find(request.params.id).broadcast.liveType }
  })
  app.post<{ Body: { genseeId: string } }>(`${service}/access`, (request): GenseeAccess => {
    const member = sessions.memberOf(request)
    const room = rooms.find(request.body.genseeId)
    const { broadcast } = room
    // Entering a room that hasn't begun or is over records a mere visit. While it is on air,
    // entering finishes it for a member, except for whoever holds it.
    if (isOnAir(room)) watch(member, room)
    else audience.visit(member, listedAs(broadcast))
    const isLecturer = isHeldBy(member, broadcast)
    // Most rooms are of the first kind, which nobody mentions.
    return { uid: rooms.uidOf(member), isLecturer, supplyType: broadcast.supplyType || undefined }
  })
  app.get<OfLive>('/api/v1/course-study/gensee/front/attendee-join-url', (request): AttendeeJoin => {
    // The link carries `join_` before the cast id, as in `join_cast-live-windows`. `findCast`
    // takes the id with or without it, so it can be sent back as it stands. The token is the `key`
    // that the `check` route compares.
    const { castId } = rooms.find(request.query.genseeId)
    return { attendeeJoinUrl: `${originOf(request)}/live?id=join_${castId}`, attendeeToken: key }
  })

  /* A lecturer's own broadcasts */

  function edit(broadcast: Partial<Broadcast>, form: GenseeForm): void {
    // A broadcast's own entry is left out, or saving it with its subject unchanged would be
    // refused as taken.
    const isTaken = broadcasts.some(({ id, subject }) => id !== broadcast.id && subject === form.subject)
    if (isTaken) refuse(nameTaken)
    // Just these fields come from the form, so an id or a holder sent along with it has no effect.
    const { subject, coverPath, genseeDesc } = form
    // Changes the object itself, which the list shares with a room already opened under the same
    // id. A room whose id has a `+` holds a copy from when it was first found, and keeps the old
    // values.
    Object.assign(broadcast, {
      subject,
      coverPath,
      genseeDesc,
      startTime: timeOf(form.startTime),
      estimateDuration: Number(form.estimateDuration),
      viewPerson: Number(form.viewPerson),
      viewPersonExternal: Number(form.viewPersonExternal),
      isDisplaySystem: Number(form.isDisplaySystem),
    })
  }
  app.post<{ Body: GenseeForm }>('/api/v1/course-study/gensee/student/establish-gensee', (request) => {
    const { id: releaseMemberId, fullName } = sessions.memberOf(request)
    // The id takes its number from the length of the list: with 12 broadcasts the next is
    // `live-own-12`. Removing entries from the list would make ids repeat.
    const broadcast = {
      id: `live-own-${broadcasts.length}`,
      releaseMemberId,
      liveType: 1,
      supplyType: 2,
      ...worth,
      avgScore: 0,
      viewNumber: 0,
      lecturers: [{ lecturerName: fullName }],
    } as Broadcast
    // Fills in the fields that the cast above passes over. It runs before the push, so a refused
    // form leaves no half-made broadcast in the list.
    edit(broadcast, request.body)
    broadcasts.push(broadcast)
    return { id: broadcast.id }
  })
  app.put<ById & { Body: GenseeForm }>(
    '/api/v1/course-study/gensee/student/basic-info-operate/:id',
    (request) => {
      sessions.memberOf(request)
      edit(oneOf(broadcasts, request.params.id), request.body)
      return { id: request.params.id }
    },
  )

  /* The broadcast and what belongs to it */

  app.get<ById>(`${service}/detail/:id`, (request): GenseeRecord => {
    sessions.memberOf(request)
    const { broadcast, castId, status } = rooms.find(request.params.id)
    const { supplyType, recordings, startTime, estimateDuration } = broadcast
    // Start and end are the planned ones: 90 minutes stay 90 minutes even if the lecturer runs
    // over. `rooms.listed` instead shifts both to fit the state of the room.
    return {
      ...only(broadcast, 'id', 'subject', 'liveType', 'coverPath', 'genseeDesc', 'lecturers', 'lecturerDesc'),
      ...only(broadcast, 'businessTopics', 'courseHour', 'avgScore', 'url'),
      ...only(broadcast, 'viewPerson', 'viewPersonExternal', 'isDisplaySystem'),
      startTime,
      estimateDuration,
      status: platformStatus[status()],
      endTime: startTime + estimateDuration * minute,
      // As the platform tells it.
      credit: String(broadcast.credit),
      isRecord: recordings ? 1 : 0,
      webCastId: supplyType === 2 ? castId : undefined,
    }
  })
  app.get<{ Querystring: { id: string } }>(`${service}/gensee-record-list`, (request) => {
    const { broadcast } = rooms.find(request.query.id)
    // `recordings` is a number, from which the items are made up: 2 gives `record-1` and
    // `record-2`, and a broadcast without it gives an empty list.
    const items = Array.from({ length: broadcast.recordings ?? 0 }, (_, at): DemandItem => ({
      id: `${broadcast.id}-recording-${at + 1}`,
      genseeId: broadcast.id,
      recordId: `record-${at + 1}`,
    }))
    return { items }
  })
  // Both paths do the same. Unlike `access`, they don't ask whether the room is on air, so one
  // that is over counts as watched, too.
  for (const path of ['access-record', 'external/access']) {
    app.post<{ Body: { genseeId: string } }>(`${service}/${path}`, (request) => {
      watch(sessions.memberOf(request), rooms.find(request.body.genseeId))
      return {}
    })
  }

  app.get<ById>(`${service}/business/:id`, (request): GenseeBusinessItem[] => {
    const member = sessions.memberOf(request)
    // A finish status is worked out for type 0 alone; with other types the field stays undefined.
    // A record status of 2 becomes 1 (done) by way of `stateInRoom`, and 1 becomes 4 (begun).
    return (rooms.find(request.params.id).broadcast.resources ?? []).map(([businessType, businessId]) => ({
      genseeBusiness: { businessType, businessId, businessName: titles.of(businessId) },
      finishStatus: businessType
        ? undefined
        : stateInRoom[of(createDeeds).of(member, businessId).finishStatus],
    }))
  })
  // The present broadcast is filtered out before the cut, so that four others remain where there
  // are enough.
  app.get<OfLive>(`${service}/relative-gensees`, (request) =>
    rooms
      .listed()
      .filter(({ id }) => id !== request.query.genseeId)
      .slice(0, 4)
      .map((live) => only(live, 'id', 'subject', 'coverPath')),
  )
  // `someOf` takes its ids as one string, the way queries bring them, hence the `join`.
  app.get<ById>(`${service}/course/:id`, (request): LiveReview[] =>
    someOf(of(createCourses).courses, rooms.find(request.params.id).broadcast.reviews?.join()).map(
      ({ id, name, coverPath }) => ({ id, name, coverPath }),
    ),
  )

  // Being a set, it doesn't change when somebody subscribes twice or cancels what they never had.
  // Ids aren't looked up among the broadcasts, so an unknown one simply has no subscription.
  const subscriptionsOf = perMember(() => new Set<string>())
  app.get<ById>(`${service}/sub-status/:id`, (request) => ({
    subStatus: subscriptionsOf(sessions.memberOf(request)).has(request.params.id),
  }))
  app.post<OfLive>(`${service}/sub`, (request) => {
    subscriptionsOf(sessions.memberOf(request)).add(request.query.genseeId)
    return { subStatus: true }
  })
  app.post<OfLive>(`${service}/cancelSub`, (request) => {
    subscriptionsOf(sessions.memberOf(request)).delete(request.query.genseeId)
    return { subStatus: false }
  })

  /* The live service, which knows visitors, too */

  const roomOf = (castId: string): LiveRoom => rooms.findCast(castId) ?? refuse(notThere, 404)

  app.get<{ Querystring: { id: string } }>(`${rtc}/get-room-members`, (request): RoomMember[] =>
    [...roomOf(request.query.id).names].map(([userId, nickname]) => ({ userId, nickname })),
  )
  app.get<ById>(`${rtc}/:id`, (request): RtcInfo => {
    const { broadcast, status } = roomOf(request.params.id)
    // The live service speaks in its own states, without `platformStatus`: a paused room is 4 here
    // and 2 in the detail.
    return { subject: broadcast.subject, preStartTime: broadcast.startTime, status: status() }
  })
  app.post<ById & { Body: { token: string } }>(`${rtc}/check/:id`, (request) => {
    const { names } = roomOf(request.params.id)
    // With two names in the room, the right token yields uid 3. The name itself is entered on
    // joining, not here.
    return request.body.token === key ? { uid: names.size + 1 } : null
  })
  app.post<ById & { Body: { userId?: string; nickname: string } }>(
    `${rtc}/join-live/:id`,
    (request): RoomParams => {
      const room = roomOf(request.params.id)
      const { userId: wanted = '', nickname } = request.body
      // With a `userId` sent along, the caller may be nobody the platform knows; without one, it
      // has to be a member. Of a visitor's id only the digits are kept, `guest-7` becoming `7`, so
      // it can't coincide with a member's, which begins with `room-`.
      const member = wanted ? sessions.visitorOf(request) : sessions.memberOf(request)
      // Visitors say who they are, and are none of the firm's people.
      const userId = member ? rooms.uidOf(member) : wanted.replace(/\D/g, '')
      // Joining again under the same id replaces the nickname and adds no second person.
      // `liveMute` finds visitors by these names.
      room.names.set(userId, nickname)
      if (member && isOnAir(room)) watch(member, room)
      // `chatroomId` has to be built just as the commands build it, or what the lecturer says
      // would reach nobody. `isOpenCamera` is 1 when the camera is off, the same way round as in
      // the `camera` event.
      return {
        userId,
        liveId: room.castId,
        chatroomId: `chat-${room.castId}`,
        rongcloudToken: rooms.tokenFor(userId),
        hlsPlayUrl: `/app/live/${encodeURIComponent(room.castId)}/live.m3u8`,
        status: room.status(),
        isOpenCamera: room.isCameraOff ? 1 : 0,
        uuid: `board-${room.castId}`,
        whiteToken: 'demo',
        userBanned: room.muted.has(userId) ? 1 : 0,
        bannedTalk: room.isMuted ? 1 : 0,
      }
    },
  )

  /* Its stream */

  app.get<ById>('/app/live/:id/live.m3u8', (request, reply) => {
    const { status, stoppedAt } = roomOf(request.params.id)
    // States 0 to 2 (not published, to come, withdrawn) have no stream; on air, paused and over
    // do.
    if (status() < 3) return refuse(notThere, 404)
    // `stoppedAt` freezes the playlist of a paused or ended room at its last pieces. Otherwise it
    // moves on every two seconds, which is why it mustn't be cached: at 100 seconds it lists
    // pieces 44 to 49, in the loop 2, 3, 4, 5, 0, 1.
    return reply
      .type('application/vnd.apple.mpegurl')
      .header('Cache-Control', 'no-store')
      .send(playlistAt(stoppedAt ?? Date.now(), status() === 5))
  })
  // All rooms share the same pieces, so the id isn't looked at. The fixed `live.m3u8` path wins
  // over `:piece`.
  app.get<{ Params: { id: string; piece: string } }>('/app/live/:id/:piece', (request, reply) =>
    reply.type('video/mp4').send(findPiece(request.params.piece) ?? refuse(notThere, 404)),
  )
  app.get('/app/live/film.mp4', (_request, reply) => reply.type('video/mp4').send(wholeLoop))

  /* Scripts of other makers' services, which the app finds in its settings */

  app.get<{ Params: { script: string } }>('/app/vendors/:script', (request, reply) => {
    const { script } = request.params
    // One plain name is allowed, without a slash or a second dot, so the joined path stays within
    // the vendors folder.
    if (!/^\w+\.js$/.test(script)) return refuse(notThere, 404)
    return reply
      .type('text/javascript; charset=utf-8')
      .send(readFileSync(join(import.meta.dirname, '../../../vendors', script)))
  })
}
