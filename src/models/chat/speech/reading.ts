export interface Device {
  platform?: string
  vendor?: string
  brand?: string
  system?: string
}

/** Whose speech engine is used; "harmony" stands for all devices whose engine is unreliable. */
export function speechPlatform({ platform = '', vendor = '', brand = '', system = '' }: Device): 'ios' | 'android' | 'harmony' {
  if (platform.toLowerCase() === 'ios')
    return 'ios'
  return (/huawei|honor/i.test(vendor) && system.includes('HarmonyOS')) || /nubia|zte/i.test(brand) ? 'harmony' : 'android'
}

/** Milliseconds that an engine needs for a text. */
export function estimateSpeakDuration(text: string): number {
  const ideographs = text.match(/[\u4E00-\u9FA5]/g)?.length ?? 0
  const others = text.replace(/\s/g, '').length - ideographs
  return Math.min(60_000, Math.max(1500, ideographs * 180 + others * 100))
}

export function shortened(text: string, length: number): string {
  return text.length > length ? `${text.slice(0, length).replace(/[\uD800-\uDBFF]$/, '')}...` : text
}
