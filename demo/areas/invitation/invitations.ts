/*
 * Draws invitation QR codes and lists the users somebody has invited. A code is stored as an SVG
 * in world.files under a fresh path, and the reply gives its address on the host of the request.
 * The list comes from the fixed INVITED table, not from scanned codes.
 */
import type { Answers } from '../../answer'
import { Buffer } from 'node:buffer'
import { renderSVG } from 'uqr'
import { Bytes, need, paged } from '../../answer'
import { DAY } from '../../clock'

/** The mobiles of the invited users, by the inviter's user code. */
const INVITED: Record<string, string[]> = {
  U13800000002: ['13800000004', '13800000003', '13800000005'],
  U13800000004: ['13800000007'],
}

export const invitations: Answers = {
  generateWechatQrCode({ world, data, headers }) {
    need(data, 'userCode')
    const path = `/upload/invitation-${world.nextId()}.svg`
    const code = renderSVG(`http://${headers.host}/#/pages/index/index?scene=${data.userCode}`)
    world.files.set(path, new Bytes('image/svg+xml', Buffer.from(code)))
    return { wechatQrCode: `http://${headers.host}${path}` }
  },
  getShareRecord({ world, user, data }) {
    // An inviter missing from INVITED gives undefined, which filter takes as false, so the list is
    // empty. Rows follow the order of world.users, dated 3, 14, 25 and so on days back.
    const invited = world.users.filter(({ info }) => INVITED[user.info.userCode]?.includes(info.mobile))
    return paged(invited.map(({ info }, n) => ({
      registerTime: world.now() - (3 + 11 * n) * DAY,
      iconUrl: info.iconUrl,
      userName: info.nickname,
      userMobile: `${info.mobile.slice(0, 3)}****${info.mobile.slice(7)}`,
    })), data)
  },
}
