import { onPhone } from './runtime'

export interface PlayEvents {
  /** The sound can be played; its length in seconds, 0 when the player doesn't know it. */
  onReady?: (seconds: number) => void
  onStart?: () => void
  onEnd: () => void
  onError: () => void
}

/** Plays a sound file or address once. Returns the function that stops it; no event follows a stop. */
export function playSound(src: string, { onReady, onStart, onEnd, onError }: PlayEvents): () => void {
  const player = uni.createInnerAudioContext()
  let alive = true

  function stop() {
    if (!alive)
      return
    alive = false
    player.stop()
    player.destroy()
  }

  function endWith(tell: () => void) {
    if (!alive)
      return
    stop()
    tell()
  }

  player.onCanplay(() => {
    if (alive)
      onReady?.(Number.isFinite(player.duration) ? player.duration : 0)
  })
  player.onPlay(() => alive && onStart?.())
  player.onEnded(() => endWith(onEnd))
  player.onError(() => endWith(onError))
  // The browser's `play` would report a stop during the loading as an unhandled failure.
  player.autoplay = true
  player.src = src
  if (onPhone)
    player.play()
  return stop
}
