import type { Choice } from '@/models/common/choices'
import { config } from '@/config'
import { CallError } from '@/config/callError'
import { store } from '@/store'
import { chatWith, getMarketDataByDict } from '@/utils/util'

export function chatWithHeadquarters() {
  chatWith(store.imUserId, `${config.appName}总部客服`)
}

/** A dictionary of the marketing service as tabs or chips; it fails as a call does. */
export async function dictionaryChoices(name: string): Promise<Choice<string>[]> {
  const items = await getMarketDataByDict(name).catch(reply => Promise.reject(new CallError(reply)))
  return items.map(({ dictValue, dictLabel }) => ({ value: dictValue, label: dictLabel }))
}
