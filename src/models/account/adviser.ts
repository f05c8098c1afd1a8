/** The sales adviser of a shop. */
export interface Adviser {
  bdTel?: string | null
  bdName?: string | null
  bdIcon?: string | null
  bdUserCode?: string | null
}

/** An adviser's account in messaging. */
export interface AdviserUser {
  mainUserId?: string | null
  nickname?: string | null
}
