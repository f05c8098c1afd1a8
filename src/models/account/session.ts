/** The login answer. */
export interface TokenData {
  token?: string
  userCode?: string
}

export interface UserInfo {
  id?: number
  /** The account key of user-scoped calls, also the identity in IM and with the assistant. */
  userCode?: string
  /** The identity in the legacy chats. */
  userId?: string
  username?: string
  nickname?: string
  realname?: string
  mobile?: string
  roleCode?: number
  iconUrl?: string
  areaCode?: string
  channelId?: string
  isSubscribe?: number
  wechatOpenid?: string
  roleList?: { enname: string }[]
  totalPoints?: number
}
