import type { Region } from '../../models/account/region'
import type { TokenData } from '../../models/account/session'
import type { OfferedVersion } from '@/models/home/upgrade'
import { get, post, REQUIRED } from '../endpoint'

/** Dictionaries, regions, app upgrade, push users, shop switch, button switches. */
export default {
  loadDictItemsByDictCode: get<{ id?: number | null, itemCode: string, itemName: string }[]>('/common/dict_info/loadDictItemsByDictCode', []),
  upgrade: post<OfferedVersion>('/dorvshop/app_version/upgrade'),
  loadByParentCode: get<Region[]>('/common/dict_location/loadByParentCode', []),
  AddPushUser: post('/push/jPush/addPushUser'),
  editPushUser: post('/push/jPush/editPushUser'),
  getLocationByLatAndLng: get('/dorvshop/townshipRegion/getLocationByLatAndLng'),
  switchRestaurant: get<TokenData>('/account/login/switchRestaurant', REQUIRED),
  findInfoToAppByParam: get<{ isEnable?: number | null }>('/dorvshop/setButtonSwitch/findInfoToAppByParam', {}),
}
