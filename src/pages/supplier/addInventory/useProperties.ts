import type { Ref } from 'vue'
import type { Property } from '@/models/goods/product'
import type { ProductForm } from '@/models/supplier/goods/productForm'
import type { Maker, PropertyDefinition, PropertyField } from '@/models/supplier/goods/properties'
import { computed, reactive } from 'vue'
import { noneYet } from '@/config/callError'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { unique } from '@/models/common/lists'
import { hasThreeLevels, lookUpRole } from '@/models/supplier/goods/productForm'
import { addableDefinitions, addedField, basicFields, categoryFields, defectShareFor, isDefectShare, supplierFields } from '@/models/supplier/goods/properties'

/** The properties in the editor. `stored` are the values of a stored product or a template. */
export function useProperties(form: Ref<ProductForm>, maker: Ref<Maker | undefined>, stored?: Property[]) {
  const general = useLoad(async () => {
    const [own, definitions] = await Promise.all([api.findSProductPreteriesList().catch(noneYet), api.productPropertiesList().catch(noneYet)])
    const fields = [...supplierFields(own, stored ?? []), ...basicFields(definitions, stored, maker.value)]
    return reactive({ definitions, fields })
  }, { loadOn: 'mount' })

  const ofCategory = useLoad(async () => {
    if (!hasThreeLevels(form.value))
      return []
    const properties = await api.findProductProListByThirdTypeId({ thirdTypeId: form.value.typeId, roleCode: lookUpRole(form.value) }).catch(noneYet)
    return reactive(categoryFields(properties, stored ?? []))
  }, { query: () => form.value.typeId, loadOn: 'mount' })

  /** Each property once: the category's, the supplier's, then the basic and the added ones. */
  const fields = computed(() => unique<PropertyField>([...ofCategory.data.value ?? [], ...general.data.value?.fields ?? []], 'id'))

  const addable = computed(() => addableDefinitions(general.data.value?.definitions ?? [], fields.value))

  /** Begins anew, as on opening the page; with the values of a template, if there are any. */
  function start(values?: Property[]) {
    stored = values
    general.load({ clear: true })
    ofCategory.load({ clear: true })
  }

  function choose(field: PropertyField, value: string) {
    field.value = value
    const share = defectShareFor(field)
    const defects = fields.value.find(isDefectShare)
    if (defects && share !== undefined)
      defects.value = share
  }

  function add(definition: PropertyDefinition) {
    general.data.value!.fields.push(addedField(definition))
  }

  function remove(field: PropertyField) {
    const { fields } = general.data.value!
    fields.splice(fields.indexOf(field), 1)
  }

  return { fields, addable, loads: [general, ofCategory], start, choose, add, remove }
}
