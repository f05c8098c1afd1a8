import type { WantedProduct } from '@/models/goods/wantedGoods'
import { reportBug } from '@/config/callError'
import { api } from '@/config/http.api'
import { useForm } from '@/mixins/useForm'
import { PRODUCT_GRADES, wantedRefusal, wantedRequest, withSquareBrackets } from '@/models/goods/wantedGoods'
import { notice, toast } from '@/platform/dialogs'
import { store } from '@/store'

export type Block = WantedProduct & { key: number }

export function useWantedForm() {
  let lastKey = 0
  const emptyBlock = (): Block => ({ key: ++lastKey, productName: '', productAmount: '', productNorm: '' })

  const { values, busy, reset, submit } = useForm(
    () => ({ blocks: [emptyBlock()], remark: '', productGrade: PRODUCT_GRADES[0] }),
    { rules: ({ blocks }) => blocks.map(wantedRefusal) },
  )

  function addBlock() {
    const last = values.blocks.length - 1
    const refusal = wantedRefusal(values.blocks[last], last)
    if (refusal)
      toast(refusal)
    else
      values.blocks.push(emptyBlock())
  }

  function removeBlock(index: number) {
    if (values.blocks.length > 1)
      values.blocks.splice(index, 1)
    else
      toast('必须保留一个商品')
  }

  /** What was accepted leaves the form, so that sending the rest again asks for nothing twice. */
  async function send() {
    const refused = await submit(() => Promise.all(values.blocks.map(sendBlock)), { loading: '提交中' })
    if (!refused)
      return
    const rest = values.blocks.filter((_, n) => refused[n])
    if (rest.length) {
      values.blocks = rest
      return
    }
    await notice('提交成功，请等待平台审核')
    reset()
  }

  /** Sends one block of the form; true when that failed. */
  async function sendBlock(block: Block): Promise<boolean> {
    const { id: relationCode, name: relationName, receiveTel: relationMobile } = store.chooseRole ?? {}
    block.productNorm = withSquareBrackets(block.productNorm)
    try {
      await api.addDefinedProduct({ ...wantedRequest(block), productGrade: values.productGrade, relationCode, relationName, relationMobile })
      return false
    }
    catch (error) {
      reportBug(error)
      return true
    }
  }

  return { values, busy, addBlock, removeBlock, send }
}
