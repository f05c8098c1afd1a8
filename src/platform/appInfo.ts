import { inDemo, onPhone } from './runtime'

/** The text of a deep link that opened the app. In the demo's browser: "?link=tqyx://pages/…" before the "#". */
export const launchArguments = {
  /** Gives the text once: the next call finds nothing. */
  take(): string {
    if (onPhone) {
      const text = plus.runtime.arguments ?? ''
      plus.runtime.arguments = ''
      return text
    }
    if (!inDemo)
      return ''
    const text = new URLSearchParams(location.search).get('link') ?? ''
    if (text)
      history.replaceState(history.state, '', location.pathname + location.hash)
    return text
  },
}

/** Removes the picture that covers the app while it starts. */
export function closeSplash() {
  if (onPhone)
    plus.navigator.closeSplashscreen()
}
