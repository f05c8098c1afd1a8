export const GREEN = '#07a35a'
export const RED = '#e8452c'
export const AMBER = '#e8890c'
export const BLUE = '#2b7de9'
export const PURPLE = '#7b4fd1'

/** Two lines of text, the name of an icon, and a colour. */
export type Motif = [title: string, text: string, icon: string, colour: string]

const shapes = {
  banner: ([title, text, icon, colour]: Motif) => svg(702, 200, `<rect width="702" height="200" fill="${colour}"/>
<circle cx="590" cy="100" r="150" opacity=".15"/><circle cx="590" cy="100" r="92" opacity=".2"/>
<text x="40" y="94" font-size="48" font-weight="bold">${title}</text><text x="40" y="142" font-size="26">${text}</text>
<svg x="525" y="35" width="130" height="130">${icon}</svg>`),

  poster: ([title, text, icon, colour]: Motif) => svg(560, 700, `<rect width="560" height="700" rx="32" fill="${colour}"/><circle cx="280" cy="370" r="150" opacity=".2"/>
<g text-anchor="middle"><text x="280" y="120" font-size="60" font-weight="bold">${title}</text><text x="280" y="176" font-size="28">${text}</text>
<rect x="130" y="560" width="300" height="80" rx="40"/><text x="280" y="611" font-size="32" font-weight="bold" fill="${colour}">去看看</text></g>
<svg x="180" y="270" width="200" height="200">${icon}</svg>`),

  title: ([title, text, icon, colour]: Motif) => svg(300, 44, `<svg y="4" width="36" height="36">${icon}</svg>
<text x="44" y="33" font-size="30" font-weight="bold" fill="#1f2329">${title}<tspan dx="10" font-size="22" font-weight="normal" fill="${colour}">${text}</tspan></text>`),

  heading: ([title, text, icon, colour]: Motif) => svg(702, 88, `<rect width="702" height="88" fill="${colour}" opacity=".1"/><svg x="24" y="22" width="44" height="44">${icon}</svg>
<text x="80" y="56" font-size="32" font-weight="bold" fill="#1f2329">${title}<tspan dx="14" font-size="24" font-weight="normal" fill="${colour}">${text}</tspan></text>`),
}

const known = new Map<string, { shape: keyof typeof shapes, motif: Motif }>()

/** Adds a picture like those that the platform's editors upload; returns its path. */
export function artwork(shape: keyof typeof shapes, motif: Motif, name = `${shape}-${known.size}`): string {
  known.set(name, { shape, motif })
  return `pictures/${name}.svg`
}

export function drawArtwork(name: string, drawIcon: (name: string) => string | undefined): string | undefined {
  if (!known.has(name))
    return undefined
  const { shape, motif: [title, text, icon, colour] } = known.get(name)!
  return shapes[shape]([title, text, drawIcon(icon) ?? '', colour])
}

function svg(width: number, height: number, body: string): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" font-family="sans-serif" fill="#fff">${body}</svg>`
}
