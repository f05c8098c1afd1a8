import type { ChatFile } from '@/models/chat/wire/contract'
import { reactive } from 'vue'

export interface Recording {
  path: string
  /** In seconds. */
  duration?: number
  fileSize?: number
}

export type Draft = ReturnType<typeof useDraft>

/** What stands in the input bar until the user sends it. */
export function useDraft() {
  return reactive({
    inputMessage: '',
    /** The user talks: the text field is out of sight, and what stands in it waits. */
    isTalking: false,
    /** Web addresses, or local paths, which are uploaded when they are sent. */
    uploadImgList: [] as { url: string }[],
    uploadFileList: [] as ChatFile[],
    /** Raised when the draft has gone out: a fresh field drops what the keyboard was still composing. */
    textareaKey: 0,
    /** The order picker is open. */
    showPopup: false,
    deepSearch: false,
    onlineSearch: false,
    isRag: false,
  })
}
