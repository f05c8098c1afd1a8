import { sameCode } from '../common/codes'

export interface Unit {
  label: string
  value: number
}

/** A unit's code is its place here, from 1: new ones go to the end. */
const UNITS = '斤 两 克 千克 只 袋 盒 箱 瓶 件 罐 桶 筐 个 升 对 组 托 板 毫升 包 听 杯 排 把 壶 条 套 支 份 提 枚 颗 头 碗 块 片 张 卷 米 厘米 毫米 双'

/** The units in which suppliers pack and price, in the order of the pickers. */
export const PriceEnum: readonly Unit[] = UNITS.split(' ').map((label, index) => ({ label, value: index + 1 }))

export function getUnitName(code: number | string | null = 1): string | null {
  return PriceEnum.find(({ value }) => sameCode(value, code))?.label ?? null
}
