// Stands in for the messaging service's script, as far as the app speaks with it. Its line ends at the demo backend.
;(function () {
  // `currentScript` is set only while the script first runs, so the origin is read now and not in
  // `connect`. Replacing "http" turns "https" into "wss" too.
  const origin = new URL(document.currentScript.src).origin.replace(/^http/, 'ws')
  const states = { CONNECTED: 0, DISCONNECTED: 2 }
  const codes = { TIMEOUT: -1, NOT_IN_CHATROOM: 23406 }
  const types = {}
  let socket, listen, tellState, room

  const client = {
    // Needs the socket that `connect` makes, and reports success without waiting for a reply.
    joinChatRoom(id, count, { onSuccess }) {
      room = id
      socket.send(JSON.stringify({ room, count }))
      onSuccess()
    },
    quitChatRoom(_id, { onSuccess }) {
      room = undefined
      socket.close()
      onSuccess()
    },
    sendMessage(_conversation, id, message, { onSuccess, onError }) {
      if (id !== room) return onError(codes.NOT_IN_CHATROOM)
      // A socket can still count as open just after the network has gone, so the browser's own
      // state is asked too.
      if (socket.readyState !== WebSocket.OPEN || !navigator.onLine) return onError(codes.TIMEOUT)
      const messageUId = `${Date.now()}-${Math.random()}`
      socket.send(JSON.stringify({ room, id: messageUId, ...message }))
      onSuccess({ ...message, messageUId, sentTime: Date.now() })
    },
  }

  window.RongIMLib = {
    ConnectionStatus: states,
    ConversationType: { CHATROOM: 4 },
    ErrorCode: codes,
    MessageTag: function MessageTag(isCounted, isStored) {
      Object.assign(this, { isCounted, isStored })
    },
    RongIMClient: {
      RegisterMessage: types,
      init() {},
      getInstance: () => client,
      setConnectionStatusListener: ({ onChanged }) => (tellState = onChanged),
      setOnReceiveMessageListener: ({ onReceived }) => (listen = onReceived),
      registerMessageType(name, objectName) {
        // Messages made this way carry `objectName` and `content` as their own properties, which
        // `sendMessage` spreads into what it sends.
        types[name] = function Message(content) {
          Object.assign(this, { objectName, content })
        }
      },
      connect(token, { onSuccess, onTokenIncorrect, onError }) {
        let wasOpen = false
        socket = new WebSocket(`${origin}/app/vendors/talk?token=${encodeURIComponent(token)}`)
        // Code 4001 means a refused token. Otherwise it matters whether the service had greeted: a
        // lost line changes the state, one that never came up fails the connection.
        socket.onclose = ({ code }) => {
          if (code === 4001) onTokenIncorrect()
          else if (wasOpen) tellState(states.DISCONNECTED)
          else onError(codes.TIMEOUT)
        }
        socket.onmessage = ({ data }) => {
          const message = JSON.parse(data)
          // A message without content is the greeting, and only that, not the opened socket,
          // counts as connected. The others are passed on with their fields also under the names
          // the listener gets.
          if (message.content)
            return listen({
              ...message,
              senderUserId: message.from,
              sentTime: message.time,
              messageUId: message.id,
            })
          wasOpen = true
          tellState(states.CONNECTED)
          onSuccess()
        }
      },
    },
  }
})()
