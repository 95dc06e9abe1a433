/**
 * What the phone draws over the page: native pages, dialogs, the player, the control panel. It stands in a
 * shadow tree, where the app's styles don't reach.
 */
let tree: ShadowRoot | undefined

/**
 * The host is made on the first call and the same root is returned from then on, so whatever is
 * drawn shares one tree. It hangs on the html element beside the body, so replacing the body's
 * content leaves open dialogs and pages standing.
 */
export function screen(): ShadowRoot {
  if (!tree) {
    const host = document.createElement('div')
    host.id = 'demo-phone'
    document.documentElement.append(host)
    tree = host.attachShadow({ mode: 'open' })
    // Setting innerHTML replaces everything in the root, so it happens once, before anything is
    // appended. `styles` is a const declared further down: a call to `screen` while this module is
    // still loading would throw.
    tree.innerHTML = `<style>${styles}</style>`
  }
  return tree
}

/**
 * On Android, clock and battery lie over the page. On the course page they stand above it: what the page fills begins
 * below them, and so does this window.
 */
export function showStatusBar(isOverPage: boolean): void {
  // The bar is looked up in the tree rather than kept in a variable, so repeated calls never make
  // a second one: appending a bar that already stands there only moves it to the end. Removing one
  // that was just drawn and never shown does nothing.
  const bar = screen().querySelector('.bar') ?? draw('div', { className: 'bar' })
  if (isOverPage) screen().append(bar)
  else bar.remove()
}

/** `<tag class="...">` with children; a text child is text, never markup. */
export function draw<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]> = {},
  ...children: (Node | string)[]
): HTMLElementTagNameMap[Tag] {
  // These are DOM properties, not attributes, hence `className` and `onclick`. They are set before
  // the children are appended: a `textContent` set afterwards would wipe the children out.
  const element = Object.assign(document.createElement(tag), properties)
  element.append(...children)
  return element
}

/** A page of the phone's own over the app, until it is closed. */
export function showPage(title: string, content: Node, closed: () => void = () => undefined): () => void {
  const page = draw('section', { className: 'page', ariaLabel: title })
  // The header's button and the caller get this same function, so a page ends in the same way from
  // either side.
  const close = (): void => {
    // Removing the page first and checking for it here makes `closed` run at most once, even if a
    // caller keeps this function and calls it after the learner has tapped Close, or calls it from
    // within `closed`.
    if (!page.isConnected) return
    page.remove()
    closed()
  }
  const bar = draw(
    'header',
    {},
    draw('button', { type: 'button', textContent: 'Close', onclick: close }),
    draw('b', { textContent: title }),
  )
  page.append(bar, content)
  // Pages share one z-index, so the one appended last lies on top. Earlier pages stay open beneath
  // it.
  screen().append(page)
  return close
}

/** Asks with as many buttons as given, and answers the text of the one that was tapped. */
export function ask(message: string, buttons: string[], field?: HTMLInputElement): Promise<string> {
  // Only a tap settles the promise: there is no timeout and no way to dismiss the dialog from
  // outside. The answer is the button's text, so two buttons with equal texts can't be told apart
  // by the caller.
  return new Promise((resolve) => {
    const cover = draw('div', { className: 'cover' })
    const choices = buttons.map((text) =>
      draw('button', {
        type: 'button',
        textContent: text,
        onclick: () => {
          // The field leaves the page together with the cover but keeps its value, so a caller can
          // still read `field.value` after awaiting the answer.
          cover.remove()
          resolve(text)
        },
      }),
    )
    const box = draw('div', { className: 'box', role: 'dialog' }, draw('p', { textContent: message }))
    if (field) box.append(field)
    box.append(draw('footer', {}, ...choices))
    cover.append(box)
    screen().append(cover)
    // An element takes the focus only once it is in the document, so this comes after the cover is
    // appended.
    field?.focus()
  })
}

/**
 * The z-indexes form layers: stage and status bar at the bottom, then pages, then dialogs and the
 * microphone, then tab and panel, which stay reachable above an open dialog. The custom property
 * `--status-bar` is inherited from outside the shadow tree. Files in a room begin below the
 * picture: in a window 400px wide the picture is 225px high, so they start at 88 + 225 = 313px
 * plus the status bar. From 640px on, the picture stays at 360px.
 */
const styles = `
  * { box-sizing: border-box; font: 14px/1.5 system-ui, sans-serif; }
  b { font-weight: 600; }
  button, input, select { min-height: 36px; padding: 0 10px; border: 1px solid #c5cad3; border-radius: 6px; background: #fff; color: #1f2329; }
  button { cursor: pointer; }
  .page { position: fixed; inset: 0; z-index: 2147483001; display: flex; flex-direction: column; background: #fff; }
  .page header { display: flex; align-items: center; gap: 12px; padding: 8px; border-bottom: 1px solid #dfe3ea; }
  .page header b { overflow: hidden; text-overflow: ellipsis; white-space: nowrap; }
  .page iframe { flex: 1; border: 0; }
  .document { flex: 1; display: flex; flex-direction: column; }
  .document nav { display: flex; gap: 8px; padding: 8px; }
  .cover { position: fixed; inset: 0; z-index: 2147483002; display: grid; place-items: center; background: rgb(0 0 0 / 45%); }
  .box { width: min(300px, 88vw); padding: 16px; border-radius: 10px; background: #fff; color: #1f2329; }
  .box p { margin: 0 0 12px; white-space: pre-line; }
  .box input { width: 100%; }
  .box footer { display: flex; justify-content: flex-end; gap: 8px; margin-top: 12px; }
  .microphone { position: fixed; bottom: 200px; left: 16px; right: 16px; z-index: 2147483002; max-width: 343px; margin: auto; }
  .microphone input { width: 100%; background: #fffbe6; }
  .stage { position: fixed; top: 0; left: 50%; z-index: 2147483000; width: min(100vw, 640px); height: min(56vw, 359px); transform: translateX(-50%); background: #000; color: #fff; }
  .stage.landscape { width: 100vw; height: 100%; }
  .stage[hidden] { display: none; }
  .stage video { width: 100%; height: 100%; }
  .stage .actions { position: absolute; top: 4px; left: 4px; display: flex; gap: 4px; }
  .stage .actions button { min-height: 28px; padding: 0 8px; border: 0; background: rgb(0 0 0 / 55%); color: #fff; font-size: 12px; }
  .bar { position: fixed; inset: 0 0 auto; z-index: 2147483000; height: 32px; padding: 6px 16px; background: rgb(0 0 0 / 25%); color: #fff; pointer-events: none; }
  .bar::before { content: '9:41'; }
  .bar::after { float: right; content: '80%'; }
  .stage.room { top: calc(44px + var(--status-bar)); height: min(56.25vw, 360px); background: #1d2b45; }
  .stage.room.files { top: calc(88px + var(--status-bar) + min(56.25vw, 360px)); background: #f5f7fa; color: #1f2329; }
  .stage .live { display: grid; place-items: center; height: 100%; }
  .tab { position: fixed; right: 0; top: 45%; z-index: 2147483003; min-height: 0; width: 18px; height: 56px; padding: 0; border-radius: 6px 0 0 6px; background: #fff; opacity: 0.7; writing-mode: vertical-rl; font-size: 11px; }
  .panel { position: fixed; right: 0; top: 0; bottom: 0; z-index: 2147483003; width: min(320px, 92vw); padding: 12px; overflow: auto; background: #f5f7fa; color: #1f2329; box-shadow: 0 0 12px rgb(0 0 0 / 25%); }
  .panel fieldset { display: flex; flex-wrap: wrap; gap: 6px; margin: 0 0 10px; padding: 8px; border: 1px solid #dfe3ea; border-radius: 8px; background: #fff; }
  .panel legend { font-weight: 600; }
  .panel input, .panel select { flex: 1 1 80px; min-width: 0; }
  .panel ol { margin: 0; padding: 0; list-style: none; font-size: 12px; overflow-wrap: anywhere; }
  .panel li { padding: 4px 0; border-top: 1px solid #eef0f3; font-size: 12px; }
`
