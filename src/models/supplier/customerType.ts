export enum CustomerType {
  All = 0,
  Ordinary = 1,
  Vip = 2,
  PremiumVip = 3,
}

export const customerTypes = [
  { label: '普通客户', value: CustomerType.Ordinary },
  { label: '普通VIP', value: CustomerType.Vip },
  { label: '优质VIP', value: CustomerType.PremiumVip },
]
