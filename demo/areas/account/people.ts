/*
 * Builds the users, shops, units and addresses that the world starts with. `seedUsers` makes a
 * bare user for each entry of `testUsers` and then fills in roles, shops and units;
 * `seedAddresses` reads these and so has to run after it. Both pick some users by their place in
 * `testUsers`, so the order of that list matters. The helpers `shop`, `team` and `address` take
 * region names from `regionOf` and share one position.
 */
import type { UserInfo } from '../../../src/models/account/session'
import type { Address, Shop, Team, User } from './world'
import { blanks } from '../../answer'
import { regionOf } from './regions'

/** The SMS code of every mobile. */
export const SMS_CODE = '123456'

/**
 * Shared by `testUsers` and `seedUsers`, which finds the user again by this number.
 */
const BILL_PAYER = '13800000012'

/** Who can log in; any other mobile becomes a new user. */
export const testUsers = [
  { mobile: '13800000001', about: '新用户，还没有角色' },
  { mobile: '13800000002', about: '商户，两家店铺可用，另有待审核和未通过的各一家' },
  { mobile: '13800000003', about: '政企用户，两个单位' },
  { mobile: '13800000004', about: '个人用户，管理一个自提点' },
  { mobile: '13800000005', about: '供应商' },
  { mobile: '13800000006', about: '供应商的员工，账号已被禁用' },
  { mobile: '13800000007', about: '铺货人员' },
  { mobile: BILL_PAYER, about: '账期商户，总店和分店各一家' },
  { mobile: '13800000021', about: '大B端商户，账期结算，按清单提前订货' },
  { mobile: '13800000022', about: '特殊店铺，从首页的“专供商城”进入' },
]

/**
 * `shop` picks an adviser by its id and `team` takes the first. `bdTel` is the key by which
 * `getBdInfo` finds the adviser of a shop again.
 */
export const advisers = [
  { bdTel: '13900000001', bdName: '周敏', bdIcon: 'pictures/woman-office-worker.svg', bdUserCode: 'BD0001', mainUserId: 'adviser-1' },
  { bdTel: '13900000002', bdName: '吴磊', bdIcon: 'pictures/man-office-worker.svg', bdUserCode: 'BD0002', mainUserId: 'adviser-2' },
]

export const CITY = { areaCode: '520100', areaName: '贵阳市' }
const POSITION = { lat: 26.6477, lng: 106.6302 }

/** What the backend adds to the addresses of personal users. */
export const WAREHOUSE = { warehouseCode: 'GY01', warehouseName: '贵阳观山湖仓' }

/**
 * Makes a user without role, shops or units, both for `login` and as the base of the seeds. For
 * 13800000002 the id is 2, the user code U13800000002 and the nickname ends in 0002.
 */
export function newUser(mobile: string): User {
  const info = { id: Number(mobile.slice(-8)), userCode: `U${mobile}`, userId: `im-${mobile}`, username: mobile, nickname: `用户${mobile.slice(-4)}`, mobile }
  return { info: { ...blanks<UserInfo>('roleCode', 'realname', 'iconUrl', 'areaCode', 'isSubscribe', 'wechatOpenid', 'roleList'), ...info }, shops: [], teams: [] }
}

export function seedUsers(): User[] {
  const users = testUsers.map(({ mobile }) => newUser(mobile))
  // Follows the order of `testUsers`. The first entry is skipped and stays without a role; those
  // after the seventh are looked up by mobile further down.
  const [, shopBuyer, government, personal, supplier, employee, distributor] = users

  Object.assign(shopBuyer.info, { roleCode: 2, realname: '李红梅', nickname: '李姐', iconUrl: '/pictures/woman-cook.svg' })
  // The first two shops keep the approved state 8 that `shop` sets. The other two have states 1
  // and 9, so `approvedShop` doesn't find them.
  shopBuyer.shops = [
    shop(1, '李姐酸汤鱼', '520115007', '金阳南路6号', { restaurantImage: 'pictures/pot-of-food.svg', typeName: '火锅', keyPassword: '8866', enterpriseQrcode: 'pictures/mobile-phone.svg' }),
    shop(2, '李姐肠旺面花果园店', '520102031', '花果园大街18号', { restaurantImage: 'pictures/steaming-bowl.svg', typeName: '粉面', restaurantLevel: 2, settlementMode: 2 }),
    shop(3, '李姐烤肉', '520103021', '文昌北路22号', { restaurantImage: 'pictures/meat-on-bone.svg', typeName: '烧烤', auditState: 1 }),
    shop(4, '李姐甜品', '520111101', '青岩古镇北街5号', { restaurantImage: 'pictures/shaved-ice.svg', typeName: '饮品甜点', auditState: 9 }),
  ]

  Object.assign(government.info, { roleCode: 1, realname: '王建国', nickname: '王主任', iconUrl: '/pictures/man-office-worker.svg' })
  // `team` copies `realname` as the contact name, so the name must be set before this.
  government.teams = [
    team(101, '大营路小学食堂', '520103019', '大营路31号', government),
    team(102, '观山湖区机关食堂', '520115005', '观山东路1号', government),
  ]

  Object.assign(personal.info, { roleCode: 3, realname: '陈晨', nickname: '晨晨', iconUrl: '/pictures/woman-curly-hair.svg' })
  // Makes `findByMobile` answer true for this user.
  personal.storageCode = 'ZTD001'

  Object.assign(supplier.info, { roleCode: 3, realname: '赵黔生', nickname: '赵老板' })
  Object.assign(employee.info, { roleCode: 3, realname: '孙小燕', nickname: '小燕' })

  Object.assign(distributor.info, { roleCode: 3, realname: '钱勇', nickname: '钱师傅' })
  // Returned by `checkPuhuoUser`, and the mark by which `seedAddresses` finds this user.
  distributor.warehouseCode = 'PH0001'

  // The `!` holds only as long as both mobiles are in `testUsers`.
  const [bigB, special] = ['13800000021', '13800000022'].map(mobile => users.find(({ info }) => info.mobile === mobile)!)
  Object.assign(bigB.info, { roleCode: 2, realname: '何光明', nickname: '何经理' })
  bigB.shops = [shop(8, '黔灵山宾馆中餐厅', '520103019', '枣山路187号', { typeName: '酒店', settlementMode: 2, isShowMoney: 2 })]
  Object.assign(special.info, { roleCode: 2, realname: '罗秀英', nickname: '罗店长' })
  special.shops = [shop(9, '山里人家连锁总店', '520102019', '中华南路96号', { typeName: '黔菜', restaurantType: 2 })]

  const billPayer = users.find(({ info }) => info.mobile === BILL_PAYER)!
  Object.assign(billPayer.info, { roleCode: 2, realname: '杨秀英', nickname: '杨姐' })
  // The codes are given explicitly because `shop` would make R000121 out of the id 121.
  billPayer.shops = [
    shop(121, '杨记辣子鸡总店', '520115007', '金阳南路88号', { restaurantCode: 'R0121', restaurantImage: 'pictures/poultry-leg.svg', typeName: '中餐', settlementMode: 2 }),
    shop(122, '杨记辣子鸡花果园店', '520102031', '花果园大街66号', { restaurantCode: 'R0122', restaurantImage: 'pictures/hot-pepper.svg', typeName: '中餐', settlementMode: 2, restaurantLevel: 2 }),
  ]
  return users
}

/** All shops of a user belong to one merchant. */
export const merchantCodeOf = ({ info }: User) => `B${info.mobile}`

/** Shops and units have one address, their own. */
export function seedAddresses(users: User[]): Map<string, Address[]> {
  // The keys take the forms that `buyerOf` gives a relation code: a shop's code, a unit's id as
  // text such as "101", or the user code for the personal role.
  const addresses = new Map<string, Address[]>()
  for (const user of users) {
    for (const { id, restaurantCode, restaurantAddress, reginCode } of user.shops)
      addresses.set(restaurantCode, [address(id, user, reginCode!, restaurantAddress!)])
    for (const { id, receiveAdress, regionCode } of user.teams)
      addresses.set(String(id), [address(id, user, regionCode, receiveAdress)])
  }
  // Index 3 is the personal user, the fourth entry of `testUsers`. Personal addresses carry the
  // warehouse, as those added later through `edit_restaurant_receive` do.
  const personal = users[3]
  addresses.set(personal.info.userCode, [
    { ...address(201, personal, '520115006', '世纪城龙泉苑-3栋2单元501'), ...WAREHOUSE },
    { ...address(202, personal, '520102019', '中华南路50号-A座-1203'), ...WAREHOUSE, receiveName: '陈志强', receiveTel: '13600000004' },
  ])
  // There must be a user with a warehouse code, or the next line fails.
  const staff = users.find(({ warehouseCode }) => warehouseCode)!
  addresses.set(staff.info.userCode, [{ ...address(203, staff, '520115006', '世纪城购物中心-负一层网点'), ...WAREHOUSE }])
  return addresses
}

/**
 * Name and mobile are copied at this moment, so a later `bandUserMobile` leaves the address as it
 * is. `street` must be a code in the region table, since `regionOf` throws for others.
 */
export function address(id: number, { info }: User, street: string, receiveAdress: string): Address {
  return { id, receiveName: info.realname!, receiveTel: info.mobile, ...regionOf(street), receiveAdress, ...POSITION }
}

/**
 * Fills in a whole shop, so callers pass only what differs. `more` is spread last and overrides
 * any default, including the state 8 and the code made from the id, R0001 for id 1.
 */
export function shop(id: number, restaurantName: string, street: string, restaurantAddress: string, more: Partial<Shop>): Shop {
  // Renamed to the spelling that the shop record uses; `Team` and `Address` have `regionCode`.
  const { regionCode: reginCode, regionName: reginName } = regionOf(street)
  // Even ids get the first adviser and odd ids the second, so shop 1 belongs to BD0002.
  const { bdTel, bdName } = advisers[id % 2]
  return {
    ...blanks<Shop>('restaurantImage', 'typeName', 'keyPassword', 'enterpriseQrcode'),
    id,
    restaurantCode: `R000${id}`,
    restaurantName,
    restaurantAddress,
    reginCode,
    reginName,
    ...CITY,
    ...POSITION,
    bdTel,
    bdName,
    restaurantLevel: 1,
    restaurantType: 1,
    settlementMode: 1,
    isShowMoney: 1,
    isDeliverySaleNote: 1,
    auditState: 8,
    ...more,
  }
}

/**
 * Units have the first adviser, whatever their id. The contact is copied from the user, whose
 * `realname` must be set by then.
 */
function team(id: number, name: string, street: string, receiveAdress: string, { info }: User): Team {
  const { bdTel, bdName } = advisers[0]
  return { id, name, contactName: info.realname!, contactTel: info.mobile, receiveAdress, ...regionOf(street), ...CITY, ...POSITION, bdTel, bdName }
}
