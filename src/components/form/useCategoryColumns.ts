import type { Ref } from 'vue'
import type { Code } from '@/models/common/codes'
import type { ProductType } from '@/models/goods/category'
import { computed, ref, shallowRef } from 'vue'
import { reportBug } from '@/config/callError'
import { sameCode } from '@/models/common/codes'
import { requests } from '@/models/common/latest'
import { last } from '@/models/common/lists'

export interface CategoryTree<Category> {
  /** The categories below one; below 0, the first level. */
  load: (parentId: Code) => Promise<Category[]>
  levels: number
  /** The first row of every column: no choice at this level and below. */
  allText?: string
}

const ROOT = 0

/** The columns of a category picker: each holds what lies below the row that is chosen to its left. */
export function useCategoryColumns<Category extends ProductType>(tree: CategoryTree<Category>) {
  /** The rows of each column; undefined is the row for "all". */
  const columns: Ref<(Category | undefined)[][]> = shallowRef([])
  const rows = ref<number[]>([])
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  const newRequest = requests()
  let wanted: Code[] = []

  const chosen = computed(() => columns.value.flatMap((column, level) => column[rows.value[level]] ?? []) as Category[])

  /** Loads all columns anew and puts them on this path, as far as it exists. */
  function restore(path: Code[]) {
    wanted = path
    return fillFrom(0)
  }

  function turn(turned: number[]) {
    const level = rows.value.findIndex((row, level) => row !== turned[level])
    if (level < 0)
      return
    wanted = []
    rows.value[level] = turned[level]
    return fillFrom(level + 1)
  }

  async function fillFrom(first: number) {
    const isLatest = newRequest()
    columns.value = columns.value.slice(0, first)
    rows.value = rows.value.slice(0, first)
    state.value = 'loading'
    try {
      for (let level = first; level < tree.levels && chosen.value.length === level; level++) {
        const categories = await tree.load(last(chosen.value)?.id ?? ROOT)
        if (!isLatest())
          return
        append(tree.allText ? [undefined, ...categories] : categories, wanted[level])
      }
      state.value = 'ready'
    }
    catch (error) {
      if (isLatest())
        state.value = 'failed'
      reportBug(error)
    }
  }

  function append(column: (Category | undefined)[], id?: Code) {
    columns.value = [...columns.value, column]
    rows.value.push(Math.max(0, column.findIndex(category => sameCode(category?.id, id))))
  }

  return { columns, rows, chosen, state, restore, turn, retry: () => fillFrom(columns.value.length) }
}
