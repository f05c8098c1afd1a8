import type { CartLine } from '../cart/cartLine'
import type { SavedLine } from '../cart/cartSelection'
import { isSelfDefined, lineKey } from '../cart/cartLine'
import { unconfirmedText } from '../cart/cartSelection'

/** Lines come selected, but for those that the buyer has left out and self-defined ones. */
export function rememberedSelection(loaded: CartLine[], saved: SavedLine[]): CartLine[] {
  const leftOut = new Set(saved.filter(({ select }) => select === false).map(lineKey))
  return loaded.map(line => ({ ...line, select: !isSelfDefined(line) && !leftOut.has(lineKey(line)) }))
}

/** Lines whose price is not confirmed don't count. */
export function areAllSelected(lines: CartLine[]): boolean {
  const selectable = lines.filter(isConfirmed)
  return selectable.length > 0 && selectable.every(({ select }) => select)
}

export function withAllToggled(lines: CartLine[]): CartLine[] {
  const select = !areAllSelected(lines)
  return lines.map(line => ({ ...line, select: select && isConfirmed(line) }))
}

function isConfirmed(line: CartLine): boolean {
  return !unconfirmedText([line])
}
