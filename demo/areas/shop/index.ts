/*
 * Takes new shops from application to approval and shows them as shops and merchants.
 * `applyRestaurantAdd` gives the user a waiting shop and files an application; `approveDue`,
 * handed over as the area's `catchUp`, approves those that have waited long enough. Both lists
 * hold the same shop object, so an approval shows in the user's shops at once. Merchants aren't
 * stored: they are derived from the user's shops on each call.
 */
import type { MerchantRecord } from '../../../src/models/shop/audit'
import type { Answers, Area, Ask } from '../../answer'
import type { World } from '../../world'
import type { Shop, User } from '../account/world'
import { Role } from '../../../src/models/account/role'
import { PhotoCategory } from '../../../src/models/shop/application'
import { ApplyStatus, AuditState } from '../../../src/models/shop/audit'
import { found, need, Refusal } from '../../answer'
import { MINUTE } from '../../clock'
import { part } from '../../part'
import { address, merchantCodeOf, shop as newShop } from '../account/people'
import { approvedShop } from '../account/world'
import { ordersOf } from '../order/world'

/** How long an application waits for its approval. */
export const AUDIT_TAKES = MINUTE
const STREET = '520115007'

/**
 * Stays in the list after the approval, because the shop's details still take their photos from
 * it.
 */
interface Application {
  user: User
  shop: Shop
  photos: { category: number, thumbnailUrl: string }[]
  time: number
}

const applicationsOf = part((): Application[] => [])

const answers: Answers = {
  businessFindByUser: ({ user }) => merchantsOf(user),
  businessLoadByCode: merchantByCode,

  findInfoByUser: ({ user }) => user.shops.map(shop => ({ ...auditRecord(shop), ownerName: user.info.realname, ownerTel: user.info.mobile })),
  findAppDetailByRestaurantCode({ world, user, data }) {
    const shop = found(user.shops.find(({ restaurantCode }) => restaurantCode === data.restaurantCode), '店铺不存在')
    // Compares the objects themselves, so `shop` must be the very one that was filed. A shop
    // without an application gets the usual pictures.
    const photos = applicationsOf(world).find(each => each.shop === shop)?.photos ?? usualPhotos(shop)
    // The ids are places within one category, so the door and the surroundings both start at 0.
    const photosOf = (category: number) => photos.filter(photo => photo.category === category).map(({ thumbnailUrl }, id) => ({ id, thumbnailUrl }))
    return {
      ...auditRecord(shop),
      ...{ restaurantLevel: shop.restaurantLevel, typeName: shop.typeName, phone: user.info.mobile, businessCode: merchantCodeOf(user) },
      thumbnailList: photosOf(PhotoCategory.Door),
      thumbnailInfoOutVoList: photosOf(PhotoCategory.Surroundings),
    }
  },

  applyRestaurantAdd({ world, user, data }) {
    need(data, 'state', 'restaurantName', 'restaurantAddress', 'lat', 'lng', 'contactc', 'phone', 'thumbnailInfoEntityList')
    const { restaurantName, lat, lng, thumbnailInfoEntityList: photos } = data
    // Only the user's own shops are compared; another user may have one of the same name.
    if (user.shops.some(shop => shop.restaurantName === restaurantName))
      throw new Refusal('该店铺名称已存在')
    const id = world.nextId()
    // The code follows from the new id, such as R57 for 57. The first photo becomes the shop's
    // image, which is undefined if the list is empty.
    const more = { restaurantCode: `R${id}`, restaurantImage: photos[0]?.thumbnailUrl, lat, lng, auditState: AuditState.Waiting }
    const shop = newShop(id, restaurantName, STREET, data.restaurantAddress + (data.fullAdress ?? ''), more)
    user.shops.push(shop)
    // The time is what `approveDue` counts the wait from.
    applicationsOf(world).push({ user, shop, photos, time: world.now() })
    return true
  },

  restaurant_shop_add({ user, data }) {
    need(data, 'restaurantFlag', 'restaurantName', 'businessName', 'contactName')
    // With `restaurantFlag` set, the code must lead to a shop through `approvedShop`; otherwise
    // the contact, region and position have to be sent instead.
    if (data.restaurantFlag)
      found(approvedShop(user, data.restaurantCode), '店铺不存在')
    else
      need(data, 'contactPhone', 'regionName', 'regionCode', 'adress', 'lat', 'lng', 'typeId')
    return true
  },
}

function approveDue(world: World) {
  for (const { user, shop, time } of applicationsOf(world)) {
    // A shop filed at time t is due from exactly t + AUDIT_TAKES. The state check makes repeated
    // calls harmless: an approved shop is passed over, so its addresses aren't set again.
    if (shop.auditState !== AuditState.Waiting || world.now() < time + AUDIT_TAKES)
      continue
    // Seeds the past orders before the shop is approved, because a new shop has none.
    ordersOf(world)
    shop.auditState = AuditState.Approved
    // Filed under the shop's code and not the user's, as the shop's first and only address.
    world.addresses.set(shop.restaurantCode, [address(shop.id, user, STREET, shop.restaurantAddress!)])
    // A user who belongs to a team keeps the present role.
    if (!user.teams.length)
      user.info.roleCode = Role.Shop
  }
}

function auditRecord({ restaurantCode, restaurantName, restaurantImage, restaurantAddress, auditState }: Shop) {
  // The reason goes with the Failed state alone; in other states the field is there but undefined.
  const failReason = auditState === AuditState.Failed ? '门头照片与店铺名称不符，请重新拍摄' : undefined
  return { restaurantCode, restaurantName, restaurantImage, restaurantAddress, auditState, failReason }
}

/**
 * Stands in for the photos of shops that have no application. The door shows the shop's own image,
 * if it has one.
 */
function usualPhotos({ restaurantImage }: Shop): Application['photos'] {
  return [
    { category: PhotoCategory.Door, thumbnailUrl: restaurantImage ?? 'pictures/convenience-store.svg' },
    ...['cityscape', 'houses'].map(name => ({ category: PhotoCategory.Surroundings, thumbnailUrl: `pictures/${name}.svg` })),
  ]
}

/** The merchant of the user's shops, and a refused one for each shop that has failed. */
function merchantsOf(user: User): MerchantRecord[] {
  const { shops, info } = user
  // Without shops there is no merchant, and `shops[0]` below would fail.
  if (!shops.length)
    return []
  // The first shop lends its name and settlement mode. One approved shop is enough for the whole
  // merchant to be approved; if all have failed, it still counts as waiting.
  const own = {
    businessCode: merchantCodeOf(user),
    businessName: `贵阳${shops[0].restaurantName}餐饮有限公司`,
    releaseName: info.realname ?? info.nickname,
    phone: info.mobile,
    settlementMode: shops[0].settlementMode,
    applyStatus: shops.some(({ auditState }) => auditState === AuditState.Approved) ? ApplyStatus.Approved : ApplyStatus.Waiting,
    failReason: undefined,
  }
  // Each failed shop repeats the merchant's data under a code of its own. With shop 7 approved and
  // shop 8 failed, the user gets an approved merchant and a refused B8.
  const refused = shops
    .filter(({ auditState }) => auditState === AuditState.Failed)
    .map(({ id, restaurantName }) => ({ ...own, businessCode: `B${id}`, businessName: `${restaurantName}经营部`, applyStatus: ApplyStatus.Refused, failReason: '营业执照已过期' }))
  return [own, ...refused]
}

/**
 * Searches only what is derived for this user, so a code from the list of another user isn't
 * found.
 */
function merchantByCode({ user, data }: Ask) {
  return found(merchantsOf(user).find(({ businessCode }) => businessCode === data.businessProviderCode), '商户不存在')
}

export const shop: Area = { answers, catchUp: approveDue }
