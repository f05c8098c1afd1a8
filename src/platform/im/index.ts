import type { CreateKit } from './kit'
import { config } from '@/config'
import { inDemo } from '../runtime'

/** The IM service's SDK; in a demo that has no application there, the demo backend's stand-in. */
export async function loadKit(): Promise<CreateKit> {
  return inDemo && !config.im.SDKAppID ? (await import('./demoKit')).createDemoKit : (await import('./sdkKit')).createSdkKit
}
