import type { ChosenDocument } from '@/platform/documents'
import { config } from '@/config'
import { useAssistant } from '@/mixins/chat/vchatMixin'
import { DOCUMENT_ENDINGS, documentType, normalizeUrl } from '@/models/chat/attachments'
import { recordOf, textOf } from '@/models/common/json'
import { toast, withLoading } from '@/platform/dialogs'
import { chooseDocument } from '@/platform/documents'
import { chatFlowLog } from '@/utils/chatStream/flowLog'
import { uploadFileToOss } from '@/utils/files/uploads'

/** Gives the action that lets the user pick a document, uploads it and sends it. */
export function useDocuments() {
  const { draft, sending, conversation: { chatId, stay } } = useAssistant()

  /** The document's address; empty when the upload fails. */
  async function executeUpload({ path, name }: ChosenDocument): Promise<string> {
    const start = Date.now()
    const about = { source: 'executeUpload', filePath: path, fileName: name }
    chatFlowLog(chatId.value, 'file_upload_start', { ...about, stage: '用户选择文件后上传到服务器' })
    const reply = recordOf(await uploadFileToOss(path, { isOss: 'false' }).catch(() => undefined))
    const finalUrl = textOf(recordOf(reply.data).url, reply.url)
    chatFlowLog(chatId.value, 'file_upload_end', { ...about, finalUrl, duration: Date.now() - start })
    return finalUrl
  }

  return async function uploadFile() {
    const chosen = await chooseDocument(DOCUMENT_ENDINGS)
    if (!chosen)
      return
    const isSameConversation = stay()
    const address = await withLoading('正在上传文档...', () => executeUpload(chosen))
    if (!address)
      return toast('上传失败')
    draft.uploadFileList = [{ name: chosen.name, url: normalizeUrl(address, config.httpUrl), type: documentType(chosen.name) }]
    if (isSameConversation())
      await sending.sendMessage()
  }
}
