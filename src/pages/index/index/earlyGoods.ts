import type { feedSearch } from '@/models/goods/homeFeed'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'

interface Query {
  current: number
  size: number
  search: ReturnType<typeof feedSearch>
}

/** Goods that can be asked for before it is known which ones will be shown. */
export function earlyGoods() {
  let early: { query: string, answer: ReturnType<typeof get>, settle: (wanted: boolean) => void } | undefined

  const get = (query: Query & { wanted?: Promise<boolean> }) => api.findWebChartPageIndexNavigationList(query)

  function askEarly(query: Query) {
    early?.settle(false)
    let settle!: (wanted: boolean) => void
    const answer = get({ ...query, wanted: new Promise<boolean>(resolve => settle = resolve) })
    answer.catch(orElse())
    early = { query: JSON.stringify(query), answer, settle }
  }

  /** Takes the early answer if it is to the same question. */
  function getGoods(query: Query) {
    const asked = early
    early = undefined
    const fits = asked?.query === JSON.stringify(query)
    asked?.settle(fits)
    return fits ? asked!.answer : get(query)
  }

  return { askEarly, getGoods }
}
