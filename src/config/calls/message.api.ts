/** Push messages and home notices. */
export default {
  noReadNum: 'GET /push/user_msg_record/noReadNum',
  myMsgType: 'GET /push/user_msg_record/myMsgType',
  msgTypePage: 'POST /push/user_msg_record/msgTypePage',
  getMsgDetail: 'GET /push/user_msg_record/getDetail',
  allMsgRead: 'GET /push/user_msg_record/allRead',
  saveUser: 'POST /push/push_user/saveUser',
  saveOpenid: 'GET /push/wx_msg_openid/saveOpenid',
  findToFrontByRoleCode: 'GET /dorvshop/index_notice/findToFrontByRoleCode',
} as const
