/** Who wants to hear of something. One listener's error keeps none of the others from hearing. */
export class Listeners<Args extends unknown[]> {
  private all: ((...args: Args) => void)[] = []

  /** What is returned removes the listener. With arguments, it is called with them at once. */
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
