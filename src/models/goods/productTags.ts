import type { ChosenRole } from '../account/role'
import type { Product } from './product'
import { isAccountPeriod } from '../account/role'
import { sameCode } from '../common/codes'

/** A short text beside a product's name or price; the tone is its colour. */
export interface Tag {
  text: string
  tone: 'green' | 'orange' | 'strong' | 'blue' | 'purple'
}

type Tagged = Pick<Product, 'isBuyed' | 'isLooked' | 'proList' | 'tagList'>

export const ACTIVITIES = ['促销价', '新人价', '专享价', '尝鲜价', '秒杀价']
const GRADES: Record<string, Tag['tone']> = { 原包: 'blue', 食堂菜: 'green', 优质: 'orange', 普通: 'purple' }
const LABEL_TONES = ['orange', 'green', 'blue'] as const

/** The tags before a product's name: bought or seen before, its grade, its labels. */
export function titleTags(product: Tagged, { bought = true } = {}): Tag[] {
  return [...knownTag(product, bought), ...gradeTag(product), ...labelTags(product)]
}

/** The tags beside a product's price: activity, lowest price, coupons; shops on account period see none of them. */
export function discountTags(product: Product, role?: ChosenRole): Tag[] {
  if (isAccountPeriod(role))
    return []
  const texts = [
    ACTIVITIES[Number(product.productActivityType) - 1],
    sameCode(product.isMinPrice, 1) && '最低价',
    sameCode(product.isUseCoupons, 1) && '可用券',
  ]
  return texts.filter(text => typeof text === 'string').map(text => ({ text, tone: text === '秒杀价' ? 'strong' : 'orange' }))
}

export function sendTag({ deliveryType }: { deliveryType?: unknown }): Tag[] {
  const text = ['当日达', '次日达'][Number(deliveryType) - 1]
  return text ? [{ text, tone: 'green' }] : []
}

/** The member discount of the first norm, such as "V9.5折起". */
export function memberBadge({ normWeChartVo }: Pick<Product, 'normWeChartVo'>): string {
  const ratio = Number(normWeChartVo?.[0]?.ratio)
  return ratio > 0 ? `V${ratio}折${normWeChartVo!.length > 1 ? '起' : ''}` : ''
}

function knownTag({ isBuyed, isLooked }: Tagged, bought: boolean): Tag[] {
  if (bought && sameCode(isBuyed, 1))
    return [{ text: '买过', tone: 'strong' }]
  return sameCode(isLooked, 1) ? [{ text: '看过', tone: 'orange' }] : []
}

const GRADE = 30

export function gradeTag({ proList }: Tagged): Tag[] {
  const grade = proList?.find(({ propertiesId }) => sameCode(propertiesId, GRADE))?.extPro
  return grade ? [{ text: grade, tone: GRADES[grade] ?? 'green' }] : []
}

export function labelTags({ tagList }: Pick<Product, 'tagList'>): Tag[] {
  return (tagList ?? [])
    .filter(({ tagName }) => tagName)
    .map(({ tagName }, position) => ({ text: tagName!, tone: LABEL_TONES[position % LABEL_TONES.length] }))
}
