import type { Answers } from '../../answer'
import { secondsOfDay } from '../../../src/models/activity/timedSale'
import { SECKILL } from '../../../src/models/goods/activity'
import { need } from '../../answer'
import { inActivity } from '../goods/activity'

const INIT_STOCK = 50
/** Bounds of the slots in seconds after midnight. A short first slot and slots of the next day leave one that is over and one to come at any hour. */
const BOUNDS = [0, 60, ...Array.from({ length: 14 }, (_, n) => (n + 1) * 2 * 3600)]
const slots = BOUNDS.slice(1).map((endt, n) => ({ id: n + 1, startt: BOUNDS[n], endt }))

export const timedSale: Answers = {
  getInstanceDetails({ world, data }) {
    need(data, 'instanceId')
    const running = slots.findIndex(({ endt }) => endt > secondsOfDay(world.now()))
    return { templateName: '限时抢购', activityTitle: '整点开抢 · 售完即止', timeSlots: slots.slice(Math.max(0, running - 1), running + 3) }
  },
  activityInstanceTimeSoltProduct(ask) {
    need(ask.data, 'instanceId', 'timeSoltId')
    const slot = slots.find(({ id }) => id === Number(ask.data.timeSoltId))
    if (!slot)
      return []
    const started = slot.startt <= secondsOfDay(ask.world.now())
    return inActivity(ask, SECKILL).filter((_, n) => n % 2 === slot.id % 2).map(({ id, productName, picUrl, normWeChartVo: [pack] }, n) => ({
      productId: id,
      productName,
      productPicture: picUrl,
      initStock: INIT_STOCK,
      stock: started ? [32, 11, 0, 44][n % 4] : INIT_STOCK,
      limiting: pack.limitAmount!,
      activityPrice: pack.truePrice,
      originalPrice: pack.formerTruePrice,
    }))
  },
}
