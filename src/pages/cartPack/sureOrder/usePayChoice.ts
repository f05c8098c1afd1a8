import type { Coupons } from './useCoupons'
import type { Fees } from './useFees'
import type { Question } from '@/mixins/useQuestion'
import type { OrderDraft } from '@/models/checkout/draft'
import type { PayTypeCode } from '@/models/order/payment'
import { computed, markRaw, reactive, ref } from 'vue'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { whenCurrent } from '@/mixins/useQuestion'
import { isGovernment, isPersonal, paysByBill } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { requests } from '@/models/common/latest'
import { FROZEN, PayType } from '@/models/order/payment'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'

export type PayChoice = ReturnType<typeof usePayChoice>

/** How the order is to be paid. Orders by bill take no coupons. */
export function usePayChoice(draft: OrderDraft, { coupons, fees, total }: { coupons: Coupons, fees: Fees, total: () => number }) {
  const type = ref<PayTypeCode>(paysByBill(store.chooseRole) ? PayType.Bill : PayType.Wechat)
  const byWallet = ref(false)
  /** While a tap on the balance or the wallet waits for its amount, the order waits too; another tap may choose a different pay type. */
  const deciding = ref(false)
  const newTap = requests()

  const permission = useLoad(() => ifEmpty(api.accountPayWay({ relationCode: store.chooseRole?.id })))
  const account = useLoad(() => ifEmpty(api.getRestAccount({ restaurantCode: store.chooseRole?.id })))
  const wallet = useLoad(() => ifEmpty(api.myWallet()))
  const mayPayOnAccount = computed(() => !!permission.data.value?.userFlag)
  const balance = computed(() => Math.max(Number(account.data.value?.balance) || 0, 0))
  const walletBalance = computed(() => Number(wallet.data.value?.balanceMoney) || 0)

  async function decide(record: Question, choose: () => void) {
    const isLatest = newTap()
    deciding.value = true
    const isMissing = (await whenCurrent([record])).length > 0
    if (!isLatest())
      return
    if (!isMissing)
      choose()
    deciding.value = false
  }

  function dropTap() {
    newTap()
    deciding.value = false
  }

  function changePayType(chosen: PayTypeCode) {
    dropTap()
    type.value = chosen
    if (chosen === PayType.Bill)
      return coupons.clear()
    coupons.ask()
    fees.refresh()
  }

  /** A refused tap counts as one on the present type. */
  const chooseBalance = () => decide(account, () => {
    if (sameCode(account.data.value?.status, FROZEN))
      toast('账户已冻结，不能使用账户余额！')
    else if (balance.value < total())
      toast('账户余额不足！')
    else
      type.value = PayType.Balance
    changePayType(type.value)
  })

  function chooseOnAccount() {
    dropTap()
    type.value = PayType.OnAccount
    byWallet.value = false
  }

  /** The wallet pays a part of the order, whatever pays the rest: a second tap leaves it out. */
  function chooseWallet() {
    if (byWallet.value)
      return void (byWallet.value = false)
    return decide(wallet, () => {
      if (walletBalance.value)
        byWallet.value = true
      else
        toast('余额不足')
    })
  }

  function refresh() {
    if (!isPersonal(store.chooseRole))
      account.load()
  }

  if (isGovernment(store.chooseRole))
    permission.load()
  if (type.value !== PayType.Bill)
    coupons.ask()
  if (draft.purchaseId)
    wallet.load()

  return reactive({
    type,
    byWallet,
    permission: markRaw(permission),
    mayPayOnAccount,
    balance,
    balanceFailed: account.failed,
    walletBalance,
    walletFailed: wallet.failed,
    changePayType,
    chooseBalance,
    chooseOnAccount,
    chooseWallet,
    refresh,
    questions: () => [{ loading: deciding }],
  })
}
