/** Regions of 贵州省. A code begins with the code of the region above it, less a city's closing zeros. */
const REGIONS = `
520000 贵州省
520100 贵阳市
520102 南明区
520102016 新华路街道
520102019 中华南路街道
520102025 太慈桥街道
520102031 花果园街道
520103 云岩区
520103019 大营路街道
520103021 文昌阁街道
520103028 头桥街道
520103100 黔灵镇
520111 花溪区
520111004 贵筑街道
520111006 清溪街道
520111101 青岩镇
520115 观山湖区
520115004 长岭街道
520115005 观山街道
520115006 世纪城街道
520115007 金阳街道
520300 遵义市
520302 红花岗区
520302001 老城街道
520302003 中华路街道
520302012 忠庄街道
520303 汇川区
520303001 上海路街道
520303003 大连路街道
520400 安顺市
520402 西秀区
520402001 南街街道
520402002 东街街道
520402003 西街街道
`.trim().split('\n').map((line) => {
    const [key, value] = line.split(' ')
    return { key, value }
  })

export function regionsUnder(code: string) {
  return REGIONS.filter(({ key }) => parentOf(key) === code)
}

/** A street's code with its full name. */
export function regionOf(street: string) {
  let regionName = ''
  for (let code = street; code; code = parentOf(code))
    regionName = REGIONS.find(({ key }) => key === code)!.value + regionName
  return { regionCode: street, regionName }
}

function parentOf(code: string): string {
  if (code.length === 9)
    return code.slice(0, 6)
  if (!code.endsWith('00'))
    return `${code.slice(0, 4)}00`
  return code.endsWith('0000') ? '' : `${code.slice(0, 2)}0000`
}
