import type { ChatMessage, ChatRow } from '@/models/chat/message'
import { computed, ref, shallowRef } from 'vue'

export type Records = ReturnType<typeof useRecords>

/** What the conversation shows, newest first. Records are replaced, never changed, so that only their own row is drawn again. */
export function useRecords() {
  const rows = shallowRef<ChatRow[]>([])
  const messages = computed(() => rows.value.map(({ message }) => message))
  /** Only while the screen is shown may a live answer pay, dial or open a page. */
  const pageVisible = ref(false)
  /** Keys fall from the newest record to the oldest. */
  let newestKey = 0
  let oldestKey = 0

  /** Adds at the newest end; answers the record's key. */
  function add(message: ChatMessage): number {
    rows.value = [{ key: ++newestKey, message }, ...rows.value]
    return newestKey
  }

  function addOlder(older: ChatMessage[]) {
    rows.value = [...rows.value, ...older.map(message => ({ key: --oldestKey, message }))]
  }

  /** Replaces the record with this key; adds it when there is none. */
  function put(key: number | undefined, message: ChatMessage): number {
    if (key === undefined || !rows.value.some(row => row.key === key))
      return add(message)
    rows.value = rows.value.map(row => row.key === key ? { key, message } : row)
    return key
  }

  /** Moves the record behind those that have come meanwhile; answers its new key. */
  function toEnd(key: number): number {
    const [newest] = rows.value
    const row = rows.value.find(each => each.key === key)
    if (!row || row === newest)
      return key
    remove([row])
    return add(row.message)
  }

  function remove(gone: ChatRow[]) {
    rows.value = rows.value.filter(row => !gone.includes(row))
  }

  const has = (type: ChatMessage['type']) => rows.value.some(({ message }) => message.type === type)
  const clear = () => rows.value = []

  return { rows, messages, pageVisible, add, addOlder, put, toEnd, remove, has, clear }
}
