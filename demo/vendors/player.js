// Stands in for the live service's player: it shows a film in the place that the page has made for it, and a lecturer
// who answers every question.
;(function () {
  // `document.currentScript` is set only while the script first runs, so the origin is read here;
  // inside `createChannel` it would be null.
  const origin = new URL(document.currentScript.src).origin
  const lecturer = '周启明'
  const seconds = () => Math.floor(Date.now() / 1000)

  window.GS = {
    createChannel() {
      const place = document.querySelector('[data-live-player]')
      const { recording } = place.dataset
      const handlers = {}
      // An event that nobody has bound is dropped without an error.
      const tell = (event, data = {}) => handlers[event]?.({ data })
      const film = Object.assign(document.createElement('video'), {
        src: `${origin}/app/live/film.mp4`,
        loop: true,
        playsInline: true,
      })
      film.style.cssText = 'width:100%;height:100%'
      place.replaceChildren(film)
      // Browsers may refuse to start a film before the viewer has touched the page; the controls
      // then let them start it by hand.
      film.play().catch(() => (film.controls = true))
      // `canplay` can fire again after a seek, so readiness is told once, while `onPlay` is
      // repeated whenever playing resumes.
      film.addEventListener('canplay', () => tell('onDataReady'), { once: true })
      film.addEventListener('playing', () => tell('onPlay'))

      const commands = {
        submitChatHistory: () =>
          tell('onChatHistory', {
            list: [
              {
                sender: lecturer,
                content: `这是第${recording}段回放`,
                sendTime: seconds() - 900,
                answerBy: lecturer,
              },
              { sender: '林晓雯', content: '收藏了，再看一遍。', sendTime: seconds() - 600 },
            ],
            more: false,
          }),
        submitQAList: () => tell('onQAList', { list: [], more: false }),
        // Half a second later "你好" comes back as "收到：你好" from the lecturer.
        submitChat: ({ content }) =>
          setTimeout(
            () =>
              tell('onPublicChat', {
                sender: lecturer,
                content: `收到：${content}`,
                sendTime: seconds(),
                answerBy: lecturer,
              }),
            500,
          ),
        submitQuestion: ({ content }) =>
          setTimeout(() => {
            // Built when the timer fires, so `submitTime` is about the same as `answerTime`, not
            // half a second before it.
            const asked = { question: content, submitor: place.dataset.name, submitTime: seconds() }
            tell('onQA', {
              ...asked,
              answer: '积分在次年年底前都能用。',
              answerBy: lecturer,
              answerTime: seconds(),
            })
          }, 500),
      }
      return {
        // One handler per event: binding again replaces the earlier one.
        bind: (event, handler) => (handlers[event] = handler),
        send(command, payload, done) {
          // Offline, neither the command nor `done` runs. Online, `done` is called at once, even
          // for an unknown command: the history arrives before it, chat replies and answers after
          // it.
          if (!navigator.onLine) return
          commands[command]?.(payload)
          done?.()
        },
      }
    },
  }
})()
