export interface SocketEvents {
  onOpen: () => void
  onText: (text: string) => void
  /** Called once, when the socket has failed to open, has broken or was closed by the other side. */
  onEnd: () => void
}

export interface Socket {
  send: (text: string) => Promise<void>
  /** Closes the socket; no event follows. */
  close: () => void
}

/** A websocket with text frames. */
export function openSocket(url: string, { onOpen, onText, onEnd }: SocketEvents): Socket {
  let alive = true
  function end() {
    if (!alive)
      return
    alive = false
    onEnd()
  }
  const task = uni.connectSocket({ url, fail: () => setTimeout(end) })
  task.onOpen(() => alive && onOpen())
  task.onMessage(({ data }) => alive && onText(typeof data === 'string' ? data : JSON.stringify(data)))
  task.onError(end)
  task.onClose(end)
  return {
    send: data => new Promise((resolve, reject) => task.send({ data, success: () => resolve(), fail: ({ errMsg }) => reject(new Error(errMsg)) })),
    close() {
      alive = false
      task.close({ fail: () => {} })
    },
  }
}
