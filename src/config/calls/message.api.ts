import type { Page } from '@/models/common/paging'
import type { HomeNotice } from '@/models/home/adverts'
import type { PushMessage, PushMessageType } from '@/models/message/notices'
import { get, post } from '../endpoint'

/** Push messages and home notices. */
export default {
  noReadNum: get<number>('/push/user_msg_record/noReadNum'),
  myMsgType: get<PushMessageType[]>('/push/user_msg_record/myMsgType', []),
  msgTypePage: post<Page<PushMessage>>('/push/user_msg_record/msgTypePage', {}),
  getMsgDetail: get<PushMessage>('/push/user_msg_record/getDetail'),
  allMsgRead: get('/push/user_msg_record/allRead'),
  saveUser: post('/push/push_user/saveUser'),
  saveOpenid: get('/push/wx_msg_openid/saveOpenid'),
  findToFrontByRoleCode: get<HomeNotice[]>('/dorvshop/index_notice/findToFrontByRoleCode', []),
}
