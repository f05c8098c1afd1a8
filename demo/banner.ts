const banners: Record<string, [title: string, text: string, icon: string, colour: string]> = {
  'banner-vegetables': ['当季鲜蔬', '清晨采摘 当日送达', 'leafy-green', '#07a35a'],
  'banner-meat': ['鲜肉直供', '全程冷链 按实重结算', 'cut-of-meat', '#d9480f'],
  'banner-bills': ['账单已出', '请在结算截止前完成支付', 'receipt', '#e8890c'],
  'banner-coupons': ['领券进货', '先领券再下单更省', 'shopping-bags', '#e8890c'],
}

/** A wide picture for the home page: two lines of text beside an icon. */
export function banner(name: string, drawIcon: (name: string) => string | undefined): string | undefined {
  if (!banners[name])
    return undefined
  const [title, text, icon, colour] = banners[name]
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 702 260" font-family="sans-serif" fill="#fff">
<rect width="702" height="260" fill="${colour}"/><circle cx="580" cy="130" r="170" opacity=".15"/>
<text x="40" y="120" font-size="56" font-weight="bold">${title}</text><text x="40" y="176" font-size="28">${text}</text>
<svg x="480" y="30" width="200" height="200">${drawIcon(icon)}</svg></svg>`
}
