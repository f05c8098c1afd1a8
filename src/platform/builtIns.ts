/** The two built-ins after ES2020 that the app uses; iOS before 15.4 and some Android shells lack them. */
declare global {
  interface Array<T> {
    // eslint-disable-next-line ts/method-signature-style
    at(index: number): T | undefined
    // eslint-disable-next-line ts/method-signature-style
    findLast(fits: (item: T, index: number) => unknown): T | undefined
  }
}

function at<T>(this: T[], index: number) {
  return this[index < 0 ? this.length + index : index]
}

function findLast<T>(this: T[], fits: (item: T, index: number) => unknown) {
  for (let index = this.length - 1; index >= 0; index--) {
    if (fits(this[index], index))
      return this[index]
  }
}

for (const [name, value] of Object.entries({ at, findLast })) {
  if (!(name in Array.prototype))
    // eslint-disable-next-line no-extend-native
    Object.defineProperty(Array.prototype, name, { value, writable: true, configurable: true })
}

export {}
