/** Where `npm test` builds the phone version, and the backend's address in it. */
export const APP = 'dist/phone'
export const BUILT_FOR = 'http://backend.test'

// The two functions below also run in the web views, which get them as text: they use nothing from outside.

/** Gives an object a function that does nothing for every member that it lacks. */
export function lenient<T extends object>(known: T): T {
  return new Proxy(known, {
    construct: () => lenient({}),
    get(target: any, key) {
      if (key in target || typeof key === 'symbol' || /^(?:then|toJSON|__.*)$/.test(key))
        return target[key]?.constructor === Object ? lenient(target[key]) : target[key]
      // eslint-disable-next-line prefer-arrow-callback
      return lenient(function () {})
    },
  })
}

export function device(folder: string) {
  return {
    os: { name: 'Android', version: '13' },
    screen: { scale: 2, resolutionWidth: 375, getCurrentSize: () => ({ resolutionWidth: 375, resolutionHeight: 812 }) },
    navigator: { isImmersedStatusbar: () => true, getStatusbarHeight: () => 44, getSafeAreaInsets: () => ({ top: 44, left: 0, right: 0, bottom: 0 }) },
    io: { convertLocalFileSystemURL: (path: string) => path.replace(/^_www/, folder).replace(/^_doc/, '/storage/doc') },
  }
}
