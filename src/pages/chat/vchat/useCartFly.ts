import { inject, provide, ref, shallowRef } from 'vue'
import { useTimers } from '@/mixins/useTimers'

/** In pixels of the window. */
export interface FlyStart {
  startX: number
  startY: number
}

const CART_FLY = Symbol('cartFly')

/** How the screen shows that a card has put something into the cart. */
export function provideCartFly() {
  /** A new key restarts the animation when another one is still running. */
  const cartFlyItem = shallowRef<FlyStart & { key: number }>()
  const cartBounce = ref(false)
  const [flight, bounce] = [useTimers(), useTimers()]

  function handleCartFly(start: FlyStart) {
    cartFlyItem.value = { ...start, key: Date.now() }
    flight.stopAll()
    flight.after(700, () => cartFlyItem.value = undefined)
  }

  function handleCartUpdated() {
    cartBounce.value = true
    bounce.stopAll()
    bounce.after(500, () => cartBounce.value = false)
    uni.$emit('cart-updated')
  }

  const cartFly = { cartFlyItem, cartBounce, handleCartFly, handleCartUpdated }
  provide(CART_FLY, cartFly)
  return cartFly
}

export function useCartFly() {
  return inject<ReturnType<typeof provideCartFly>>(CART_FLY)!
}
