/** True in the phone build; the build removes the branches of the other one. */
export const onPhone = process.env.UNI_PLATFORM === 'app'

export const systemName = () => uni.getSystemInfoSync().osName?.toLowerCase() ?? ''
