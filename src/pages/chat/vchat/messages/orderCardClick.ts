import type { GoOn } from '@/mixins/usePage'
import type { DeskCard } from '@/models/chat/message'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { toast, withLoading } from '@/platform/dialogs'
import { openAddress, openPage } from '@/utils/navigation'

/** Opens what a card of the service desk points to; `goOn` is that of the card's page. */
export async function handleOrderCardClick({ url, orderId, productId, productNormId, customField }: DeskCard, goOn: GoOn) {
  const bookCode = customField.find(({ name }) => name === '订单号')?.value
  if (url)
    openAddress(url)
  else if (orderId)
    openPage('/pages/order/orderInfo', { id: orderId })
  else if (productId)
    openPage('/pages/goodsModule/goodsInfo', { id: productId, normId: productNormId })
  else if (bookCode)
    await openByCode(bookCode, goOn)
  else
    toast('请前往订单管理查看')
}

async function openByCode(bookCode: string, goOn: GoOn) {
  const order = await withLoading('加载中', () => api.findWeChartById({ joint: bookCode }).catch(orElse()))
  const id = order?.id || order?.bookCode
  if (id)
    goOn(() => openPage('/pages/order/orderInfo', { id }))
  else
    toast(`订单号：${bookCode}`)
}
