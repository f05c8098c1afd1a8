import type { ReceiveAddress } from '@/models/account/address'
import type { Adviser, AdviserUser } from '@/models/account/adviser'
import type { ChosenRole } from '@/models/account/role'
import type { TokenData, UserInfo } from '@/models/account/session'
import type { OrderDraft } from '@/models/checkout/draft'
import type { HomeTab } from '@/models/goods/homeFeed'
import type { ChatOrder, ChatProduct } from '@/models/message/chatGoods'
import type { ResendQueue } from '@/models/message/resendQueue'
import type { Report, Roster } from '@/models/message/sessions'
import type { PickUpPoint } from '@/models/pickUp/point'
import type { Printer } from '@/models/print/printer'
import type { PrintParams, StoredPaperSize } from '@/models/print/settings'
import { config } from '@/config'

/** The one place for state that outlives a screen, key by key. */
export interface StoreState extends Roster {
  // session and roles
  tokenData?: TokenData
  userInfo?: UserInfo
  chooseRole?: ChosenRole
  /** The shop or enterprise role kept while the user acts as personal user. */
  userRole?: ChosenRole
  /** The personal role kept while the user acts as shop or enterprise. */
  userRoleC?: ChosenRole
  loginRole: number
  autoLogin: boolean
  lastLoginDate: string
  /** Who invited the user; sent with the login. */
  recommentUserCode?: string
  memberInfo?: { memberLevelName?: string | null }
  /** Warehouse code of consignment staff. */
  isDistributor?: string
  hideProductPrice: boolean
  hideProductPriceText: string
  $appVersion: string
  $appCode: string
  apiVersion: string
  imUserId: string
  BDmainUserInfo?: AdviserUser
  msgSoundEnabled: boolean
  locationAuthInited?: boolean
  aiClientid?: string
  /** The agent service's own token, where the user has logged in there. */
  aiToken?: string

  // counters
  shopCount: number
  PickUpShopCount?: number
  imUnreadCount: number
  unReadBdNum: number
  unReadSerNum: number
  unReadNum: number

  // hand-over between screens
  tabbarSwitchParams: { state?: number | string, bdInfo?: Adviser | string }
  sureOrderData?: OrderDraft
  sureOrderPickUpData?: OrderDraft
  /** The month in which the latest order is delivered. */
  deliveryMonth?: string
  outStockIndex?: number
  /** 1 night snack, 2 ordinary goods. */
  bookProductSource: number | ''
  storage?: PickUpPoint
  curPickUpUserInfo?: ReceiveAddress
  islocalModel: boolean
  firstShowDeliveryTip: boolean
  /** By role code: the tab that came first on the home page last time. */
  firstTabs: Partial<Record<string, HomeTab['id']>>
  contactsByProduct?: { detail: ChatProduct, options?: object, platform: string }
  contactsByOrder?: ChatOrder & { platform: string }
  newBindUser: boolean
  /** How often this browser's user has changed, by which its tabs know who is right. */
  userChanges?: number

  // printing
  printParams?: PrintParams
  printPaperSize: StoredPaperSize
  blueToothDev?: Printer

  // legacy chats, beside the roster
  /** The user's reports by the reported account. */
  reportData: Record<string, Report>
  /** The failed messages by session id. */
  errWaitReSendMsgs: Partial<Record<string, ResendQueue>>
  /** The downloaded file of each prompt. */
  voicePath: Partial<Record<string, string>>
  nimAccountToken: string
  selectedSession: string
  sessionMsgs: object

  // runtime permissions, asked anew in every run
  CAMERA: boolean
  WRITE_EXTERNAL_STORAGE: boolean
  READ_EXTERNAL_STORAGE: boolean
  CALL_PHONE: boolean
  RECORD_AUDIO: boolean
  ACCESS_FINE_LOCATION: boolean
  BLUETOOTH_CONNECT: boolean
  BLUETOOTH_SCAN: boolean
}

export const savedKeys: ReadonlySet<string> = new Set<keyof StoreState>([
  'apiVersion',
  'hideProductPrice',
  'autoLogin',
  'printParams',
  'isDistributor',
  'BDmainUserInfo',
  'sessionName',
  'tokenData',
  'locationAuthInited',
  'userInfo',
  'memberInfo',
  'loginRole',
  'chooseRole',
  'userRole',
  'userRoleC',
  'imUserListData',
  'reportData',
  'outStockIndex',
  'printPaperSize',
  'recommentUserCode',
  'imUserId',
  'sessionList',
  'nimAccountToken',
  'receiptsMsgs',
  'errWaitReSendMsgs',
  'bookProductSource',
  'firstTabs',
  'voicePath',
  'serviceTeamList',
  'serviceTeamData',
  'msgSoundEnabled',
  'userChanges',
])

/** Keys that belong to the phone and stay at a logout; all others are reset then. */
export const phoneKeys: ReadonlySet<string> = new Set<keyof StoreState>([
  '$appVersion',
  '$appCode',
  'apiVersion',
  'imUserId',
  'aiClientid',
  'islocalModel',
  'locationAuthInited',
  'msgSoundEnabled',
  'userChanges',
  'voicePath',
  'printParams',
  'printPaperSize',
  'blueToothDev',
  'CAMERA',
  'WRITE_EXTERNAL_STORAGE',
  'READ_EXTERNAL_STORAGE',
  'CALL_PHONE',
  'RECORD_AUDIO',
  'ACCESS_FINE_LOCATION',
  'BLUETOOTH_CONNECT',
  'BLUETOOTH_SCAN',
  // An invitation link that was opened on this phone counts for the next login.
  'recommentUserCode',
])

/** The state at the start of the app, from what an earlier run has saved. */
export function startState(saved: Partial<StoreState>): StoreState {
  return {
    tokenData: saved.tokenData,
    userInfo: saved.userInfo,
    chooseRole: saved.chooseRole,
    userRole: saved.userRole,
    userRoleC: saved.userRoleC,
    loginRole: saved.loginRole || 3,
    autoLogin: saved.autoLogin === true,
    lastLoginDate: '',
    recommentUserCode: saved.recommentUserCode,
    memberInfo: saved.memberInfo,
    // The backend is asked for it at every launch.
    isDistributor: undefined,
    hideProductPrice: saved.hideProductPrice ?? true,
    hideProductPriceText: '登录后可见',
    $appVersion: 'Y2.1.26(326)',
    $appCode: '',
    apiVersion: saved.apiVersion ?? '1.12',
    imUserId: saved.imUserId ?? '',
    BDmainUserInfo: saved.BDmainUserInfo,
    msgSoundEnabled: saved.msgSoundEnabled !== false,
    locationAuthInited: saved.locationAuthInited,
    aiClientid: undefined,
    aiToken: undefined,

    shopCount: 0,
    PickUpShopCount: undefined,
    imUnreadCount: 0,
    unReadBdNum: 0,
    unReadSerNum: 0,
    unReadNum: 0,

    tabbarSwitchParams: {},
    sureOrderData: undefined,
    sureOrderPickUpData: undefined,
    deliveryMonth: undefined,
    outStockIndex: saved.outStockIndex,
    bookProductSource: saved.bookProductSource ?? '',
    storage: undefined,
    curPickUpUserInfo: undefined,
    islocalModel: !config.nonLocal,
    firstShowDeliveryTip: true,
    firstTabs: saved.firstTabs ?? {},
    contactsByProduct: undefined,
    contactsByOrder: undefined,
    newBindUser: false,
    userChanges: saved.userChanges,

    printParams: saved.printParams,
    printPaperSize: saved.printPaperSize ?? '',
    blueToothDev: undefined,

    sessionName: saved.sessionName ?? {},
    reportData: saved.reportData ?? {},
    imUserListData: saved.imUserListData ?? {},
    errWaitReSendMsgs: saved.errWaitReSendMsgs ?? {},
    receiptsMsgs: saved.receiptsMsgs ?? {},
    voicePath: saved.voicePath ?? {},
    serviceTeamData: saved.serviceTeamData ?? {},
    serviceTeamList: saved.serviceTeamList ?? [],
    sessionList: saved.sessionList ?? [],
    nimAccountToken: saved.nimAccountToken ?? '',
    selectedSession: '',
    nimAccountInfo: {},
    sessionMsgs: {},
    userTeamData: {},
    userTeamList: [],

    CAMERA: false,
    WRITE_EXTERNAL_STORAGE: false,
    READ_EXTERNAL_STORAGE: false,
    CALL_PHONE: false,
    RECORD_AUDIO: false,
    ACCESS_FINE_LOCATION: false,
    BLUETOOTH_CONNECT: false,
    BLUETOOTH_SCAN: false,
  }
}
