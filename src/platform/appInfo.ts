import { inDemo, onPhone } from './runtime'

/** The version of the running code. The system tells that of the installed package, which an update of the code alone leaves as it was. */
export const running = { version: process.env.UNI_APP_VERSION_NAME ?? '', versionCode: process.env.UNI_APP_VERSION_CODE ?? '' }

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
  /** Runs when the open app is given another text. */
  onNew(follow: () => void) {
    if (onPhone)
      plus.globalEvent.addEventListener('newintent', follow)
  },
}

/** Removes the picture that covers the app while it starts. */
export function closeSplash() {
  if (onPhone)
    plus.navigator.closeSplashscreen()
}
