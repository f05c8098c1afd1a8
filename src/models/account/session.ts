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
  /** IM prefers these to the user code and the mobile, where the record has them. */
  userName?: string | null
  headImg?: string | null
  phone?: string | null
  userPhone?: string | null
  tel?: string | null
  /** The legacy chats prefer these. */
  avatar?: string | null
  nickName?: string | null
  phonenumber?: string | null
}
