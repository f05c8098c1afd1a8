import type { InjectionKey } from 'vue'
import type { useSupplierPage } from '@/mixins/supplier/useSupplierPage'
import type { ProductForm } from '@/models/supplier/goods/productForm'
import type { TemplateRow } from '@/models/supplier/goods/template'
import { computed, inject, onUnmounted, provide, ref } from 'vue'
import { failedCall, ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { useLoad } from '@/mixins/useLoad'
import { usePage } from '@/mixins/usePage'
import { sameCode } from '@/models/common/codes'
import { last } from '@/models/common/lists'
import { copiedNorm, storedNorm } from '@/models/supplier/goods/normDraft'
import { copiedForm, copiedProperties, emptyForm, fieldErrors, lookUpRole, parentsOf, storedForm } from '@/models/supplier/goods/productForm'
import { notice } from '@/platform/dialogs'
import { ofUser } from '@/store/stored'
import { supplierCategories } from '@/utils/supplier/categories'
import { useNorms } from './useNorms'
import { useProperties } from './useProperties'

export type Editor = ReturnType<typeof createEditor>
type SupplierPage = ReturnType<typeof useSupplierPage>

const EDITOR: InjectionKey<Editor> = Symbol('editor')

export function provideEditor(page: SupplierPage, editing: boolean): Editor {
  const editor = createEditor(page, editing)
  provide(EDITOR, editor)
  return editor
}

export const useEditor = () => inject(EDITOR)!

function createEditor({ supplierId, supplier }: SupplierPage, editing: boolean) {
  const stored = editing ? ofUser.inventoryItem.read() ?? undefined : undefined
  const form = ref(stored ? storedForm(stored) : emptyForm())
  const norms = useNorms(form, stored?.norms?.map(storedNorm))
  const properties = useProperties(form, supplier, stored && (stored.proList ?? []))
  const { run } = useAction()
  const { goOn } = usePage()

  /** A save has been tried: from then on the fields tell what they lack. */
  const checked = ref(false)
  const errors = computed<Partial<ReturnType<typeof fieldErrors>>>(() => checked.value ? fieldErrors(form.value) : {})

  const defaultArea = useLoad(() => api.findDefultSetBusinessArea(), { loadOn: 'mount' })
  const channelLocked = computed(() => editing || (!!defaultArea.data.value && !sameCode(defaultArea.data.value.areaCode, supplier.value?.areaCode)))

  const categoryName = useLoad(async () => {
    const category = await findCategory(form.value)
    form.value.sort ||= category?.typeName ?? ''
  }, stored && { loadOn: 'mount' })

  /** What the form can't be saved without. */
  const loads = [categoryName, ...properties.loads]

  onUnmounted(ofUser.inventoryItem.remove)

  /** Fills the form from a template, if that is still wanted once it has arrived; true once it is filled. */
  function reuse({ id }: TemplateRow, isWanted: () => boolean) {
    return run(async () => {
      const template = await ifEmpty(api.findProductTempleteDetail({ id })).catch((error) => {
        notice(failedCall(error).desc || '获取商品信息错误！', { title: '错误提示' })
        throw error
      })
      if (!template)
        return void notice('获取商品信息错误！', { title: '错误提示' })
      const copy = copiedForm(template)
      const category = await findCategory(copy)
      if (!isWanted())
        return false
      start({ ...copy, sort: category?.typeName ?? '', qcReportNotNull: category?.qcReportNotNull ?? '' })
      norms.start(template.normWeChartVo?.map(copiedNorm))
      properties.start(copiedProperties(template))
      return true
    }, { loading: '' })
  }

  /** Empties the form for the next product. */
  function clear() {
    start(emptyForm())
    norms.start()
    properties.start()
  }

  function start(values: ProductForm) {
    form.value = values
    checked.value = false
    goOn(() => uni.pageScrollTo({ scrollTop: 0, duration: 0 }))
  }

  return { supplierId, stored, form, norms, properties, loads, checked, errors, channelLocked, reuse, clear }
}

async function findCategory(form: ProductForm) {
  const parents = parentsOf(form)
  if (!form.typeId || parents.length > 2)
    return undefined
  const siblings = await supplierCategories(Number(last(parents) ?? 0), lookUpRole(form))
  return siblings.find(({ id }) => sameCode(id, form.typeId))
}
