import type { PriceChain } from '@/models/common/priceCipher'
import { commaList } from '../models/common/lists'

const env = import.meta.env

/** The browser build speaks to the server that it was loaded from when no host is set. */
const host: string = env.VITE_HOST || (typeof location === 'undefined' ? '' : location.origin)
/** Serves the web pages that the app shows. */
const webHost: string = env.VITE_WEB_HOST || host
const marketingHost: string = env.VITE_MARKETING_HOST || `${host}/prod-api`

/** The settings of this build. */
export const config = {
  host,
  webHost,
  staticImgUrl: env.VITE_STATIC_IMG_URL || host,
  httpUrl: env.VITE_HTTP_URL || host,
  picUrl: env.VITE_PIC_URL || host,
  sockHost: env.VITE_SOCK_HOST || `${host}/starter`,
  chatWsUrl: env.VITE_CHAT_WS_URL || `${host.replace(/^http/, 'ws')}/ws/chat`,
  marketingHost,
  uploadUrl: `${host}/common/file_attachment/imgupload`,
  ossUpload: `${host}/file/upload`,
  marketDictUrl: `${marketingHost}/dict/data/type`,
  hotTapUrl: `${marketingHost}/action/addAction`,
  diagnosticHost: env.VITE_DIAGNOSTIC_HOST || host,
  /** Where the traceability codes of the labels lead, without a scheme. */
  traceHost: env.VITE_TRACE_HOST || webHost.replace(/^https?:\/\//, ''),
  /** Addresses that contain one of these belong to the agent service. */
  agentHostMarks: commaList(env.VITE_AGENT_HOST_MARKS),
  devHostMarks: commaList(env.VITE_DEV_HOST_MARKS),
  /** The object storage that makes small copies of its pictures. */
  ossPicHost: env.VITE_OSS_PIC_HOST || '',

  develop: env.VITE_DEVELOP === 'true',
  /** Buyers from other regions get selected goods in place of the catalogue. */
  nonLocal: env.VITE_NON_LOCAL === 'true',
  appId: 'rodEzo',
  wxAppId: env.VITE_WX_APP_ID || '',
  /** The mini program that shared cards open. */
  miniProgramId: env.VITE_MINI_PROGRAM_ID || '',
  channelId: env.VITE_CHANNEL_ID || '',
  appName: 'Tarsel进货',
  /** The phone platform's id of the second edition's app. */
  secondEditionAppId: env.VITE_SECOND_EDITION_APP_ID || '',
  hotline: env.VITE_HOTLINE || '',
  operationsTel: env.VITE_OPERATIONS_TEL || '',

  /** How the older customer-service page sends the user on to a person. */
  humanService: { phone: env.VITE_SERVICE_TEL || env.VITE_HOTLINE || '', qrPic: env.VITE_SERVICE_QR_PIC || '' },
  emojiHost: env.VITE_EMOJI_HOST || host,
  logoIcon: env.VITE_LOGO_ICON || '/static/logo.svg',
  /** For cards that are sent to other apps: those may not know SVG. */
  logoPicture: env.VITE_LOGO_ICON || '/static/app/icons/180.png',
  defaultAvatar: env.VITE_DEFAULT_AVATAR || '/static/avatar.svg',
  adviserAvatar: env.VITE_ADVISER_AVATAR || '',
  /** The pictures on the cards that invite friends and that ask friends for help. */
  invitationSharePic: env.VITE_INVITATION_SHARE_PIC || '',
  helpSharePic: env.VITE_HELP_SHARE_PIC || '',
  /** The picture for goods that an enterprise has asked for in its own words. */
  customGoodsPic: env.VITE_CUSTOM_GOODS_PIC || '',
  /** Static pictures that tell a buyer of the coupons that an order has earned. */
  couponNoticePics: commaList(env.VITE_COUPON_NOTICE_PICS),
  /** How the photos of an after-sale should look: the whole product, its label, the damage. */
  afterSaleExamplePics: commaList(env.VITE_AFTER_SALE_EXAMPLE_PICS),
  /** Who is asked for special VAT invoices. */
  invoiceContact: { name: env.VITE_INVOICE_CONTACT_NAME || '客服', phone: env.VITE_INVOICE_CONTACT_TEL || env.VITE_HOTLINE || '' },
  /** The picture that tells a shop that bills are due. */
  billNoticePic: env.VITE_BILL_NOTICE_PIC || '',
  /** Serves the page on which a friend pays an order. */
  payForMeHost: env.VITE_PAY_FOR_ME_HOST || webHost,
  serviceTextUrl: env.VITE_SERVICE_TEXT_URL || `${webHost}/service.html`,
  /** Pictures of the business licences of the platform and of the seller. */
  licences: commaList(env.VITE_LICENCES).map(path => /^https?:/.test(path) ? path : `${host}/${path}`),
  iosDownloadUrl: env.VITE_IOS_DOWNLOAD_URL || '',
  androidDownloadUrl: env.VITE_ANDROID_DOWNLOAD_URL || '',

  priceKey: env.VITE_PRICE_KEY || '',
  priceChain: JSON.parse(env.VITE_PRICE_CHAIN || 'null') as PriceChain | null,

  im: {
    SDKAppID: Number(env.VITE_IM_SDK_APP_ID || 0),
    customerServiceID: '@customer_service_account',
    chatMode: 'desk',
    c2cTargetID: '',
    scene: env.VITE_IM_SCENE || '',
  },
  /** A conversation of the legacy chat that its list never shows. */
  hiddenSession: env.VITE_HIDDEN_SESSION || 'p2p-1778663300058841089',
  channelType: env.VITE_CHANNEL_TYPE || '',
  /** The id by which the agent service knows this app. */
  aiClientid: env.VITE_AI_CLIENT_ID || '',
  baiduTTS: {
    apiKey: env.VITE_SPEECH_API_KEY || '',
    secretKey: env.VITE_SPEECH_SECRET_KEY || '',
    apiUrl: env.VITE_SPEECH_TTS_URL || `${host}/speech/text2audio`,
    cuid: env.VITE_SPEECH_CUID || 'zorbin-app',
  },
  baiduASR: {
    apiKey: env.VITE_SPEECH_API_KEY || '',
    secretKey: env.VITE_SPEECH_SECRET_KEY || '',
    tokenUrl: env.VITE_SPEECH_TOKEN_URL || `${host}/speech/oauth/2.0/token`,
    asrUrl: env.VITE_SPEECH_ASR_URL || `${host}/speech/pro_api`,
  },
}
