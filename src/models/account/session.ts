/** The login answer. */
export interface TokenData {
  token?: string
  userCode?: string
}

export interface UserInfo {
  id?: number | null
  /** The account key of user-scoped calls, also the identity in IM and with the assistant. */
  userCode?: string | null
  /** The identity in the legacy chats. */
  userId?: string | null
  username?: string | null
  nickname?: string | null
  realname?: string | null
  mobile?: string | null
  roleCode?: number | null
  iconUrl?: string | null
  areaCode?: string | null
  channelId?: string | null
  isSubscribe?: number | null
  wechatOpenid?: string | null
  roleList?: { enname: string }[] | null
  totalPoints?: number | null
}
