/** An object of the phone's own system. Its members are known only when it runs. */
export type Native = any

interface Bridge {
  importClass: (name: string) => Native
  newObject: (name: string, ...args: unknown[]) => Native
  implements: (name: string, methods: object) => Native
  invoke: (target: Native, method: string, ...args: unknown[]) => Native
}

export const android = () => plus.android as unknown as Bridge & { runtimeMainActivity: () => Native }
export const ios = () => plus.ios as unknown as Bridge
