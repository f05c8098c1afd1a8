import type { Time } from '../common/dates'

/** Somebody who has registered on the user's invitation. */
export interface InvitationRecord {
  registerTime?: Time
  iconUrl?: string | null
  userName?: string | null
  userMobile?: string | null
}
