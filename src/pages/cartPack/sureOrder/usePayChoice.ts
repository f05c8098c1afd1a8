import type { Coupons } from './useCoupons'
import type { Fees } from './useFees'
import type { OrderDraft } from '@/models/checkout/draft'
import type { PayTypeCode } from '@/models/order/payment'
import { computed, markRaw, reactive, ref } from 'vue'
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
  /** While a tap on the balance waits for its amount, another tap may choose a different pay type. */
  const newTap = requests()

  const permission = useLoad(() => api.accountPayWay({ relationCode: store.chooseRole?.id }))
  const account = useLoad(() => api.getRestAccount({ restaurantCode: store.chooseRole?.id }))
  const wallet = useLoad(() => api.myWallet())
  const mayPayOnAccount = computed(() => !!permission.data.value?.userFlag)
  const balance = computed(() => Math.max(Number(account.data.value?.balance) || 0, 0))
  const walletBalance = computed(() => Number(wallet.data.value?.balanceMoney) || 0)

  function changePayType(chosen: PayTypeCode) {
    newTap()
    type.value = chosen
    if (chosen === PayType.Bill)
      return coupons.clear()
    coupons.ask()
    fees.refresh()
  }

  /** A refused tap counts as one on the present type. */
  async function chooseBalance() {
    const isLatest = newTap()
    if ((await whenCurrent([account])).length || !isLatest())
      return
    if (sameCode(account.data.value?.status, FROZEN))
      toast('账户已冻结，不能使用账户余额！')
    else if (balance.value < total())
      toast('账户余额不足！')
    else
      type.value = PayType.Balance
    changePayType(type.value)
  }

  function chooseOnAccount() {
    newTap()
    type.value = PayType.OnAccount
    byWallet.value = false
  }

  async function chooseWallet() {
    if ((await whenCurrent([wallet])).length)
      return
    if (walletBalance.value)
      byWallet.value = true
    else
      toast('余额不足')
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
    walletBalance,
    changePayType,
    chooseBalance,
    chooseOnAccount,
    chooseWallet,
    refresh,
    questions: () => [account, wallet],
  })
}
