import { ofPhone } from '@/store/stored'
import { config } from './config'
import { reportBug } from './config/callError'
import { firstPage } from './config/pageTable'
import { pushTarget } from './models/common/pushTarget'
import { sleep } from './models/common/throttle'
import { Action } from './models/tracking/trackingCodes'
import { launchArguments } from './platform/appInfo'
import { toast } from './platform/dialogs'
import { askForNotifications, onNotificationTap } from './platform/push'
import { app } from './platform/runtime'
import { $storeAccess, store } from './store'
import { getBdInfo, getImUserId } from './utils/account/adviser'
import { checkPuhuoUser } from './utils/account/consignment'
import { refreshShopData, tokenRenew } from './utils/account/session'
import { getRegistrationID } from './utils/account/user'
import { getShopCount } from './utils/cart/cart'
import { setTransportType, TRANSPORT_IM } from './utils/chatStream/transportType'
import { getSubVersion, setEdition } from './utils/device/version'
import { connectChat } from './utils/im'
import { isPage, openPage } from './utils/navigation'
import { startSupplierPromptReminder, stopSupplierPromptReminder } from './utils/supplier/supplierPromptReminder'
import { periodSince, submitAllEvent, submitEventData } from './utils/tracking/hotTapUtils'
import { jumpTo } from './utils/util'

const FLUSH_EVERY = 120_000
/** Some phones hand over a link a moment after they show the app. */
const LINK_WAIT = 500
const startedAt = Date.now()
/** The next background step waits for this promise: the first screen's own calls go first, and the steps don't run in one frame. */
let turn = sleep(1500)

export function launch({ path }: { path?: string } = {}) {
  ofPhone.imgcompress.write(false)
  setEdition()
  $storeAccess('shopCount', 0)
  // The home page reads the count itself, once it knows who buys. In the browser the app may start on any page.
  if (path !== firstPage.slice(1))
    getShopCount()
  onNotificationTap((attach) => {
    const target = pushTarget(attach, isPage)
    if (isPage(target))
      jumpTo(target)
  })

  launchArguments.onNew(followLink)

  setTransportType(TRANSPORT_IM)
  if (store.userInfo?.userCode)
    quietly(() => connectChat('atLaunch'))
  quietly(() => remindSupplier(true))
  if (store.userInfo?.id)
    refreshAccount()
  quietly(() => getSubVersion(store.userInfo?.mobile))
  if (store.chooseRole?.id)
    quietly(tokenRenew)

  trackAppEvent(Action.Launch)
  setInterval(submitAllEvent, FLUSH_EVERY)
}

export function show() {
  app.inFront = true
  if (store.userInfo?.id && !store.BDmainUserInfo)
    quietly(getBdInfo)
  followLink()
  quietly(() => remindSupplier(false))
  trackAppEvent(Action.Show)
  if (store.userInfo?.userCode)
    quietly(() => connectChat('inForeground'))
}

export function hide() {
  app.inFront = false
  stopSupplierPromptReminder()
  // With a position, the runtime uses the system's own toast, which stays when the app leaves the screen.
  toast(`${config.appName}已经在后台运行`, { position: 'bottom' })
  trackAppEvent(Action.Hide)
}

/** What is known of a logged-in user and grows old: the service account, the adviser, the shop, the staff record. */
export function refreshAccount() {
  for (const refresh of [getImUserId, getBdInfo, refreshShopData, checkPuhuoUser, getRegistrationID, askForNotifications])
    quietly(refresh)
}

/** Starts the reminder only if the app is still on the screen when this step's turn has come. */
function remindSupplier(immediate: boolean) {
  if (app.inFront)
    return startSupplierPromptReminder(immediate)
}

function followLink() {
  const open = () => openDeepLink(launchArguments.take())
  open()
  setTimeout(open, LINK_WAIT)
}

/** Opens the page of a link such as "tqyx://pages/…", and only pages of the app. */
function openDeepLink(link: string) {
  const route = link.replace('tqyx://', '')
  if (isPage(route))
    openPage(route)
  else if (link)
    console.warn('不能打开的链接', link)
}

function trackAppEvent(actionType: number) {
  const event = { actionType, ...periodSince(startedAt) }
  quietly(() => submitEventData(event, true))
}

/** Starts a step that nobody waits for; its failure stops none of the others. */
function quietly(work: () => unknown) {
  const mine = turn
  turn = mine.then(() => sleep(50))
  mine.then(work).catch(reportBug)
}
