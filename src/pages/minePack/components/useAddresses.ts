import { noneYet } from '@/config/callError'
import { api } from '@/config/http.api'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { usePagedList } from '@/mixins/usePagedList'
import { relation } from '@/models/account/role'
import { store } from '@/store'
import { isLogin } from '@/utils/account/user'

/** The addresses of the chosen role, read anew whenever the page shows. */
export function useAddresses() {
  const list = usePagedList(() => api.restaurant_receive(relation(store.chooseRole)).catch(noneYet), { key: 'id' })
  onEachShow(() => {
    if (isLogin(true))
      list.refresh()
  })
  return list
}
