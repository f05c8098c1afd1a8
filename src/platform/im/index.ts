import type { CreateKit } from './kit'
import { config } from '@/config'
import { inDemo, onPhone } from '../runtime'
// #ifdef APP-PLUS
import { createDemoKit } from './demoKit'
import { createSdkKit } from './sdkKit'
// #endif

/** The IM service's SDK; in a demo that has no application there, the demo backend's stand-in. */
export async function loadKit(): Promise<CreateKit> {
  // #ifdef APP-PLUS
  if (onPhone)
    return inDemo && !config.im.SDKAppID ? createDemoKit : createSdkKit
  // #endif
  // #ifndef APP-PLUS
  return inDemo && !config.im.SDKAppID ? (await import('./demoKit')).createDemoKit : (await import('./sdkKit')).createSdkKit
  // #endif
}
