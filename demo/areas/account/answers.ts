/*
 * Answers account calls about shops, units, advisers, delivery addresses and the invitation code.
 * They read the `User` record and the world directly, and the writes change these same objects, so
 * later calls see the result. Shop lookups by code go through `ownShop`, which searches the shops
 * of a single user.
 */
import type { Answers } from '../../answer'
import type { Address, User } from './world'
import { Refusal } from '../../answer'
import { drivers } from '../order/records'
import { advisers, merchantCodeOf, WAREHOUSE } from './people'

export const answers: Answers = {
  personInfo: ({ user }) => user.info,

  getUserRestaurantList({ data, user }) {
    const { auditState, page = 1, pageSize = 100 } = data
    // Without `auditState` the shops of every state remain. The comparison is strict, so the
    // number 8 matches and the text "8" doesn't.
    const shops = user.shops.filter(shop => !auditState || shop.auditState === auditState)
    // Page 2 with a size of 100 covers indexes 100 to 199. Each shop is copied, so `businessCode`
    // doesn't end up in the stored record.
    return shops.slice((page - 1) * pageSize, page * pageSize).map(shop => ({ ...shop, businessCode: merchantCodeOf(user) }))
  },
  findInfoByRestaurantCode: ({ data, user }) => ownShop(user, data.restaurantCode),
  findByResTel({ world, data }) {
    const staff = world.users.find(({ info }) => info.mobile === data.phone)
    // Gives undefined, not a refusal, when nobody has this phone or the shop isn't among that
    // person's shops.
    return staff && ownShop(staff, data.restaurantCode) && { waiterName: staff.info.realname, phone: data.phone }
  },
  updateResKeyPasswordById({ data, user }) {
    const shop = ownShop(user, data.restaurantCode)
    if (!shop)
      throw new Refusal('您没有该店铺的权限')
    shop.keyPassword = data.keyPassword
    return true
  },

  findByUserTel: ({ user }) => user.teams,
  govFindByTel({ world, data }) {
    const member = world.users.find(({ info }) => info.mobile === data.tel)
    // Unit ids are numbers and are compared as text, so unit 101 matches "101".
    return member?.teams.some(({ id }) => String(id) === data.govEnterId) ? { name: member.info.realname, tel: data.tel } : undefined
  },

  // Without a matching shop the number sought is undefined, which no adviser has, so the result is
  // undefined too.
  getBdInfo: ({ segments, user }) => advisers.find(({ bdTel }) => bdTel === ownShop(user, segments[0])?.bdTel),
  getBdTel: ({ segments, user }) => ({ bdTel: ownShop(user, segments[0])?.bdTel }),
  synchronizeTqOtherUser: ({ data }) => [
    ...advisers.filter(({ bdTel }) => bdTel === data.username).map(({ mainUserId, bdName }) => ({ mainUserId, nickname: bdName })),
    ...drivers.filter(({ mobile }) => mobile === data.username).map(({ mobile, name }) => ({ mainUserId: `driver-${mobile}`, nickname: name })),
  ],
  getImUserId: () => ({ data: 'customer-service' }),
  findInfoByRelationCode: ({ data, user }) => ({ enterpriseQrcode: ownShop(user, data.relationCode)?.enterpriseQrcode }),

  restaurant_receive: ({ world, buyer }) => world.addresses.get(buyer.relationCode) ?? [],
  edit_restaurant_receive({ world, buyer, data }) {
    // Role and relation are split off so that they aren't stored with the address; its owner is
    // taken from `buyer`.
    const { house, relationCode, roleCode, relationName, ...record } = data
    const addresses = world.addresses.get(buyer.relationCode) ?? []
    // Searched among this buyer's addresses only. An id that isn't there is refused, and a request
    // without an id adds an address.
    const known = addresses.find(({ id }) => id === record.id)
    if (record.id && !known)
      throw new Refusal('该地址已不存在')
    if (known)
      Object.assign(known, record)
    else
      addresses.push({ ...record, id: world.nextId(), ...(buyer.roleCode === 3 && WAREHOUSE) } as Address)
    // Needed for a buyer's first address, whose list was created above and isn't in the map yet.
    world.addresses.set(buyer.relationCode, addresses)
    return true
  },

  getPromoteBindState: ({ user }) => user.invitation ? 1 : 0,
  promoteBinding({ world, data, user }) {
    if (user.invitation)
      throw new Refusal('您已绑定过邀请码')
    if (!world.invitations.includes(data.promoteCode))
      throw new Refusal('邀请码不存在')
    user.invitation = data.promoteCode
    return true
  },

  findInfoByUserCode: () => ({ memberLevelName: '黄金会员' }),

  checkPuhuoUser: ({ user }) => user.warehouseCode ?? '',
  findByMobile: ({ user }) => Boolean(user.storageCode),
}

/**
 * Finds a shop in any audit state, unlike `approvedShop`; undefined if the user has none with this
 * code.
 */
function ownShop(user: User, code: string) {
  return user.shops.find(({ restaurantCode }) => restaurantCode === code)
}
