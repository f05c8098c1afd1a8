import type { ChosenRole } from '../account/role'
import type { CartLine } from './cartLine'
import { isPersonal, isShop } from '../account/role'
import { isSet, sameCode } from '../common/codes'
import { isSelfDefined, lineKey } from './cartLine'

/** The only goods kind that a shop can select at the moment; empty while it can select either, and for all other buyers. */
export type Kind = number | ''

export interface Selection {
  lines: CartLine[]
  kind: Kind
}

/** What a saved selection tells of a line. */
export type SavedLine = Pick<CartLine, 'id' | 'productGrade' | 'select' | 'bookProductSource' | 'roleCode' | 'relationCode'>

/** The tap on a line's checkbox: the new selection, or the text that refuses it. */
export function toggleLine({ lines, kind }: Selection, line: CartLine, role?: ChosenRole): Selection | string {
  const refusal = unconfirmedText([line])
  if (refusal)
    return refusal
  if (!line.select && isOtherKind(line, kind))
    return '夜宵商品与普通商品不能混合下单！'
  const toggled = lines.map(each => each === line ? { ...each, select: !each.select } : each)
  return { lines: toggled, kind: kindOf(toggled, kind, role) }
}

/** The tap on the checkbox for all lines: the new selection, or the text that refuses it. */
export function toggleAll(selection: Selection, role?: ChosenRole): Selection | string {
  const { lines, kind } = selection
  if (!canSelectAll(selection, role))
    return '请先选择一个商品'
  const refusal = unconfirmedText(lines)
  if (refusal)
    return refusal
  const select = !isAllSelected(selection)
  const toggled = lines.map(line => ({ ...line, select: select && !isOtherKind(line, kind) }))
  return { lines: toggled, kind: kindOf(toggled, kind, role) }
}

/** With goods of both kinds in its cart, a shop has to select a line first, which decides the kind. */
export function canSelectAll({ lines, kind }: Selection, role?: ChosenRole): boolean {
  return !isShop(role) || isSet(kind) || kindsOf(lines).length < 2
}

export function isAllSelected({ lines, kind }: Selection): boolean {
  const counted = lines.filter(line => !isOtherKind(line, kind))
  return counted.length > 0 && counted.every(({ select }) => select)
}

/**
 * The selection of lines that were loaded anew. Personal buyers start with every line selected, the others with none;
 * later loads keep what was left unselected, and select what came in of the same kind.
 */
export function restoreSelection(loaded: CartLine[], saved: SavedLine[], kind: Kind, role?: ChosenRole): Selection {
  const [buyer, former] = [loaded, saved].map(buyerOf)
  // The saved lines, and the kind with them, are those of the last cart with goods in it.
  const own = buyer && former && buyer !== former ? [] : saved
  const before = new Map(own.map(line => [lineKey(line), line.select]))
  const wanted = own.length ? kind || own.find(line => line.select && !isSelfDefined(line))?.bookProductSource : undefined
  const lines = loaded.map((line) => {
    const known = before.get(lineKey(line))
    const fits = isPersonal(role) || (known && !isShop(role)) || sameCode(line.bookProductSource, wanted)
    return { ...line, select: fits && (known ?? !isSelfDefined(line)) }
  })
  return { lines, kind: kindOf(lines, kind, role) }
}

/** Why a self-defined line can't be ordered yet. */
export function unconfirmedText(lines: CartLine[]): string | undefined {
  const line = lines.find(({ isMakeSure }) => sameCode(isMakeSure, 0))
  return line && (line.truePrice ? '请先确认商品价格' : '请先等待平台审核商品')
}

/** The second line of a norm that is in the cart more than once. */
export function repeatedLine(lines: CartLine[]): CartLine | undefined {
  const seen = new Set<number>()
  return lines.find(({ productNormId }) => productNormId && (seen.has(productNormId) || !seen.add(productNormId)))
}

export function isOtherKind({ bookProductSource }: CartLine, kind: Kind): boolean {
  return isSet(kind) && !sameCode(bookProductSource, kind)
}

/** Whose cart the lines are in. Self-defined lines don't tell. */
function buyerOf(lines: SavedLine[]): string | undefined {
  const line = lines.find(({ roleCode }) => roleCode)
  return line && `${line.roleCode} ${line.relationCode ?? ''}`
}

/** The kind of all lines when they have the same one, else that of the selected lines. */
export function kindOf(lines: CartLine[], before: Kind, role?: ChosenRole): Kind {
  if (!isShop(role))
    return ''
  const kinds = kindsOf(lines)
  if (kinds.length < 2)
    return kinds[0] ?? before
  return lines.find(({ select }) => select)?.bookProductSource ?? ''
}

function kindsOf(lines: CartLine[]) {
  return [...new Set(lines.map(({ bookProductSource }) => bookProductSource!))]
}
