/** An object of the phone's own system. Its members are known only when it runs. */
export type Native = any

interface Bridge {
  importClass: (name: string) => Native
  newObject: (name: string, ...args: unknown[]) => Native
  implements: (name: string, methods: object) => Native
  invoke: (target: Native, method: string, ...args: unknown[]) => Native
}

export const android = () => bound(plus.android as unknown as Bridge & { runtimeMainActivity: () => Native })
export const ios = () => bound(plus.ios as unknown as Bridge)

/** Lets the functions be taken off their object, which they need. */
function bound<Functions extends object>(owner: Functions): Functions {
  return new Proxy(owner, { get: (_, name) => (...args: unknown[]) => (owner as Native)[name](...args) })
}
