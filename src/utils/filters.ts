/** The functions through which templates show values. */
export { getStaticUrl, pic, showImg, thumbnail } from './files/pictures'
export { integral, orderState, payType } from '@/models/common/codeTexts'
export { chatTime, dealHoursTime, getTime, getWeek, parseTime } from '@/models/common/dates'
export { allPrice, calcPrice, decryptData, parsePrice, price, priceValue } from '@/models/common/money'
export { cutStr, delPhone, enPhone, hideRole, numberToChines, rackShowCode, thousandBitSeparator } from '@/models/common/texts'
export { getFloorPriceUnit } from '@/models/goods/units'
