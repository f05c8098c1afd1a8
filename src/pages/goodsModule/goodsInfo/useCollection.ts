import type { GoodsRecord } from './useRecord'
import { computed, ref, watch } from 'vue'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { relation } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { requests } from '@/models/common/latest'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { buyerKey } from '@/utils/account/roles'
import { openPage } from '@/utils/navigation'

/** What the backend is asked about a product in the collection. */
const State = { Read: 0, Collect: 1, Remove: 2 } as const

/** Whether the product is in the buyer's collection. */
export function useCollection({ link, track }: GoodsRecord) {
  const { busy, run } = useAction()
  const state = ref<number>()
  const collected = computed(() => sameCode(state.value, 1))

  const newRequest = requests()

  async function ask(colloectionType: number) {
    const isLatest = newRequest()
    const answer = await api.collectionProduct({ productId: link.value.id, ...relation(store.chooseRole, store.userRole), colloectionType })
    if (isLatest())
      state.value = answer ?? Number(colloectionType === State.Collect)
  }

  const send = (colloectionType: number, success: string) => run(() => ask(colloectionType), { success })

  function toggleCollected() {
    track('clickCollect')
    if (busy.value)
      return toast('点击太频繁了！')
    if (!store.userInfo?.mobile) {
      toast('请先登录！')
      return openPage('/pages/login/login')
    }
    return collected.value ? send(State.Remove, '取消收藏！') : send(State.Collect, '收藏成功！')
  }

  function load() {
    if (store.userInfo?.mobile)
      ask(State.Read).catch(orElse())
  }

  watch(buyerKey, load)

  return { collected, load, toggleCollected }
}
