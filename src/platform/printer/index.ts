import type { GprinterPlugin, VelmorPlugin } from './plugins'
import { inDemo, onPhone, systemName } from '../runtime'
import { phoneCentral } from './ble'
import { createStandIn } from './demo'

/** The demo's printer with its three links. */
export const standIn = inDemo && !onPhone ? createStandIn() : undefined

/** A browser reaches no printer but the demo's. */
export const canPrint = onPhone || inDemo

/** Only Android has the plug-ins; the demo has them too. */
export const printsAsAndroid = () => !onPhone || systemName() === 'android'

export const ble = standIn?.ble ?? phoneCentral()
export const gprinter = standIn?.gprinter ?? nativePlugin<GprinterPlugin>('gp-bluetooth')
export const velmor = standIn?.velmor ?? nativePlugin<VelmorPlugin>('velmor-printer')

/** Undefined in an app that was packaged without it. */
function nativePlugin<T>(name: string): T | undefined {
  return (onPhone && uni.requireNativePlugin(name)) || undefined
}
