import type { GoodsRecord } from '@/pages/goodsModule/goodsInfo/useRecord'
import { expect, it, vi } from 'vitest'
import { reactive, ref } from 'vue'
import { useGroup } from '@/pages/goodsModule/goodsInfo/useGroup'
import { $storeAccess, store } from '@/store'

await vi.hoisted(() => import('../fakeUni'))
vi.mock('@dcloudio/uni-app', () => ({ onHide: () => {}, onShow: () => {} }))

it('a group purchase goes to the checkout as ordinary goods at the group\'s price, with what delays it', () => {
  const product = reactive({ id: 9, productName: '土豆', stockSale: 1, stockCount: 3, isNextDayProduct: 1, normWeChartVo: [{ id: 91, isActivity: 1 }] })
  const { groupInfo, submitGroupTap } = useGroup({ link: ref({ id: '9', groupId: 45 }), product: ref(product) } as Partial<GoodsRecord> as GoodsRecord)
  groupInfo.value = {
    id: 45,
    endTime: 0,
    groupPeople: 10,
    currentPeople: 3,
    purchaseStages: [{ id: 1, stageStartPeople: 1, stageEndPeople: 5, stagePrice: '1000' }],
    purchaseProductList: [{ productPicture: 'potato.png', truePrice: 1200 }],
  }
  $storeAccess('bookProductSource', 1)
  $storeAccess('tokenData', { token: 'T' })

  submitGroupTap()
  expect(store.sureOrderData).toEqual({
    wareList: [{ productId: 9, productName: '土豆', productPic: 'potato.png', productNormId: 91, amount: 1, truePrice: 1000, isActivity: 1, isNextDayProduct: 1 }],
    wareNum: 1,
    totalPrice: 1000,
    realPrice: 1000,
    reducedPrice: 0,
    purchaseId: 45,
    isNewGroupPurchase: 1,
  })
  expect(store.bookProductSource).toBe('')
  expect(uni.navigateTo).toHaveBeenCalledWith(expect.objectContaining({ url: '/pages/cartPack/sureOrder' }))

  product.stockCount = 0
  submitGroupTap()
  expect(uni.showToast).toHaveBeenCalledWith(expect.objectContaining({ title: '商品缺货' }))
  expect(uni.navigateTo).toHaveBeenCalledOnce()
})
