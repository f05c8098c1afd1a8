import type { PositionKey } from '@/models/tracking/trackingCodes'
import { config } from '@/config'
import { reportBug } from '@/config/callError'
import { parseTime } from '@/models/common/dates'
import { last } from '@/models/common/lists'
import { randomHex } from '@/models/common/texts'
import { Action, clickCodes, pagePositions, positionCodes } from '@/models/tracking/trackingCodes'
import { running } from '@/platform/appInfo'
import { store } from '@/store'
import { ofPhone } from '@/store/stored'
import { currentRoute } from '@/utils/navigation'

type Fields = Record<string, unknown>

const BATCH = 5
const NEXT_BATCH = 10_000

const savedQueue = ofPhone.events.read()
const queue: Fields[] = Array.isArray(savedQueue) ? savedQueue : []
let timer: ReturnType<typeof setTimeout> | undefined
let device: Fields | undefined

/** Records a tap; `fields` tell what was tapped (for goods: `getProductParams`). */
export function trackClick(position: PositionKey, click: keyof typeof clickCodes = 'click', fields: Fields = {}) {
  const now = parseTime(Date.now())
  track(Action.Click, position, { onclickType: clickCodes[click], startTime: now, endTime: now, ...fields })
}

export const trackView = (position: PositionKey, fields?: Fields) => track(Action.View, position, fields)
export const trackStay = (position: PositionKey, fields?: Fields) => track(Action.Stay, position, fields)
export const trackExposure = (position: PositionKey, fields?: Fields) => track(Action.Exposure, position, fields)

function track(actionType: number, position: PositionKey, fields?: Fields) {
  if (position)
    submitEventData({ actionType, actionPosition: positionCode(position), onclickType: '', ...fields })
}

/** Queues a record, or sends it alone at once. Whatever goes wrong here, the tap that is recorded goes on. */
export function submitEventData(event: Fields, now = false) {
  try {
    const record = { ...commonFields(), ...event }
    if (now)
      upload([record])
    else
      enqueue(record)
  }
  catch (error) {
    reportBug(error)
  }
}

function enqueue(record: Fields) {
  queue.push(record)
  saveQueue()
  if (queue.length > BATCH)
    submitBatch()
}

export function submitAllEvent() {
  submitBatch(queue.length)
}

/** The position under which a page is counted, by default the current page. */
export function pagePosition(route = currentRoute()): PositionKey {
  return pagePositions[route] ?? (route.split('/').pop() || 'app')
}

/** The fields of a record for a period that ends now. */
export function periodSince(start: number) {
  const now = Date.now()
  return { actionDuration: now - start, startTime: parseTime(start), endTime: parseTime(now) }
}

/** The fields of a record for a page, by default the current one. */
export function pageFields(page: any = last(getCurrentPages())): Fields {
  const pages = getCurrentPages()
  const previous = pages[pages.indexOf(page) - 1]
  return {
    actionPosition: positionCode(pagePosition(page?.route)),
    pageUrl: page?.route,
    pageName: titleOf(page),
    previousPageUrl: previous?.route,
    previousPageName: titleOf(previous),
  }
}

function commonFields(): Fields {
  const { chooseRole: role, userInfo: user } = store
  return {
    uuid: randomHex('x'.repeat(16)),
    restaurantCode: role?.id,
    restaurantName: role?.name,
    userCode: user?.userCode,
    userName: user?.username,
    nickname: user?.realname || user?.nickname,
    mobile: user?.mobile,
    actionDuration: 0,
    actionDetailList: [],
    channel: 2,
    ...device ??= deviceFields(),
    ...pageFields(),
  }
}

function deviceFields(): Fields {
  const { brand, deviceId } = uni.getDeviceInfo()
  return { deviceType: brand ?? '', deviceId, appVersion: running.versionCode || 'h5_202501' }
}

function positionCode(position: PositionKey): string {
  return (positionCodes as Record<string, string>)[position] ?? ''
}

function titleOf(page: any): string {
  return page?.$page?.meta?.navigationBar?.titleText ?? ''
}

function submitBatch(size = BATCH) {
  if (queue.length)
    upload(queue.splice(0, size), scheduleNext)
}

/** Records that don't arrive are not sent again. */
function upload(userActionList: Fields[], success?: () => void) {
  uni.request({ url: config.hotTapUrl, method: 'POST', data: { userActionList }, success, fail: error => console.warn('行为上报失败', error) })
}

function scheduleNext() {
  saveQueue()
  clearTimeout(timer)
  timer = setTimeout(submitBatch, NEXT_BATCH)
}

function saveQueue() {
  ofPhone.events.write(queue)
}
