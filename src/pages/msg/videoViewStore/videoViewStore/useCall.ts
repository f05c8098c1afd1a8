import type { CallEngine, Invitation, Nim } from '@/platform/nim/provider'
import { computed, onMounted, onUnmounted, reactive, ref, watchEffect } from 'vue'
import { orElse } from '@/config/callError'
import { getOptionsData } from '@/mixins/pageParams'
import { usePage } from '@/mixins/usePage'
import { useTimers } from '@/mixins/useTimers'
import { sameCode } from '@/models/common/codes'
import { recordOf, textOf } from '@/models/common/json'
import { getUuid } from '@/models/common/texts'
import { callLength, SubType } from '@/models/message/nimMessage'
import { confirm, toast } from '@/platform/dialogs'
import { store } from '@/store'
import { goBack } from '@/utils/navigation'
import { checkImStatus, failedNim, getChannelInfo, hasNim, onNimEvent, withNim } from '@/utils/nimUtil'

/** The user's id in the media channel. */
function mediaUserId(): string {
  const id = store.userInfo?.userId ?? ''
  const phone = store.userInfo?.phonenumber ?? store.userInfo?.mobile ?? ''
  return `1${id.slice(5, 8)}${phone.slice(3, 5)}${id.slice(-4).slice(0, 2)}${phone.slice(8, 11)}`
}

/** The page's call: placed, or answered where the page was opened for an invitation. */
export function useCall() {
  const query = getOptionsData()
  const invitation = sameCode(query.invite, 1) ? getChannelInfo() : undefined
  const params = { ...!query.voiveType && recordOf(invitation?.metaData.ext), ...query }
  const account = invitation?.fromAccid ?? query.toAccid
  const isVideo = sameCode(params.voiveType, SubType.VideoCall)
  const peer = { name: textOf(params.targetName, params.title), avatar: textOf(params.targetAvatar) }
  const possible = hasNim && Boolean(account)

  const loading = ref(possible)
  const devices = reactive({ microphone: true, speaker: isVideo, camera: isVideo, frontCamera: true })
  /** The length of the call so far; undefined until both have joined. */
  const elapsed = ref<number>()
  const status = computed(() => elapsed.value === undefined ? '等待对方接受邀请...' : callLength(elapsed.value))
  const timers = useTimers()
  const { leave } = usePage()
  let engine: CallEngine | undefined
  let accepted = false
  let ended = false

  async function start() {
    const nim = await checkImStatus()
    if (ended)
      return
    engine = nim.createEngine(isVideo)
    loading.value = false
    if (invitation && !sameCode(query.accept, 1))
      return
    const channel = await (invitation ? accept(nim, invitation) : place(nim))
    if (!ended)
      await engine.joinChannel(channel.name, mediaUserId())
  }

  async function place(nim: Nim) {
    const attachExt = JSON.stringify({ ...params, useravatar: store.userInfo?.avatar, username: store.userInfo?.nickName })
    return (await nim.callAndInvite({ toAccid: account!, type: Number(query.type), requestId: getUuid(), ext: '', attachExt })).channelInfo
  }

  async function accept(nim: Nim, { fromAccid, requestId, metaData: { channelInfo } }: Invitation) {
    await nim.joinAndAccept(channelInfo.channelId, fromAccid, requestId)
    accepted = true
    return channelInfo
  }

  async function tellFailure(error: unknown) {
    loading.value = false
    if (failedNim(error).message.includes('Timeout'))
      toast('IM连接超时，请重试！')
    else if (!ended && await confirm('请稍后重试！', { title: '连接消息服务器出错' }))
      hangUp()
  }

  function end() {
    if (ended)
      return
    ended = true
    timers.stopAll()
    if (invitation && !accepted)
      withNim(nim => nim.rejectInvite(invitation.metaData.channelInfo.channelId, invitation.fromAccid, invitation.requestId)).catch(orElse())
    engine?.destroy()
  }

  function hangUp() {
    if (!ended) {
      end()
      leave(goBack, 800)
    }
  }

  onNimEvent((event) => {
    if (event.event === 'peerJoined' && !ended && elapsed.value === undefined) {
      const since = Date.now()
      elapsed.value = 0
      timers.every(1000, () => elapsed.value = Math.round((Date.now() - since) / 1000) * 1000)
    }
    if (event.event === 'voiceFinish' && event.sessionId === `p2p-${account}`)
      hangUp()
  })
  watchEffect(() => loading.value || engine?.set({ ...devices }))
  onMounted(() => possible && start().catch(tellFailure))
  onUnmounted(end)

  return { possible, isVideo, peer, loading, devices, status, hangUp }
}
