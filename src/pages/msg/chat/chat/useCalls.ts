import type { Peer } from './usePeer'
import type { Code } from '@/models/common/codes'
import type { Invitation } from '@/platform/nim/provider'
import { orElse } from '@/config/callError'
import { usePage } from '@/mixins/usePage'
import { sameCode } from '@/models/common/codes'
import { SubType } from '@/models/message/nimMessage'
import { choose, confirm, toast } from '@/platform/dialogs'
import { requestPermissions } from '@/store/permissions'
import { onNimEvent, withNim } from '@/utils/nimUtil'
import { jumpTo } from '@/utils/util'

const CALL_PAGE = '/pages/msg/videoViewStore/videoViewStore'

/** The ways from a conversation into a call. */
export function useCalls({ account, msgExt }: Peer) {
  const { goOn } = usePage()
  async function toVoicePage(type: Code) {
    const isAllowed = await requestPermissions('RECORD_AUDIO') === 1 && (!sameCode(type, SubType.VideoCall) || await requestPermissions('CAMERA') === 1)
    if (isAllowed)
      goOn(() => jumpTo(CALL_PAGE, { invite: 0, accept: 1, toAccid: account, type, ...msgExt(), voiveType: type }))
    else
      toast('您已拒绝App相关权限，请重新授权')
  }

  async function offerCall() {
    const type = [SubType.VideoCall, SubType.VoiceCall][await choose(['视频通话', '语音通话']) ?? -1]
    if (type)
      await toVoicePage(type)
  }

  async function answer({ fromAccid, requestId, metaData }: Invitation) {
    const { targetName, targetAvatar } = msgExt()
    if (await confirm(`${targetName}邀请您通话`, { confirmText: '接听', cancelText: '拒绝' }))
      goOn(() => jumpTo(CALL_PAGE, { invite: 1, accept: 1, targetName, targetAvatar }))
    else
      await withNim(nim => nim.rejectInvite(metaData.channelInfo.channelId, fromAccid, requestId)).catch(orElse())
  }

  onNimEvent(event => event.event === 'invited' && event.invitation.fromAccid === account && answer(event.invitation))

  return { toVoicePage, offerCall }
}
