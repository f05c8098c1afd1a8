import type { Buyers, RoleSource } from '@/models/account/homeRole'
import { describe, expect, it } from 'vitest'
import { canTakeRole, placeLine, roleAtStart, roleToTake } from '@/models/account/homeRole'
import { personalRole } from '@/models/account/role'
import { feedSearch } from '@/models/goods/homeFeed'

const shop = { code: 2, id: 'R1', name: '一号店' } as const
const placeholder = { code: 2, id: '', name: '欢迎使用' } as const
const team = { code: 1, id: 7, name: '一号食堂' } as const
const myself = { ...personalRole(), receiveAdress: '中山路1号' }

const shopBuyer = { userInfo: { userCode: 'U1', roleCode: 2 }, loginRole: 2 }
const enterpriseBuyer = { userInfo: { userCode: 'U1', roleCode: 1 }, loginRole: 1 }
const personalUser = { userInfo: { userCode: 'U1', roleCode: 3 }, loginRole: 3 }
const newUser = { userInfo: { userCode: 'U1' }, loginRole: 3 }

describe('who buys', () => {
  it.each<[string, Buyers, RoleSource, RoleSource]>([
    // what the page knows, at a start, later on
    ['nobody logged in', {}, 'personal', 'personal'],
    ['nobody logged in, who looks at the goods for shops', { chooseRole: placeholder, loginRole: 3 }, 'personal', 'keep'],
    ['a personal user with an address', { ...personalUser, chooseRole: myself }, 'keep', 'keep'],
    ['a personal user who buys for a shop', { ...personalUser, chooseRole: shop }, 'personal', 'keep'],
    ['a shop buyer', { ...shopBuyer, chooseRole: shop }, 'keep', 'keep'],
    ['a shop buyer after the login', shopBuyer, 'shop', 'shop'],
    ['a shop buyer who had no shop yet', { ...shopBuyer, chooseRole: placeholder }, 'shop', 'shop'],
    ['a personal user who looks at the goods for shops', { ...personalUser, chooseRole: placeholder }, 'personal', 'shop'],
    ['a new user who waits for their shop', { ...newUser, loginRole: 2, chooseRole: placeholder }, 'shop', 'shop'],
    ['a new user who has looked at the goods for shops', { ...newUser, chooseRole: myself, userRole: placeholder }, 'keep', 'keep'],
    ['a shop buyer who acts as personal user', { ...shopBuyer, chooseRole: myself, userRole: shop }, 'parked', 'keep'],
    ['a user whose shop was approved after they had looked at the goods for shops', { ...personalUser, userInfo: shopBuyer.userInfo, chooseRole: myself, userRole: placeholder }, 'shop', 'keep'],
    ['a shop buyer without a shop that waits', { ...shopBuyer, chooseRole: myself }, 'shop', 'shop'],
    ['an enterprise buyer after the login', enterpriseBuyer, 'enterprise', 'enterprise'],
    ['an enterprise buyer who logged in as shop buyer', { ...enterpriseBuyer, loginRole: 2, chooseRole: team }, 'keep', 'keep'],
    ['a new user', newUser, 'personal', 'personal'],
    ['a new user who has said to have a shop', { ...newUser, loginRole: 2 }, 'shop', 'shop'],
    ['a new user with an address', { ...newUser, chooseRole: myself }, 'keep', 'keep'],
  ])('%s', (_, buyers, atStart, later) => {
    expect([roleAtStart(buyers), roleToTake(buyers)]).toEqual([atStart, later])
  })

  it.each<[string, unknown, Buyers, boolean]>([
    ['the personal role, by a shop buyer', '3', { chooseRole: shop }, true],
    ['the shop that waits', '2', { chooseRole: myself, userRole: shop }, true],
    ['a shop that the user does not have', '2', { chooseRole: myself }, false],
    ['a shop by who has only looked at the goods for shops', '2', { chooseRole: myself, userRole: placeholder }, false],
    ['a shop while an enterprise waits', '2', { chooseRole: myself, userRole: team }, false],
    ['the role that is there already', '3', { chooseRole: myself }, false],
    ['no role at all', undefined, { chooseRole: shop }, false],
  ])('a link can ask for %s', (_, code, buyers, taken) => {
    expect(canTakeRole(code, buyers)).toBe(taken)
  })
})

it.each<[Buyers, string, string, boolean?]>([
  [{}, '', '欢迎使用进货'],
  [{ ...personalUser, chooseRole: personalRole() }, '', '贵阳市', true],
  [{ ...personalUser, chooseRole: personalRole(), locationAuthInited: true }, '', '欢迎使用进货'],
  [{ ...personalUser, chooseRole: personalRole(), locationAuthInited: true }, '河滨路', '河滨路'],
  [{ ...personalUser, chooseRole: myself }, '河滨路', '中山路1号'],
  [{ ...personalUser, chooseRole: placeholder, userRoleC: myself }, '河滨路', '中山路1号'],
  [{ ...personalUser, chooseRole: placeholder, locationAuthInited: true }, '', '贵阳市', false],
  [{ ...shopBuyer, chooseRole: shop, userRoleC: myself }, '河滨路', '一号店'],
  [{ ...enterpriseBuyer, chooseRole: team }, '河滨路', '欢迎使用进货'],
])('the line at the top for %j at "%s" is %s', (buyers, position, text, asks) => {
  expect(placeLine(buyers, position, '进货')).toEqual({ text, asks })
})

it('only personal users search below a tab, and "all" is no category', () => {
  const search = (...[typeId, role]: [string, Parameters<typeof feedSearch>[3]?]) => feedSearch(31, typeId, '贵州省,贵阳市', role)
  expect(search('all')).toEqual({ navigationId: 31, relationCode: null, roleCode: 3, restaurantType: null, saleCity: '贵州省,贵阳市' })
  expect(search('5', myself)).toMatchObject({ navigationId: 31, typeId: '5', relationCode: '', roleCode: 3 })
  expect(search('5', { ...shop, restaurantType: 2 })).toEqual({ navigationId: 31, relationCode: 'R1', roleCode: 2, restaurantType: 2, saleCity: '贵州省,贵阳市' })
})
