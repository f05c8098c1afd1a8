import type { InjectionKey } from 'vue'

/**
 * The list rests on its newest end, so what grows in it grows upwards. A card that unfolds under the user's finger
 * takes hold of the place first, and then tells by how many pixels it has grown.
 */
export const HOLD_PLACE: InjectionKey<() => (growth: number) => void> = Symbol('holdPlace')
