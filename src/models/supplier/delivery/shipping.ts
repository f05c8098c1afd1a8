import type { Choice } from '../../common/choices'

export const Shipping = { ToShip: 0, Shipped: 1, Stored: 2 } as const

export const SHIPPING_TABS: Choice<number>[] = [
  { value: Shipping.ToShip, label: '待发货' },
  { value: Shipping.Shipped, label: '已发货' },
  { value: Shipping.Stored, label: '已入库' },
]

export const PRINTER_STATES: Choice<number>[] = [
  { value: 1, label: '未打印', tone: 'orange' },
  { value: 2, label: '已打印', tone: 'green' },
]
