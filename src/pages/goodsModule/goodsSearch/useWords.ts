import { ref, shallowRef } from 'vue'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { onEachShow } from '@/mixins/useLoadTriggers'

/** Words that a tap searches for: what the buyer searched for before, and what many search for. */
export function useWords() {
  const history = shallowRef<string[]>([])
  const hotTerms = shallowRef<string[]>([])
  const loaded = ref(false)
  const { run } = useAction()

  onEachShow(async () => {
    await Promise.all([getHistory(), getHotTerms()])
    loaded.value = true
  })

  async function getHistory() {
    const found = await api.findSearchHistory({ current: 1, size: 100 }).catch(orElse())
    history.value = found?.records?.map(({ keyWord }) => keyWord) ?? history.value
  }

  async function getHotTerms() {
    const found = await api.hot_term({ current: 1, size: 10 }).catch(orElse())
    hotTerms.value = found?.records?.map(({ termName }) => termName) ?? hotTerms.value
  }

  async function remember(keyWord: string) {
    await api.search_history_add({ keyWord }).catch(orElse())
    getHistory()
  }

  const forget = () => run(async () => {
    await api.search_history_del()
    await getHistory()
  })

  return { history, hotTerms, loaded, remember, forget }
}
