import { computed } from 'vue'
import { getOptionsData } from '@/mixins/pageParams'
import { useLoad } from '@/mixins/useLoad'
import { usePage } from '@/mixins/usePage'
import { goBack } from '@/utils/navigation'

/** The parameters of the activity editors. `subject` names the activity in the title. */
export function useEditorPage<Stored>(subject: string, fetchStored: (activityId: string, supplierId?: string) => Promise<Stored>) {
  const { leave } = usePage()
  const { createType, supplierId, activityId } = getOptionsData()
  const edits = createType === 'edit'
  const verb = edits ? '修改' : '创建'

  const stored = useLoad(() => fetchStored(activityId ?? '', supplierId), { loadOn: edits ? 'mount' : undefined })
  const ready = computed(() => !edits || stored.state.value === 'ready')

  uni.setNavigationBarTitle({ title: verb + subject })

  return {
    supplierId,
    edits,
    verb,
    stored,
    ready,
    /** The fields by which the backend knows the activity when it is saved. */
    ids: { supplierId, ...edits && { id: activityId } },
    saving: { loading: '保存中', success: `${verb}活动成功！`, after: () => leave(goBack) },
  }
}
