import type { InjectionKey, Ref } from 'vue'
import { onHide } from '@dcloudio/uni-app'
import { computed, inject, provide, ref, watch } from 'vue'
import { ifEmpty } from '@/config/callError'
import { useLoad } from '@/mixins/useLoad'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { useTimers } from '@/mixins/useTimers'
import { isLogin } from '@/utils/account/user'

interface Host {
  /** Raised by 1 each time the blocks have to load, such as for another role. */
  roleSuccess: Ref<boolean>
  /** No other page lies over the home page, and the app is open. */
  inFront: Ref<boolean>
}

const HOST: InjectionKey<Host> = Symbol('home')
/** Milliseconds that the blocks wait at most for the goods to load first. */
const HEAD_START = 400

/** For the page: its blocks load once the role is known and the goods have had their turn. */
export function hostBlocks(isRoleKnown: () => boolean, awaitsGoods: () => boolean) {
  const host = { roleSuccess: ref(false), inFront: ref(true) }
  const timers = useTimers()

  watch([isRoleKnown, awaitsGoods], ([known, waits]) => {
    timers.stopAll()
    if (known)
      timers.after(waits ? HEAD_START : 0, () => host.roleSuccess.value = true)
    else
      host.roleSuccess.value = false
  })
  onEachShow(() => host.inFront.value = true)
  onHide(() => host.inFront.value = false)
  provide(HOST, host)
}

export const useHost = () => inject(HOST)!

interface Options {
  /** The block is only for users who are logged in; for guests nothing is loaded. */
  needsLogin?: boolean
  /** Loads again whenever the page comes back. */
  onReturn?: boolean
}

/** What a block of the home page shows. It stays while it is loaded again, and when that fails. */
export function useBlock<T>(fetch: () => Promise<T>, { needsLogin, onReturn }: Options = {}) {
  const { roleSuccess, inFront } = useHost()
  const isMeant = () => !needsLogin || !!isLogin(true)
  const { data, state, load } = useLoad(async () => isMeant() ? ifEmpty(fetch()) : undefined)
  const answered = ref(false)

  watch(state, () => answered.value = true, { once: true })
  watch(roleSuccess, risen => risen && load(), { immediate: true })
  if (onReturn)
    watch(inFront, back => back && roleSuccess.value && load())

  /** Its place is kept free until the first answer tells whether there is anything. */
  const awaited = computed(() => isMeant() && !answered.value)

  return { data, state, awaited, load }
}
