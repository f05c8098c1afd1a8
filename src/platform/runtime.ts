/** True in the phone build; the build removes the branches of the other one. */
export const onPhone = process.env.UNI_PLATFORM === 'app'

/** True where stand-ins play the phone's services: in the demo and its tests. Other builds drop what stands behind it. */
export const inDemo = import.meta.env.MODE === 'demo' || import.meta.env.MODE === 'test'

export const systemName = () => uni.getSystemInfoSync().osName?.toLowerCase() ?? ''

/** The main version; 0 on other systems. */
export const androidVersion = () => systemName() === 'android' ? Number.parseInt(uni.getSystemInfoSync().osVersion ?? '') : 0
