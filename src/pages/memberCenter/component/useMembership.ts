import { computed } from 'vue'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { areCurrent } from '@/mixins/useQuestion'
import { NO_MEMBER } from '@/models/member/membership'
import { toast } from '@/platform/dialogs'

export function useMembership() {
  const record = useLoad(async () => ({ record: await ifEmpty(api.member_equity_isCheckMemberInfo()) }), { loadOn: 'mount' })

  const { data: answer, state, load } = record

  const userMemberInfo = computed(() => answer.value?.record)
  /** Only once the backend has said that the user is no member: nobody pays twice. */
  const mayJoin = computed(() => Boolean(answer.value) && !userMemberInfo.value)

  /** For a tap on a benefit: a user who is no member is told so. */
  async function isMember(): Promise<boolean> {
    if (!await areCurrent(record))
      return false
    if (!userMemberInfo.value)
      toast(NO_MEMBER)
    return !!userMemberInfo.value
  }

  async function saveBirthday(birthDay: string) {
    const record = { ...userMemberInfo.value!, birthDay }
    await api.member_equity_memberInfoEditVO(record)
    answer.value = { record }
  }

  return { userMemberInfo, mayJoin, state, load, isMember, saveBirthday }
}
