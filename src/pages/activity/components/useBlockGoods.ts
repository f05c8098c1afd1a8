import { ref } from 'vue'
import { api } from '@/config/http.api'
import { usePageParams } from '@/mixins/pageParams'
import { usePagedList } from '@/mixins/usePagedList'
import { readColour, readPicture } from '@/models/activity/links'
import { $storeAccess } from '@/store'
import { getSaleCity } from '@/utils/account/user'
import { takePageRole } from './pageRole'

export type BlockGoods = ReturnType<typeof useBlockGoods>

interface Link {
  exclusiveId?: string
  /** The place on the home page, where the link names one. */
  place?: { indexType: string, saleCity: string }
}

/** The goods of an exclusive block of the home page, which can be searched by name; `searchOf` picks the block. */
export function useBlockGoods(searchOf: (link: Link) => object) {
  const { role, scene, type, exclusiveId, bgImg, bgColor }
    = usePageParams({ role: Number, scene: String, type: String, exclusiveId: String, bgImg: readPicture, bgColor: readColour })
  if (scene)
    $storeAccess('recommentUserCode', scene)
  takePageRole(role)

  const productName = ref('')
  const list = usePagedList((current, size) => {
    const place = type ? { indexType: type, saleCity: getSaleCity() } : undefined
    return api.findExclusiveProductList({ current, size, search: { ...searchOf({ exclusiveId, place }), productName: productName.value } })
  }, { loadOn: 'mount', key: 'id' })

  function search(text: string) {
    productName.value = text
    return list.reload({ clear: true })
  }

  return { list, search, bgImg, bgColor }
}
