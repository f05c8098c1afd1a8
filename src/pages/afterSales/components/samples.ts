/** The earlier after-sale pages show these in place of a buyer's records. */
export const SAMPLE = {
  bookCode: '2006170001',
  serviceCode: 'SH2006170001',
  productName: '精选西红柿',
  receiver: '张先生 138****0000',
  address: '贵阳市观山湖区示例路1号',
}
