import type { BillPayment, GeneratedBill, PaidBills } from '@/models/order/bill'
import { ref, watch } from 'vue'
import { ifEmpty, orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { BillState, isPayable } from '@/models/order/bill'
import { store } from '@/store'
import { ofPhone } from '@/store/stored'

/** Bills that the payment app has reported as paid. The backend is told until it confirms, even after a restart, and offers them for payment until then. */
const paid = ref<PaidBills[]>(ofPhone.paidBills.read() ?? [])
watch(paid, bills => ofPhone.paidBills.tryWrite(bills.filter(({ isConfirmed }) => !isConfirmed)), { deep: true })

const ownPayments = () => paid.value.filter(({ userCode }) => userCode === store.userInfo?.userCode)

export function notePaidBills({ orderCode, payStyle }: BillPayment, accountNumbers: string[]) {
  paid.value.push({ orderCode, payStyle, accountNumbers, userCode: store.userInfo?.userCode, isConfirmed: false })
}

/** Tells the backend of the payments; false when it hasn't confirmed all of them. */
export async function confirmPaidBills(): Promise<boolean> {
  const open = ownPayments().filter(({ isConfirmed }) => !isConfirmed)
  await Promise.all(open.map(async (payment) => {
    payment.isConfirmed ||= await ifEmpty(api.paySuccessChangeSettlement({ payCode: payment.orderCode, payStyle: payment.payStyle })).then(() => true, orElse(false))
  }))
  return open.every(({ isConfirmed }) => isConfirmed)
}

/** From then on, these bills are shown as the backend has them. */
export function forgetConfirmedBills() {
  paid.value = paid.value.filter(({ isConfirmed }) => !isConfirmed)
}

/** The bill as it is shown: a paid one counts as being settled until the backend has it settled. */
export function withPayment(bill: GeneratedBill): GeneratedBill {
  const isPaid = isPayable(bill) && ownPayments().some(({ accountNumbers }) => accountNumbers.includes(bill.accountNumber))
  return isPaid ? { ...bill, settlementState: BillState.Settling } : bill
}
