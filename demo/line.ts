import type { WebSocket } from 'ws'

/** The backend's end of the app's `dialDemo`: answers its numbered calls. */
export function answerCalls(socket: WebSocket, perform: (name: string, data: any) => unknown) {
  socket.on('message', (text) => {
    const { id, name, data } = JSON.parse(String(text))
    try {
      socket.send(JSON.stringify({ event: 'answer', id, result: perform(name, data) }))
    }
    catch (error) {
      socket.send(JSON.stringify({ event: 'answer', id, error: (error as Error).message }))
    }
  })
}
