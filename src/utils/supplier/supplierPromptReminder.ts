import type { SupplierPrompt } from '@/models/supplier/supplierPrompt'
import { orElse, reportBug } from '@/config/callError'
import { api } from '@/config/http.api'
import { dateKey, duePrompts, isReminderTime, untilNextPoll } from '@/models/supplier/supplierPrompt'
import { notify } from '@/platform/push'
import { store } from '@/store'
import { ofUser } from '@/store/stored'
import { plauSound } from '@/utils/im/sound'

/** Milliseconds from one prompt to the next. */
const PROMPT_GAP = 10_000

type Timer = ReturnType<typeof setTimeout>

/** Increased by every stop, so that answers to an earlier run have no effect. */
let run = 0
let pollTimer: Timer | undefined
let promptTimers: Timer[] = []

/** Reminds a supplier by voice of open duties in the evening; for other users it stops. */
export async function startSupplierPromptReminder(immediate = true) {
  const mine = run
  const supplier = store.tokenData?.userCode ? await api.getSupplierByUser({ noTip: true }).catch(orElse()) : undefined
  if (mine !== run)
    return
  if (!supplier?.id)
    stopSupplierPromptReminder()
  else if (immediate)
    await poll()
  else
    armPoll()
}

export function stopSupplierPromptReminder() {
  run++
  clearTimeout(pollTimer)
  promptTimers.forEach(clearTimeout)
}

function armPoll() {
  clearTimeout(pollTimer)
  pollTimer = setTimeout(poll, untilNextPoll())
}

async function poll() {
  const mine = run
  if (isReminderTime() && store.userInfo?.id)
    await check().catch(reportBug)
  if (mine === run)
    armPoll()
}

async function check() {
  const mine = run
  const notice = await api.supplierReply_findAppSupplierStockRepurPromptNotice({ noTip: true })
  if (mine !== run)
    return
  const prompts = duePrompts(notice, ofUser.supplierPromptedOn.read() ?? '')
  if (prompts.some(({ oncePerDay }) => oncePerDay))
    ofUser.supplierPromptedOn.write(dateKey())
  promptTimers.forEach(clearTimeout)
  promptTimers = prompts.map((prompt, i) => setTimeout(remind, i * PROMPT_GAP, prompt))
}

function remind({ voice, code, content }: SupplierPrompt) {
  plauSound(voice)
  notify({ title: 'Tarsel进货平台提醒', content, attach: { code } })
}
