import type { PagedRows } from '@/mixins/usePagedList'
import type { PrintLine, PrintProduct, VoucherIds } from '@/models/supplier/printing/printList'
import { computed, ref, shallowRef, watch } from 'vue'
import { sameCode } from '@/models/common/codes'
import { sum } from '@/models/common/lists'
import { linesOf } from '@/models/supplier/printing/printList'

export type Selection = ReturnType<typeof useSelection>

/** The ticked order lines. Only those in the list count: nothing is printed that a filter hides. */
export function useSelection(list: PagedRows<PrintProduct>) {
  const ticked = shallowRef(new Set<number>())
  /** "全选": while it is on, a reloaded list arrives ticked. */
  const all = ref(false)

  const has = ({ voucherId }: PrintLine) => ticked.value.has(voucherId)
  const listed = computed(() => list.records.value.flatMap(linesOf))
  const lines = computed(() => listed.value.filter(has))
  const productCount = computed(() => list.records.value.filter(product => linesOf(product).some(has)).length)
  const copies = computed(() => sum(lines.value, ({ printCount }) => Number(printCount ?? 0)))

  function keep(chosen: PrintLine[]) {
    ticked.value = new Set(chosen.map(({ voucherId }) => voucherId))
  }

  function set(changed: PrintLine[], on: boolean) {
    keep(listed.value.filter(line => changed.includes(line) ? on : has(line)))
    all.value = listed.value.length > 0 && listed.value.every(has)
  }

  function setAll(on: boolean) {
    all.value = on
    keep(on ? listed.value : [])
  }

  /** Printed lines come back when their report has failed: they aren't to be ticked then. */
  function untick(voucherIds: VoucherIds) {
    ticked.value = new Set([...ticked.value].filter(voucherId => !voucherIds.some(id => sameCode(id, voucherId))))
    all.value = false
  }

  watch(listed, now => all.value && keep(now))

  /** A further page is loaded: its lines arrive unticked, so "全选" is off. */
  function furtherPageAsked() {
    all.value = false
  }

  return { all, lines, productCount, copies, has, set, setAll, untick, furtherPageAsked }
}
