/*
 * Draws a tab on the phone's screen and, behind it, a panel of buttons that play events of the
 * phone to the app. The panel holds no state: it reads `device`, `calls` and `window.demoPhone`
 * when it opens, and its clicks go through `window.demoPhone`, as a test's calls do. Its texts
 * don't follow later changes, so it has to be built again to show them. Switching the platform
 * goes another way, by loading the page under a new address.
 */
import { device } from './device'
import { calls } from './journal'
import { draw, screen } from './screen'

/**
 * The journal keeps up to 1000 calls; the panel takes the last 30 of them and turns them round, so
 * that the newest stands on top.
 */
const shownCalls = 30

/** A small tab at the edge of the screen, behind which everything that can happen to a phone is a button. */
export function showPanel(): void {
  // Whoever calls again through `window.demoPhone` gets no second tab.
  if (screen().querySelector('.tab')) return
  const tab = draw('button', {
    type: 'button',
    className: 'tab',
    textContent: 'Phone',
    ariaLabel: 'Demo phone',
    onclick: openPanel,
  })
  screen().append(tab)
}

function openPanel(): void {
  // Set by the time of a click: `switchOn` fills `window.demoPhone` before it shows the tab.
  const phone = window.demoPhone!
  const panel = draw('aside', { className: 'panel', ariaLabel: 'Demo phone' })
  const close = (): void => panel.remove()
  /** What the app shows in answer should be seen. */
  const closing = (work: () => unknown) => () => {
    // The panel goes first, so it is gone even if the work throws, as `JSON.parse` does with
    // malformed room data.
    close()
    work()
  }

  // The inputs are made anew at each opening and read at the click: what was typed is lost once
  // the panel closes.
  const text = field('Text', '明天上午有新的课程')
  const link = field('Link (may be empty)', '')
  const id = field('Id', '')
  const type = field('Type', '1')
  const playerCode = field('Code', '19')
  const playerData = field('Data', '')
  const roomCode = field('Code', '10')
  // Parsed before it is sent, so plain text needs its quotation marks; the player's data goes out
  // as the string it is.
  const roomData = field('Data, as JSON', '"Hello"')

  // The labels of the file buttons name what a click will do, not what holds now. At a speed of
  // `Infinity` the button says "Slow" and sets 40,000 bytes per second, at which a piece of 16 KiB
  // takes about 0.41 seconds.
  panel.append(
    draw('p', {}, button('Close', close)),
    group(
      `This is an ${device.platform === 'ios' ? 'iPhone' : 'Android phone'}`,
      ...['android', 'ios', 'off'].map((other) => button(`Switch: ${other}`, () => switchTo(other))),
    ),
    group(
      'App',
      button('Put aside', phone.firePause),
      button('Take up again', closing(phone.fireResume)),
      button('Say the wake phrase', closing(phone.fireWakePhrase)),
      ...(device.platform === 'ios'
        ? [
            button(
              'Record the screen',
              closing(() => phone.fireRecording(true)),
            ),
            button('Stop recording', () => phone.fireRecording(false)),
          ]
        : []),
    ),
    group(
      `Network: ${device.network}`,
      button(
        'Wi-Fi',
        closing(() => phone.fireOnline('wifi')),
      ),
      button(
        'Mobile data',
        closing(() => phone.fireOnline('cellular')),
      ),
      button('None', closing(phone.fireOffline)),
    ),
    group(
      'Files',
      button(
        phone.files.bytesPerSecond < Infinity ? 'Fast' : 'Slow',
        closing(
          () => (phone.files.bytesPerSecond = phone.files.bytesPerSecond < Infinity ? Infinity : 40_000),
        ),
      ),
      button(
        phone.files.breaksOffAt < 1 ? 'Arrive whole' : 'Break off at half',
        closing(() => (phone.files.breaksOffAt = phone.files.breaksOffAt < 1 ? 1 : 0.5)),
      ),
      button(
        phone.files.freeBytes ? 'Phone is full' : 'Phone has room',
        closing(() => (phone.files.freeBytes = phone.files.freeBytes ? 0 : 8 * 1024 ** 3)),
      ),
      button(
        'Lose all files',
        closing(() => void phone.files.loseFiles('')),
      ),
    ),
    group(
      device.isPushStopped ? 'Notification (push is stopped)' : 'Notification',
      text,
      link,
      button(
        'Open it',
        closing(() => phone.fireNotification({ text: text.value, link: link.value })),
      ),
      button('Start the app with it', () =>
        phone.fireNotification({ text: text.value, link: link.value, startsApp: true }),
      ),
    ),
    group(
      device.platform === 'ios' ? 'Universal link' : 'Shared to the app',
      type,
      id,
      button(
        'Open the app',
        closing(() =>
          device.platform === 'ios'
            ? phone.fireUniversalLink({ id: id.value, type: type.value })
            : phone.fireShareIntent({ id: id.value, type: type.value }),
        ),
      ),
    ),
    group(
      'Apps on the phone: switch on and off',
      ...(['WECHAT', 'QQ', 'WEIBO'] as const).map((client) =>
        button(`${client}: ${device.installed[client] ? 'on' : 'off'}`, () => {
          phone.install(client, !device.installed[client])
          close()
          // Opened again at once, since the label with "on" or "off" was worked out when the old
          // panel was built.
          openPanel()
        }),
      ),
    ),
    group(
      'Player event',
      playerCode,
      playerData,
      button(
        'Tell',
        closing(() => phone.firePlayerEvent(Number(playerCode.value), playerData.value)),
      ),
    ),
    group(
      'Live-room event',
      roomCode,
      roomData,
      button(
        'Tell',
        closing(() => phone.fireRoomEvent(Number(roomCode.value), JSON.parse(roomData.value))),
      ),
    ),
    group(
      'Last calls of the app',
      draw(
        'ol',
        {},
        ...calls
          .slice(-shownCalls)
          .reverse()
          .map(({ name, params }) => draw('li', {}, `${name} ${JSON.stringify(params).slice(0, 200)}`)),
      ),
    ),
  )
  screen().append(panel)
}

/**
 * `switchOn` runs only while the page loads, hence the navigation. Other parameters of the address
 * stay as they are.
 */
function switchTo(platform: string): void {
  const address = new URL(location.href)
  address.searchParams.set('phone', platform)
  location.assign(address)
}

function group(title: string, ...content: Node[]): HTMLFieldSetElement {
  return draw('fieldset', {}, draw('legend', { textContent: title }), ...content)
}

function button(textContent: string, onclick: () => void): HTMLButtonElement {
  return draw('button', { type: 'button', textContent, onclick })
}

/**
 * The label is also the placeholder, which shows only while the input is empty. Two inputs are
 * called "Code"; the legends of their groups tell them apart.
 */
function field(label: string, value: string): HTMLInputElement {
  return draw('input', { ariaLabel: label, placeholder: label, value })
}
