import { ref } from 'vue'
import { useAction } from '@/mixins/useAction'

/** A sheet that saves one change, tells so and closes. */
export function useSavingSheet(onSaved: () => void) {
  const shown = ref(false)
  const { busy, run } = useAction()

  async function send(call: () => Promise<unknown>) {
    await run(call, { success: '操作成功！', after: finish })
  }

  function finish() {
    shown.value = false
    onSaved()
  }

  return { shown, busy, send }
}
