import { watch } from 'vue'
import { noneYet } from '@/config/callError'
import { api } from '@/config/http.api'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { usePagedList } from '@/mixins/usePagedList'
import { relation } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { store } from '@/store'
import { followCorrection } from '@/utils/account/addresses'
import { isLogin } from '@/utils/account/user'

/** The addresses of the chosen role, read anew whenever the page shows. */
export function useAddresses() {
  const list = usePagedList(() => api.restaurant_receive(relation(store.chooseRole)).catch(noneYet), { key: 'id' })
  onEachShow(() => {
    if (isLogin(true))
      list.refresh()
  })
  // A correction whose answer was lost shows only here.
  watch(list.records, (addresses, before) => before.forEach((address) => {
    const now = addresses.find(({ id }) => sameCode(id, address.id))
    if (now && now !== address)
      followCorrection(address, now)
  }))
  return list
}
