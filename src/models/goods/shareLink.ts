import type { FlashSale } from './flashSale'
import { isSet } from '../common/codes'
import { buildRoute } from '../common/route'
import { readJson } from '../common/texts'

/** Which goods a link leads to, and how they are bought from there. */
export interface GoodsLink {
  id?: number | string
  /** The norm to show first. */
  normId?: string
  isNewUserProduct?: string
  isPreSale?: string
  groupId?: number | string
  sale?: FlashSale
  /** The user who shared the link. */
  recommentUserCode?: string
  /** The role to buy as. */
  role?: string
  equityType?: string
  govEnterId?: string
  isWholesale?: string
  /** 1 night snack, 2 ordinary goods. */
  fromsource?: string
  trafficSource?: string
  paradiseId?: string
}

/** A printed code names the goods in its `scene`, any other link in separate parameters. */
export function readGoodsLink(params: Record<string, string | undefined>): GoodsLink {
  const given = Object.fromEntries(Object.entries(params).filter(([, value]) => isSet(value)))
  const { scene, id, timeInfo, equityType, isNewUserProduct = '', isPreSale = '', recommentUserCode, groupId, ...others } = given
  if (scene)
    return { ...others, ...readScene(scene) }
  const sale = readJson<FlashSale>(timeInfo)
  return { ...others, id: sale?.productId ?? id, sale: sale?.productId ? sale : undefined, equityType, isNewUserProduct, isPreSale, recommentUserCode, groupId }
}

/** The goods that the home page shows for a link. */
export interface SharedGoods {
  id: number | string
  role?: string
  timeInfo: Pick<FlashSale, 'isActivity' | 'instanceId'>
}

/** A `scene` without "-" holds only the code of the user who shared the link. */
export function readHomeLink({ scene, ...params }: Record<string, string | undefined>) {
  const namesGoods = scene?.includes('-')
  const { id, role, recommentUserCode } = readGoodsLink(namesGoods ? { ...params, scene } : params)
  const goods: SharedGoods | undefined = id ? { id, role, timeInfo: readJson<FlashSale>(params.timeInfo) ?? {} } : undefined
  return { goods, role, inviter: (!namesGoods && scene) || recommentUserCode }
}

/** Only the offers of a group have a fifth field. */
function readScene(scene: string): GoodsLink {
  const fields = scene.split('-').map(field => isSet(field) ? field : '')
  const [id, recommentUserCode, isNewUserProduct, isPreSale] = fields
  return { id, recommentUserCode, isNewUserProduct, isPreSale, groupId: fields.length === 5 ? readJson(fields[4]) : undefined }
}

/** The way to shared goods: those of a group have their own page, all others are shown on the home page. */
export function sharePath({ id, isNewUserProduct, isPreSale, sale, groupId }: GoodsLink, recommentUserCode?: string | null, role?: number): string {
  return buildRoute(groupId ? '/pages/goodsModule/goodsInfo' : '/pages/index/index', {
    id,
    isNewUserProduct,
    isPreSale,
    timeInfo: JSON.stringify(sale ?? {}),
    recommentUserCode,
    groupId,
    role,
  })
}
