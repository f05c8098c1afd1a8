import { get, post } from '../endpoint'

/** Dictionaries, regions, app upgrade, push users, shop switch, button switches. */
export default {
  loadDictItemsByDictCode: get('/common/dict_info/loadDictItemsByDictCode'),
  upgrade: post('/dorvshop/app_version/upgrade'),
  loadByParentCode: get('/common/dict_location/loadByParentCode'),
  AddPushUser: post('/push/jPush/addPushUser'),
  editPushUser: post('/push/jPush/editPushUser'),
  getLocationByLatAndLng: get('/dorvshop/townshipRegion/getLocationByLatAndLng'),
  switchRestaurant: get('/account/login/switchRestaurant'),
  findInfoToAppByParam: get('/dorvshop/setButtonSwitch/findInfoToAppByParam'),
}
