import type { RoleCode } from '@/models/account/role'
import type { Norm } from '@/models/goods/product'
import type { ProductDetail } from '@/models/goods/productDetail'
import type { GoodsLink } from '@/models/goods/shareLink'
import type { clickCodes } from '@/models/tracking/trackingCodes'
import { onHide } from '@dcloudio/uni-app'
import { computed, ref, shallowRef, watch } from 'vue'
import { failedCall, ifEmpty, orElse } from '@/config/callError'
import { cartDoubts, doubts } from '@/config/doubts'
import { api } from '@/config/http.api'
import { pageStay } from '@/mixins/tracking/hotTapMinxins'
import { onEachShow, onNewSession } from '@/mixins/useLoadTriggers'
import { usePage } from '@/mixins/usePage'
import { useQuestion } from '@/mixins/useQuestion'
import { canTakeRole } from '@/models/account/homeRole'
import { isVipShop, relation, Role } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { isNormSoldOut } from '@/models/goods/productDetail'
import { readGoodsLink } from '@/models/goods/shareLink'
import { getProductParams } from '@/models/tracking/trackedProduct'
import { toast } from '@/platform/dialogs'
import { $storeAccess, store } from '@/store'
import { buyerKey, exchangeCurrentRole, setUserRoleC } from '@/utils/account/roles'
import { pic } from '@/utils/files/pictures'
import { trackClick, trackView } from '@/utils/tracking/hotTapUtils'

const LATE = 3000

/** Reads the link that opened the page and loads its product with its norms. */
export function useRecord() {
  const link = shallowRef<GoodsLink>({})
  const product = ref<ProductDetail>()
  const normIndex = ref(0)
  /** "missing": there are no such goods; "refused": the backend gave another reason; "lost": it was not reached. */
  const state = ref<'loading' | 'shown' | 'missing' | 'refused' | 'lost'>('loading')
  /** For whom the product was read. */
  let buyer = ''
  let cartCount = 0
  let backAt = 0
  const { isInFront, goOn } = usePage()

  const norm = computed<Norm | undefined>(() => product.value?.normWeChartVo?.[normIndex.value])
  /** Some shops buy without seeing prices. */
  const showsMoney = computed(() => !sameCode(store.chooseRole?.isShowMoney, 2))
  const offersMore = computed(() => showsMoney.value && !isVipShop(store.chooseRole))

  function follow(params: Record<string, string | undefined>) {
    link.value = readGoodsLink(params)
    const { recommentUserCode, role } = link.value
    if (recommentUserCode)
      $storeAccess('recommentUserCode', recommentUserCode)
    takeRole(role)
  }

  async function load() {
    state.value = 'loading'
    try {
      show(await ifEmpty(find()))
    }
    catch (error) {
      state.value = isRefusal(error) ? 'refused' : 'lost'
      toast(failedCall(error).desc || '获取商品信息错误！')
    }
  }

  /** Finds the goods as the present kind of buyer, or else as the other one: some goods are sold to one kind only. */
  async function find(): Promise<ProductDetail | undefined> {
    const roleCode = store.userInfo?.userCode ? relation(store.chooseRole).roleCode : null
    try {
      return await ask(roleCode)
    }
    catch (error) {
      if (!isRefusal(error))
        throw error
      return findAs(roleCode === Role.Shop ? Role.Personal : Role.Shop)
    }
  }

  async function findAs(roleCode: RoleCode): Promise<ProductDetail | undefined> {
    const found = await ask(roleCode)
    if (!found?.id || !canTakeRole(roleCode, store) || !isInFront())
      return found
    goOn(() => exchangeCurrentRole(roleCode))
    // The first answer has the prices of the former role.
    return ask(roleCode).catch(orElse(found))
  }

  function ask(roleCode: RoleCode | null): Promise<ProductDetail | undefined> {
    const { id, normId, isNewUserProduct, isPreSale, equityType, paradiseId, sale } = link.value
    return api.findWebChartById({
      id,
      productNormId: norm.value?.id ?? normId,
      isNewUserProduct,
      isPreSale,
      isActivity: sale?.isActivity,
      relationCode: relation(store.chooseRole, store.userRole).relationCode,
      paradiseId,
      roleCode,
      equityType,
      noTip: true,
    })
  }

  function show(found?: ProductDetail) {
    if (!found?.id) {
      state.value = 'missing'
      return toast('暂无商品信息！')
    }
    buyer = buyerKey()
    // For another buyer, or after a login, the chosen norm stays.
    const normId = norm.value?.id ?? link.value.normId
    const { normWeChartVo, supplierId } = found
    const picList = found.picList ?? []
    product.value = {
      ...found,
      picUrl: picList[0]?.thumbnailUrl ?? found.picUrl,
      picList: picList.map(picture => ({ ...picture, thumbnailUrl: pic(picture.thumbnailUrl) })),
      instanceId: link.value.sale?.instanceId,
      normWeChartVo: (normWeChartVo ?? []).map(each => ({ ...each, supplierId })),
    }
    const norms = product.value.normWeChartVo!
    const known = norms.findIndex(({ id }) => sameCode(id, normId))
    // A group purchase is always of the first norm.
    const inStock = link.value.groupId ? 0 : norms.findIndex(each => !isNormSoldOut(each))
    normIndex.value = Math.max(0, known < 0 ? inStock : known)
    state.value = 'shown'
    trackView('goodsDetail', pageStay())
  }

  const track = (click: keyof typeof clickCodes) =>
    trackClick('goodsDetail', click, getProductParams(product.value ?? {}, norm.value))

  function specTap(index: number) {
    if (isNormSoldOut(product.value!.normWeChartVo![index]))
      return
    normIndex.value = index
    track('clickSpecification')
  }

  /** How much of the goods is in the cart, which may have changed on the pages above; for another buyer the prices too. */
  const counts = useQuestion(() => ask(relation(store.chooseRole).roleCode), (fresh) => {
    if (!fresh?.id)
      return
    if (buyer !== buyerKey())
      return show(fresh)
    product.value!.shoppingCartCount = fresh.shoppingCartCount
    for (const shown of product.value!.normWeChartVo!) {
      const { normShoppingCartCount, shoppingCartId } = fresh.normWeChartVo?.find(({ id }) => id === shown.id) ?? {} as Norm
      Object.assign(shown, { normShoppingCartCount, shoppingCartId })
    }
  })

  onHide(() => cartCount = store.shopCount)
  onEachShow(() => {
    if (!product.value)
      return
    backAt = Date.now()
    if (store.shopCount !== cartCount || buyer !== buyerKey())
      counts.load()
  })
  // An ended session may have brought the goods without prices.
  onNewSession(() => {
    buyer = ''
    if (product.value)
      counts.load()
  })
  // When the buyer comes back, the last change may not have reached the backend yet.
  watch(() => store.shopCount, () => Date.now() < backAt + LATE && counts.load())
  watch([doubts, cartDoubts], () => product.value && counts.load())

  return { link, product, norm, normIndex, state, showsMoney, offersMore, follow, load, counts, specTap, track }
}

export type GoodsRecord = ReturnType<typeof useRecord>

/** A link names as whom its goods are bought; only a role that the user has is taken. */
function takeRole(code?: string) {
  if (!store.chooseRole)
    setUserRoleC()
  if (code && canTakeRole(code, store))
    exchangeCurrentRole(code)
}

function isRefusal(error: unknown): boolean {
  return failedCall(error).reply.statusCode === 200 && !failedCall(error).isExpired
}
