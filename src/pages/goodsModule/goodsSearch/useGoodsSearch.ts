import type { Suggestion } from '@/models/goods/goodsSearch'
import { onLoad } from '@dcloudio/uni-app'
import { ref, shallowRef } from 'vue'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { roleCode } from '@/utils/account/roles'
import { useResults } from './useResults'
import { useWords } from './useWords'

/** What stands below the search box. */
type View = 'words' | 'suggestions' | 'results'

export function useGoodsSearch() {
  const view = ref<View>('words')
  const text = ref('')
  const suggestions = shallowRef<Suggestion[]>([])
  const words = useWords()
  const results = useResults(text)

  onLoad((params) => {
    if (params?.keyword)
      search(params.keyword)
  })

  function type(typed: string) {
    // The runtime may report the last key only after the search has begun.
    if (typed === text.value)
      return
    text.value = typed
    view.value = typed ? 'suggestions' : 'words'
    if (typed)
      suggest(typed)
    else
      suggestions.value = []
  }

  async function suggest(productName: string) {
    const search = { roleCode: roleCode(), productName, sortType: '2', lowOrHigh: '1', parentIds: '' }
    const found = await api.findWebChartProductNameList({ search, current: 1, size: 12, appId: 'fendraApp' }).catch(orElse())
    if (found && productName === text.value)
      suggestions.value = found
  }

  function search(word = text.value) {
    text.value = word
    view.value = 'results'
    results.find()
    if (word)
      words.remember(word)
  }

  return { ...words, ...results, view, text, suggestions, type, search }
}
