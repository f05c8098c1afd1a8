import type { RechargeChoice, RechargeConfig } from '@/models/wallet/recharge'
import { computed, nextTick, shallowRef } from 'vue'
import { noneYet, orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { usePayment } from '@/mixins/order/usePayment'
import { useForm } from '@/mixins/useForm'
import { useLoad } from '@/mixins/useLoad'
import { sameCode } from '@/models/common/codes'
import { requests } from '@/models/common/latest'
import { yuanToFen } from '@/models/common/money'
import { AmountRefusal, amountRefusal, MAX_YUAN, rechargeOf, rechargeRefusal, RechargeType } from '@/models/wallet/recharge'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { payWeixin } from '@/utils/order/payment'

const WECHAT_PAY = '1'

/** What can be recharged, what the user has chosen, and its payment. */
export function useRecharge(onEnd: (paid: boolean) => void) {
  const configs = useLoad(() => api.getRechargeConfigAll().catch(noneYet), { loadOn: 'show' })
  const typingSwitch = useLoad(
    () => api.findInfoToAppByParam({ areaCode: store.chooseRole?.areaCode, buttonCode: 'CUSTOM_RECHARGE_INPUT' }),
    { loadOn: 'show' },
  )
  const { values: choice, reset, submit } = useForm((): RechargeChoice => ({ typing: false, text: '' }), { rules: rechargeRefusal })
  const { busy, start, abandon } = usePayment()
  const answeredGift = shallowRef<{ text: string, fen: number }>()
  const newRequest = requests()

  const ofType = (type: number) => configs.data.value?.filter(config => sameCode(config.type, type)) ?? []
  const tiers = computed(() => ofType(RechargeType.Tier))
  // A typed amount earns its gift only with the id of its terms.
  const mayType = computed(() => !!configs.data.value && sameCode(typingSwitch.data.value?.isEnable, 1))
  const gift = computed(() => answeredGift.value?.text === choice.text ? answeredGift.value.fen : 0)

  const reload = () => Promise.all([configs.load(), typingSwitch.load()])
  const reloadFailed = () => [configs, typingSwitch].forEach(({ failed, load }) => failed.value && load())
  const chooseTier = (config: RechargeConfig) => reset({ config })
  const startTyping = () => Object.assign(choice, { typing: true, config: ofType(RechargeType.Typed)[0] })

  async function type(typed: string) {
    startTyping()
    choice.text = typed.trim()
    const refusal = amountRefusal(choice.text)
    if (!refusal)
      return askGift(choice.text)
    // "12." is on the way to 12.5.
    if (choice.text && !choice.text.endsWith('.'))
      toast(refusal)
    if (refusal === AmountRefusal.TooMuch) {
      // The field shows a new value only when it differs from the last one.
      await nextTick()
      choice.text = String(MAX_YUAN)
      await askGift(choice.text)
    }
  }

  async function askGift(text: string) {
    const isLatest = newRequest()
    const fen = await api.computeGiftAmount({ id: choice.config?.id, amount: yuanToFen(text) }).catch(orElse(0))
    if (isLatest())
      answeredGift.value = { text, fen: fen ?? 0 }
  }

  async function pay(chosen: RechargeChoice) {
    const { chooseRole, $appCode: appCode, $appVersion: appVersion } = store
    const outcome = await start({
      subject: `recharge ${chooseRole?.id}`,
      repeatable: true,
      prepare: () => api.createRechargeOrder({ ...rechargeOf(chosen), restaurantCode: chooseRole?.id, payType: WECHAT_PAY, appCode, appVersion }),
      open: payWeixin,
    })
    if (!outcome)
      return
    if (outcome.paid)
      toast('充值成功！', { icon: 'success' })
    else
      toast(outcome.cancelled ? '您已取消支付' : '支付失败')
    onEnd(outcome.paid)
  }

  return {
    configs,
    tiers,
    mayType,
    choice,
    gift,
    busy,
    reload,
    reloadFailed,
    reset,
    chooseTier,
    startTyping,
    type,
    abandon,
    recharge: () => submit(chosen => void pay(chosen)),
  }
}
