/** True in the phone build. Each build leaves out the branches that are for the other one. */
export const onPhone = process.env.UNI_PLATFORM === 'app'

/** True where stand-ins play the phone's services: in the demo and its tests. Other builds leave out the code that needs this. */
export const inDemo = import.meta.env.MODE === 'demo' || import.meta.env.MODE === 'test'

/** Whether the app is on the screen. Its frame notes this before the page on top hears that it hides or shows. */
export const app = { inFront: true }

export const systemName = () => uni.getSystemInfoSync().osName?.toLowerCase() ?? ''

/** Android's main version; 0 on other systems. */
export const androidVersion = () => systemName() === 'android' ? Number.parseInt(uni.getSystemInfoSync().osVersion ?? '') : 0
