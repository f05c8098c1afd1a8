import type { Editor } from './useEditor'
import type { PriceQuestion } from '@/models/supplier/goods/prices'
import type { SupplierProduct } from '@/models/supplier/goods/product'
import type { ProductDraft } from '@/models/supplier/goods/productForm'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { usePage } from '@/mixins/usePage'
import { checkPriceFluctuation } from '@/models/supplier/goods/prices'
import { refusal } from '@/models/supplier/goods/productForm'
import { areSameNorms, changedProductBody, newProductBody } from '@/models/supplier/goods/saveBodies'
import { toast } from '@/platform/dialogs'
import { transferRefusal } from '@/platform/transfers'
import { goBack } from '@/utils/navigation'

/** The button "保存". The record that the supplier confirms is the one that is sent. */
export function useSaving(editor: Editor, confirms: (question: PriceQuestion) => Promise<boolean>) {
  const { busy: sending, run } = useAction()
  const { leave } = usePage()

  async function save() {
    if (editor.loads.some(({ loading, state }) => loading.value || state.value === 'failed'))
      return toast('数据尚未加载，请稍后重试')
    const draft = { form: editor.form.value, norms: editor.norms.pkgData.value, properties: editor.properties.fields.value }
    const wrong = transferRefusal() || refusal(draft)
    editor.checked.value = true
    if (wrong)
      return toast(wrong)
    await (editor.stored ? saveChanged(draft, editor.stored) : saveNew(draft))
  }

  async function saveNew(draft: ProductDraft) {
    const records = newProductBody(draft, editor.supplierId)
    if (await confirms({ productName: draft.form.name, norms: records, changes: [] }))
      await run(() => api.addSupplierProductList(records), { loading: '', success: '新增成功', after: editor.clear })
  }

  async function saveChanged(draft: ProductDraft, { productId, norms }: SupplierProduct) {
    const submitData = changedProductBody(draft, productId)
    const baseline = norms ?? []
    if (areSameNorms(submitData.norms, baseline) || await confirms({ ...submitData, changes: checkPriceFluctuation(submitData.norms, baseline) }))
      // The button stays busy until the page is left: a second save would add the new norms again.
      await run(() => api.productUpdateSupplierById(submitData), { loading: '', success: '修改成功', after: () => leave(goBack, 1000) })
  }

  return { save, sending }
}
