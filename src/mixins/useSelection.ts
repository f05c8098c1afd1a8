import { computed, shallowReactive } from 'vue'

export type Selection<Row> = ReturnType<typeof useSelection<Row>>

/** The ticked rows of a list. A tick belongs to one record object: rows that are loaded again come unticked. */
export function useSelection<Row>(selectable: () => Row[]) {
  const ticked = shallowReactive(new Set<Row>())

  /** In the order of the list. */
  const chosen = computed(() => selectable().filter(row => ticked.has(row)))

  function hasAll(rows = selectable()): boolean {
    return rows.length > 0 && rows.every(row => ticked.has(row))
  }

  /** Ticks all rows, or unticks them when all are ticked. */
  function toggle(rows = selectable()) {
    const untick = hasAll(rows)
    rows.forEach(row => untick ? ticked.delete(row) : ticked.add(row))
  }

  return { chosen, hasAll, toggle, clear: () => ticked.clear() }
}
