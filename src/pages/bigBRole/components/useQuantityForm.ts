import type { AssortmentLine } from '@/models/bigB/assortment'
import { ref, shallowRef } from 'vue'
import { failedCall } from '@/config/callError'
import { api } from '@/config/http.api'
import { useForm } from '@/mixins/useForm'
import { ownQuantity } from '@/models/bigB/assortment'
import { toast } from '@/platform/dialogs'

/** The quantity and remark that a buyer types: for goods that are added, or for a line of the purchase list. */
export function useQuantityForm(refresh: () => unknown) {
  const shown = ref(false)
  const line = shallowRef<AssortmentLine>()
  let mode: 'add' | 'edit' = 'add'
  const { values, busy, reset, submit } = useForm(() => ({ quantity: '', remarks: '' }), {
    rules: ({ quantity }) => !(Number(quantity) > 0) && '请输入大于0的采购数量!',
  })

  function open(chosen: AssortmentLine, how: typeof mode) {
    line.value = chosen
    mode = how
    reset({ quantity: how === 'edit' ? ownQuantity(chosen) : '', remarks: chosen.remarks ?? '' })
    shown.value = true
  }

  function send(typed: typeof values) {
    const { id, restaurantCode, productNormId, productPic } = line.value!
    const quantity = Number(typed.quantity)
    const remarks = typed.remarks.trim()
    return mode === 'edit'
      ? api.restaurantBProduct_updateBPurchaseAmountAndRemarks({ id, remarks, amount: quantity })
      : api.addDefinedProductNorm({ restaurantCode, productNormId, noteAmount: quantity, remarks, productPic })
  }

  async function save() {
    try {
      await submit(send, { loading: '操作中,请稍等！', success: '操作成功!', after: saved })
    }
    catch (error) {
      // What was typed stays for the next try.
      const { isLost, isExpired, desc } = failedCall(error)
      if (!isLost && !isExpired)
        toast(desc || '操作失败!')
    }
  }

  function saved() {
    shown.value = false
    return refresh()
  }

  return { shown, line, values, busy, open, save }
}
