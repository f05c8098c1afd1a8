import { ref } from 'vue'
import { orElse, reportBug } from '@/config/callError'
import { api } from '@/config/http.api'
import { isMobile } from '@/models/common/texts'
import { throttle } from '@/models/common/throttle'
import { toast, withLoading } from '@/platform/dialogs'
import { useTimers } from '../useTimers'

/** The wait between two codes. */
const SECONDS = 60
const ASK = '获取验证码'

interface Options {
  /** Checks the number before the backend is asked. */
  checksMobile?: boolean
  /** Shows the remaining seconds on the button at once, not only after the first second. */
  countsAtOnce?: boolean
}

/** A mobile number, the picture captcha that unlocks an SMS code, and the wait for the next code. */
export function useSmsCode({ checksMobile, countsAtOnce }: Options = {}) {
  const mobile = ref('')
  const answer = ref('')
  const captcha = ref<{ image: string, key: string }>()
  const smsCode = ref('')
  const counting = ref(false)
  const buttonText = ref(countsAtOnce ? ASK : '')
  const timers = useTimers()

  /** Empties the field too. When the call fails, the old picture stays. */
  async function newPicture() {
    answer.value = ''
    captcha.value = await api.captchaPicture().catch(orElse()) ?? captcha.value
  }

  /** Asks for an SMS code; answers whether it is on its way. */
  async function sendCode(): Promise<boolean> {
    if (!answer.value)
      toast('请输入图片验证码')
    else if (checksMobile && !isMobile(mobile.value))
      toast('请输入正确的手机号码')
    else if (!counting.value)
      return request()
    return false
  }

  async function request(): Promise<boolean> {
    const data = { appId: 'tarselApp', mobile: mobile.value, captchaCode: answer.value, key: captcha.value?.key }
    try {
      await withLoading('正在获取验证码', () => api.loadCaptcha(data))
      smsCode.value = ''
      startCount()
      return true
    }
    catch (error) {
      reportBug(error)
      newPicture()
      return false
    }
  }

  function startCount() {
    stopCount()
    counting.value = true
    const end = Date.now() + (countsAtOnce ? SECONDS : SECONDS + 1) * 1000
    // Reads the clock instead of counting ticks: timers rest while the user reads the SMS in another app.
    const tick = () => {
      const left = Math.round((end - Date.now()) / 1000)
      buttonText.value = left > 0 ? `${left}秒后可重新发送` : ASK
      if (left <= 0)
        stopCount()
    }
    timers.every(1000, tick)
    if (countsAtOnce)
      tick()
  }

  function stopCount() {
    timers.stopAll()
    counting.value = false
  }

  newPicture()

  return { mobile, answer, captcha, smsCode, counting, buttonText, newPicture: throttle(newPicture, 800), sendCode, stopCount }
}
