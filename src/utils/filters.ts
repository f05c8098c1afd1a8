export { getStaticUrl, pic, showImg, thumbnail } from './pictures'
/** What templates show values through. */
export { integral, orderState, payType } from '@/models/codeTexts'
export { chatTime, dealHoursTime, getTime, getWeek, parseTime } from '@/models/dates'
export { allPrice, calcPrice, decryptData, parsePrice, price, priceValue } from '@/models/money'
export { cutStr, delPhone, enPhone, hideRole, numberToChines, rackShowCode, thousandBitSeparator } from '@/models/texts'
export { getFloorPriceUnit } from '@/models/units'
