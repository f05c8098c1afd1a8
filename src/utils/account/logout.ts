import type { PageAddress } from '@/config/pageTable'
import { failedCall } from '@/config/callError'
import { api } from '@/config/http.api'
import { sleep } from '@/models/common/throttle'
import { store } from '@/store'
import { tellFailure } from '@/utils/failure'
import { disConnectIm } from '@/utils/im'
import { relaunch } from '@/utils/navigation'
import { expectEnd, expectNoEnd, forgetUser } from './session'

/** Ends the session and forgets the user. After a failure they stay logged in, unless the session has expired or `anyway` is set. */
export async function logout(anyway = false, landing: PageAddress = '/pages/index/index') {
  expectEnd()
  try {
    await api.loginOut()
  }
  catch (error) {
    if (!anyway && !failedCall(error).isExpired) {
      expectNoEnd()
      throw error
    }
  }
  forgetUser()
  await disConnectIm()
  // Leaves time to read a message that tells the reason.
  await sleep(500)
  relaunch(landing)
}

/** Asks the customer service to delete the account; the user is logged out once the request has arrived. */
export async function deleteAccount() {
  const { id: userId, username: userName, userCode, mobile } = store.userInfo ?? {}
  const problemDescription = `申请注销账号 ${userCode} ${mobile}`
  try {
    await api.submitFeedback({ issueType: '3', problemDescription, userId, userName, dataSources: 2 })
  }
  catch (error) {
    // The request layer is silent about an ended session of the marketing service.
    if (failedCall(error).isExpired) {
      tellFailure(error)
      await logout(true, '/pages/login/login')
    }
    throw error
  }
  await logout(true)
}
