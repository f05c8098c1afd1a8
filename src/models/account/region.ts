export interface Region {
  /** The region code. */
  key: number | string
  value: string
}

/** A choice down to the street. */
export interface RegionChoice {
  province: Region
  city: Region
  area: Region
  street: Region
}
