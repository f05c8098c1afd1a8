import type { Choice } from '@/models/common/choices'
import { config } from '@/config'
import { store } from '@/store'
import { chatWith, getMarketDataByDict } from '@/utils/util'

export function chatWithHeadquarters() {
  chatWith(store.imUserId, `${config.appName}总部客服`)
}

/** A dictionary of the marketing service as tabs or chips. */
export async function dictionaryChoices(name: string): Promise<Choice<string>[]> {
  const items = await getMarketDataByDict(name)
  return items.map(({ dictValue, dictLabel }) => ({ value: dictValue, label: dictLabel }))
}
