/** Dictionaries, regions, app upgrade, push users, shop switch, button switches. */
export default {
  loadDictItemsByDictCode: 'GET /common/dict_info/loadDictItemsByDictCode',
  upgrade: 'POST /dorvshop/app_version/upgrade',
  loadByParentCode: 'GET /common/dict_location/loadByParentCode',
  AddPushUser: 'POST /push/jPush/addPushUser',
  editPushUser: 'POST /push/jPush/editPushUser',
  getLocationByLatAndLng: 'GET /dorvshop/townshipRegion/getLocationByLatAndLng',
  switchRestaurant: 'GET /account/login/switchRestaurant',
  findInfoToAppByParam: 'GET /dorvshop/setButtonSwitch/findInfoToAppByParam',
} as const
