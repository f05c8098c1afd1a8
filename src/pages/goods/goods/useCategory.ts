import type { ListState } from '@/mixins/usePagedList'
import type { ActivityProduct, ActivityType, ProductType } from '@/models/goods/category'
import { computed, ref, shallowRef } from 'vue'
import { useGoods } from '@/components/goodsList/useGoods'
import { ifEmpty, noneYet, orElse, reportBug } from '@/config/callError'
import { api } from '@/config/http.api'
import { usePagedList } from '@/mixins/usePagedList'
import { requests } from '@/models/common/latest'
import { asPage } from '@/models/common/paging'
import { store } from '@/store'
import { trackClick } from '@/utils/tracking/hotTapUtils'

type Id = ProductType['id']

/** Either an activity or a second level, "" for all of the category; neither until the category has opened. */
interface Choice {
  first?: Id
  activity?: ActivityType
  second?: Id
  third?: Id
}

/** The categories in three levels, the activities of the first, and the goods of what is chosen. */
export function useCategory() {
  const firstTypes = shallowRef<ProductType[]>([])
  const firstState = ref<ListState>('loading')
  const activities = shallowRef<ActivityType[]>([])
  const secondTypes = shallowRef<ProductType[]>([])
  /** The second level that the shown third level belongs to; it stays until the new one has loaded. */
  const thirds = shallowRef<{ below?: Id, types: ProductType[] }>({ types: [] })
  const choice = shallowRef<Choice>({})
  /** When several categories are opened quickly, only the last one counts. */
  const newOpening = requests()
  let findingThirds: Promise<void> | undefined

  // The goods wait until the third level above them has loaded: it would push them down.
  const goods = useGoods(() => {
    const { first, second, third } = choice.value
    return { productName: '', parentIds: [first, second].filter(Boolean).join(), typeId: third }
  }, () => findingThirds)

  const activityGoods = usePagedList<ActivityProduct>(async (current, size) => {
    const { id: restaurantCode, restaurantType } = store.chooseRole ?? {}
    const { first: firstProductType, activity } = choice.value
    return asPage(await api.getActivityProductListByType({
      current,
      size,
      firstProductType,
      activityType: activity?.activityType,
      restaurantCode,
      restaurantType,
    }))
  })

  const list = computed(() => choice.value.activity ? activityGoods : goods)
  const state = computed<ListState>(() => {
    const { activity, second } = choice.value
    if (firstState.value !== 'end')
      return firstState.value
    return activity || second !== undefined ? list.value.state.value : 'loading'
  })

  /** Loads the first level, and opens the given category or else the first one. */
  async function start(id?: Id) {
    const isLatest = newOpening()
    choice.value = { first: id }
    firstState.value = 'loading'
    try {
      const found = store.islocalModel ? await typesBelow(0) : []
      if (!isLatest())
        return
      firstTypes.value = found
      firstState.value = found.length ? 'end' : 'empty'
      if (found.length)
        selectFirst(id ?? found[0].id)
    }
    catch (error) {
      reportBug(error)
      if (isLatest())
        firstState.value = 'failed'
    }
  }

  /** A category opens on its first activity, or without one on its first second level, unless the buyer has chosen meanwhile. */
  async function selectFirst(id: Id) {
    const isLatest = newOpening()
    const opened = choice.value = { first: id }
    activities.value = secondTypes.value = []
    thirds.value = { types: [] }
    const [found = [], types] = await Promise.all([findActivities(), typesBelow(id).catch(orElse([]))])
    if (!isLatest())
      return
    activities.value = found
    secondTypes.value = types
    if (choice.value !== opened)
      return
    if (found.length)
      selectActivity(found[0])
    else
      selectSecond(types[0]?.id ?? '')
  }

  function selectActivity(activity: ActivityType) {
    choice.value = { first: choice.value.first, activity }
    activityGoods.reload({ clear: true })
  }

  function selectSecond(second: Id) {
    choice.value = { first: choice.value.first, second }
    trackClick('categoryLeft', 'click', { srcType: 1, srcId: second })
    findingThirds = findThirds(second)
    goods.reload({ clear: true })
  }

  async function findThirds(below: Id) {
    const types = below ? await typesBelow(below).catch(orElse([])) : []
    if (choice.value.second === below)
      thirds.value = { below, types }
  }

  /** A second tap takes the choice back. */
  function selectThird(id: Id) {
    if (thirds.value.below !== choice.value.second)
      return
    choice.value = { ...choice.value, third: choice.value.third === id ? undefined : id }
    trackClick('categoryGoods', 'click', { srcType: 1, srcId: id })
    goods.reload({ clear: true })
  }

  /** Reads activities and goods anew; an activity that has ended gives way to the first one, or else to all of the category. */
  async function refresh() {
    const before = choice.value
    if (firstState.value !== 'end')
      return start(before.first)
    const found = await findActivities() ?? activities.value
    if (choice.value !== before)
      return
    activities.value = found
    if (before.activity && !found.some(({ activityType }) => activityType === before.activity!.activityType))
      return found.length ? selectActivity(found[0]) : selectSecond('')
    await list.value.reload()
  }

  /** For a return to the page: stocks and prices may have changed. */
  function reread() {
    if (choice.value.second !== undefined && goods.records.value.length)
      goods.refresh()
  }

  function retry() {
    return firstState.value === 'failed' ? start(choice.value.first) : list.value.loadMore()
  }

  /** Undefined when they can't be read: a category then opens as if it had none. */
  async function findActivities(): Promise<ActivityType[] | undefined> {
    const asked = api.getActivityTypeList({ firstProductType: choice.value.first, restaurantCode: store.chooseRole?.id })
    const found = await ifEmpty(asked, {}).catch(orElse())
    return found && (found.activityTypeList ?? [])
  }

  function typesBelow(parentId: Id): Promise<ProductType[]> {
    return api.product_type({ parentId, state: 1, roleCode: store.chooseRole?.code ?? '' }).catch(noneYet)
  }

  return {
    firstTypes,
    activities,
    secondTypes,
    thirds,
    choice,
    state,
    goods: computed(() => choice.value.second === undefined ? [] : goods.records.value),
    activityGoods: computed(() => choice.value.activity ? activityGoods.records.value : []),
    start,
    selectFirst,
    selectActivity,
    selectSecond,
    selectThird,
    sortBy: goods.sortBy,
    refresh,
    reread,
    retry,
  }
}
