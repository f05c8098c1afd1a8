/** One page of a list, as most calls answer it. */
export interface Page<Row> {
  records?: Row[] | null
  total?: number | null
  pages?: number | null
}

/** One page, from the calls that name their rows `list`. */
export interface ListReply<Row> {
  list?: Row[] | null
  total?: number | null
}

/** One page, from the marketing service and the agent service. */
export interface RowsReply<Row> {
  rows?: Row[] | null
  total?: number | null
}

export function asPage<Row>({ list, total }: ListReply<Row>): Page<Row> {
  return { records: list, total }
}

interface Progress {
  current: number
  size: number
  /** The rows of all pages so far, this one included. */
  received: number
  /** How many rows of this page weren't there before. */
  added?: number
}

/**
 * A list ends by its total, without one by its number of pages, and without both by a page that is not full or brings
 * nothing new. Where nothing was counted, both may be 0.
 */
export function isLastPage({ records, total, pages }: Page<unknown>, { current, size, received, added }: Progress): boolean {
  if (!records?.length)
    return true
  if (total)
    return received >= total
  if (pages)
    return current >= pages
  return records.length < size || added === 0
}

/** Some calls know no pages: they send all rows, or the same ones, whatever is asked for. */
export function repeatsPage(rows: unknown[], earlier: unknown[]): boolean {
  return JSON.stringify(rows) === JSON.stringify(earlier.slice(-rows.length))
}

/** The pages of a list that the backend sends whole; page 1 asks for it anew. */
export function pagedOnDevice<Row>(fetchAll: () => Promise<Row[]>) {
  let all: Promise<Row[]>
  return async (current: number, size: number): Promise<Page<Row>> => {
    if (current === 1)
      all = fetchAll()
    const rows = await all
    return { records: rows.slice((current - 1) * size, current * size), total: rows.length }
  }
}
