import { computed } from 'vue'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'

export function useMembership() {
  const { data: answer, state, load } = useLoad(async () => ({ record: await ifEmpty(api.member_equity_isCheckMemberInfo()) }), { loadOn: 'mount' })

  const userMemberInfo = computed(() => answer.value?.record)
  /** Only once the backend has said that the user is no member: nobody pays twice. */
  const mayJoin = computed(() => Boolean(answer.value) && !userMemberInfo.value)

  async function saveBirthday(birthDay: string) {
    const record = { ...userMemberInfo.value!, birthDay }
    await api.member_equity_memberInfoEditVO(record)
    answer.value = { record }
  }

  return { userMemberInfo, mayJoin, state, load, saveBirthday }
}
