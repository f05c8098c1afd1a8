/** One page of a list, as most calls answer it. */
export interface Page<Row> {
  records?: Row[] | null
  total?: number | null
  pages?: number | null
}
