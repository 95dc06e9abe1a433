import type { Server as HttpServer } from 'node:http'
import { Server, type Namespace } from 'socket.io'
import { WebSocketServer } from 'ws'

export type Sockets = {
  /** A namespace of Socket.IO; `path` is the one that the app names beside the address. */
  namespace: (path: string, name: string) => Namespace
  /** Plain web sockets at an address. */
  plain: (path: string) => WebSocketServer
  /** Listens on the web server, beside whatever else it serves. */
  attach: (server: HttpServer) => void
  close: () => void
}

/** Areas say at the start where they listen: `sockets.plain('/api/v1/exam/ws/exam').on('connection', ...)`. */
export function createSockets(): Sockets {
  const servers = new Map<string, Server>()
  const plain = new Map<string, WebSocketServer>()

  return {
    namespace: (path, name) => {
      const server = servers.get(path) ?? new Server({ path, serveClient: false, destroyUpgrade: false })
      servers.set(path, server)
      return server.of(name)
    },
    plain: (path) => {
      const sockets = plain.get(path) ?? new WebSocketServer({ noServer: true })
      plain.set(path, sockets)
      return sockets
    },
    attach: (server) => {
      for (const sockets of servers.values()) sockets.attach(server)
      server.on('upgrade', (request, connection, head) => {
        // Joined addresses may hold more than one slash in a row.
        const path = request.url!.replace(/\/{2,}/g, '/').replace(/\?.*/, '')
        const sockets = plain.get(path)
        sockets?.handleUpgrade(request, connection, head, (socket) => {
          socket.on('error', console.error)
          sockets.emit('connection', socket, request)
        })
      })
    },
    close: () => {
      for (const sockets of servers.values()) sockets.disconnectSockets(true)
      for (const { clients } of plain.values()) for (const socket of clients) socket.terminate()
    },
  }
}
