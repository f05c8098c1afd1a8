import type { BillPayment, GeneratedBill, PaidBills } from '@/models/order/bill'
import { ref, watch } from 'vue'
import { ifEmpty, orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { BillState, isPayable } from '@/models/order/bill'
import { store } from '@/store'
import { ofPhone } from '@/store/stored'

/** The backend is told of them until it has heard it, over restarts too, and offers the bills for payment until then. */
const paid = ref<PaidBills[]>(ofPhone.paidBills.read() ?? [])
watch(paid, bills => ofPhone.paidBills.tryWrite(bills.filter(({ isConfirmed }) => !isConfirmed)), { deep: true })

const ownPayments = () => paid.value.filter(({ userCode }) => userCode === store.userInfo?.userCode)

export function notePaidBills({ orderCode, payStyle }: BillPayment, accountNumbers: string[]) {
  paid.value.push({ orderCode, payStyle, accountNumbers, userCode: store.userInfo?.userCode, isConfirmed: false })
}

/** False when the backend has not heard of every payment yet. */
export async function confirmPaidBills(): Promise<boolean> {
  const open = ownPayments().filter(({ isConfirmed }) => !isConfirmed)
  await Promise.all(open.map(async (payment) => {
    payment.isConfirmed ||= await ifEmpty(api.paySuccessChangeSettlement({ payCode: payment.orderCode, payStyle: payment.payStyle })).then(() => true, orElse(false))
  }))
  return open.every(({ isConfirmed }) => isConfirmed)
}

/** From then on the backend's word on these bills counts alone. */
export function forgetConfirmedBills() {
  paid.value = paid.value.filter(({ isConfirmed }) => !isConfirmed)
}

/** The bill as it is shown: once its money has been taken it is being settled, unless the backend has it settled. */
export function withPayment(bill: GeneratedBill): GeneratedBill {
  const isPaid = isPayable(bill) && ownPayments().some(({ accountNumbers }) => accountNumbers.includes(bill.accountNumber))
  return isPaid ? { ...bill, settlementState: BillState.Settling } : bill
}
