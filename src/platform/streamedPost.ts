import { onPhone } from './runtime'

export interface StreamEvents {
  /** `text` is the new part of the reply. */
  onText: (text: string, status: number) => void
  onEnd: (reply: { status: number, statusText: string, text: string }) => void
  onNetworkError: () => void
}

const [RECEIVING, DONE] = [3, 4]

/** Posts JSON and hands on the reply as it arrives. Returns the function that aborts the request; no event follows that. */
export function streamedPost(url: string, header: Record<string, string>, body: object, events: StreamEvents): () => void {
  const request = onPhone ? new plus.net.XMLHttpRequest!() as unknown as XMLHttpRequest : new XMLHttpRequest()
  let open = true
  let read = 0

  function fail() {
    if (!open)
      return
    open = false
    events.onNetworkError()
  }

  request.onreadystatechange = () => {
    const { readyState, status, statusText } = request
    if (!open || readyState < RECEIVING)
      return
    if (readyState === DONE && !status)
      return fail()
    const text = request.responseText ?? ''
    // While only some bytes of a character have arrived, the text ends with a replacement mark.
    const whole = readyState !== DONE && text.endsWith('\uFFFD') ? text.lastIndexOf('\n') + 1 : text.length
    if (whole > read) {
      const fresh = text.slice(read, whole)
      read = whole
      events.onText(fresh, status)
    }
    if (open && readyState === DONE) {
      open = false
      events.onEnd({ status, statusText, text })
    }
  }
  request.onerror = request.ontimeout = fail
  request.open('POST', url)
  // Phones have a time limit of their own, which would cut a long answer.
  request.timeout = 0
  Object.entries(header).forEach(([name, value]) => request.setRequestHeader(name, value))
  request.send(JSON.stringify(body))

  return () => {
    open = false
    request.abort()
  }
}
