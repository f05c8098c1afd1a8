/** Adds a listener to an event with one value, and returns the function that removes it. */
export type Subscribe<T> = (listener: (value: T) => void) => () => void

/** The listeners to an event. An error in one of them doesn't keep the others from being called. */
export class Listeners<Args extends unknown[]> {
  private all: ((...args: Args) => void)[] = []

  /** Returns the function that removes the listener. With `atOnce`, the listener is called immediately with these arguments. */
  add = (listener: (...args: Args) => void, atOnce?: Args): (() => void) => {
    this.all = [...this.all, listener]
    if (atOnce)
      guarded(listener, atOnce)
    return () => this.all = this.all.filter(each => each !== listener)
  }

  tell = (...args: Args) => this.all.forEach(listener => guarded(listener, args))
}

function guarded<Args extends unknown[]>(listener: (...args: Args) => void, args: Args) {
  try {
    listener(...args)
  }
  catch (error) {
    console.error(error)
  }
}
