/*
 * Keeps the delivery notes by which a supplier sends deposit goods to a depot, and answers
 * requests to list, write, empty, move on and delete them. Handlers find a note through noteBy,
 * which searches just the asking supplier's notes, and pass it through unshipped where the change
 * is allowed only before shipping. Lines are built by lineOf from a listing plus the entries
 * given. On the way out, recordOf turns a stored note into the answer's form.
 */
import type { DepositDeliveryLine, DepositDeliveryNote } from '../../../src/models/supplier/delivery/note'
import type { Answers, Ask } from '../../answer'
import type { World } from '../../world'
import type { Listing } from '../supplierGoods/world'
import { sum } from '../../../src/models/common/lists'
import { isToShip, NOTE_STATES, NoteState } from '../../../src/models/supplier/delivery/note'
import { blanks, found, need, paged, Refusal } from '../../answer'
import { DAY, dayOf, HOUR, isWithin, timeText } from '../../clock'
import { part } from '../../part'
import { supplierOf } from '../supplier/world'
import { depositFields, isOnSale } from '../supplierGoods/inventory'
import { listingsOf } from '../supplierGoods/world'

interface Note extends DepositDeliveryNote {
  supplierId: number
  created: number
  detailList: DepositDeliveryLine[]
}

const RECEIVED = 3

/** The latest first. The test supplier has one in every state. */
export const notesOf = part<Note[]>((world) => {
  const goods = onDeposit(world, 501).slice(0, 2)
  return NOTE_STATES.map(({ value: state }) => {
    // Each note is dated as many days back as its state number, plus five hours: state 2 is 53
    // hours old. The newest-first order therefore rests on NOTE_STATES ascending.
    const note = newNote(world, 501, '赵黔生', world.now() - state * DAY - 5 * HOUR)
    // Below RECEIVED this is false, and spreading false adds no fields, so those lines keep the
    // blanks from lineOf.
    const receipt = state >= RECEIVED && { takeOverState: 1, takeOverUserName: '王仓管', takeOverUser: '13700000310', takeOverTime: timeText(note.created + 3 * HOUR), takeOverFile: '/pictures/receipt.svg' }
    const detailList = goods.map((listing, n) => lineOf(note, listing, { id: world.nextId(), produceTime: dayOf(note.created), warrantyNum: 7, distributionNum: 20 + 10 * n, ...receipt }))
    return { ...note, depositTakeOverState: state, detailList }
  })
})

export const notes: Answers = {
  supplierDepositList(ask) {
    need(ask.data, 'supplierId', 'areaCode')
    const { depositTakeOverState: state, keyWord = '', startApplyDate, endApplyDate } = ask.data
    const matching = ownNotes(ask).filter(note => (state === undefined || note.depositTakeOverState === Number(state))
      && note.takeOverCode.includes(keyWord)
      && isWithin(note.created, startApplyDate, endApplyDate))
    return paged(matching.map(recordOf), ask.data)
  },

  depositTakeoverInfo: ask => recordOf(noteBy(ask, 'id', Number(ask.segments[0]))),

  supplierDepositAdd(ask) {
    const { world, data, user } = ask
    need(data, 'supplierId', 'supplierName', 'areaCode', 'detailList')
    // An id in the request means editing a note that must not have shipped; otherwise a new one is
    // prepared, which joins the list after its lines have passed.
    const note = data.id ? unshipped(noteBy(ask, 'id', Number(data.id))) : newNote(world, supplierOf(ask).id, user.info.realname ?? user.info.mobile, world.now())
    // The new list is assigned once the whole map has run. Until then note.detailList holds the
    // old lines, which the id lookup below needs, and a refused line leaves them untouched.
    note.detailList = (data.detailList as DepositDeliveryLine[]).map((line) => {
      need({ ...line }, 'productId', 'priceUnit', 'produceTime', 'warrantyNum', 'distributionNum')
      const listing = found(onDeposit(world, note.supplierId).find(({ goods }) => goods.id === line.productId), '该商品不是寄存商品')
      return lineOf(note, listing, { ...line, id: line.id ? found(note.detailList.find(({ id }) => id === line.id)).id : world.nextId() })
    })
    if (!data.id)
      notesOf(world).unshift(note)
    return true
  },

  supplierDepositDelete(ask) {
    const note = unshipped(noteBy(ask, 'takeOverCode', ask.data.takeOverCode))
    // Without a line id the note loses all its lines but stays in the list; updateByTakeOverCode
    // then won't move it, as it is empty.
    note.detailList = ask.data.id ? note.detailList.filter(({ id }) => id !== ask.data.id) : []
    return true
  },

  updateByTakeOverCode(ask) {
    need(ask.data, 'depositTakeOverState')
    const note = noteBy(ask, 'takeOverCode', ask.data.takeOverCode)
    // A note past OnItsWay, or without lines, keeps its state, and the caller gets false rather
    // than a refusal.
    const movable = Number(note.depositTakeOverState) <= NoteState.OnItsWay && note.detailList.length > 0
    if (movable)
      note.depositTakeOverState = ask.data.depositTakeOverState
    return movable
  },

  depositTakeoverDelete(ask) {
    const all = notesOf(ask.world)
    all.splice(all.indexOf(unshipped(noteBy(ask, 'id', Number(ask.segments[0])))), 1)
    return true
  },
}

function onDeposit(world: World, supplierId: number): Listing[] {
  return listingsOf(world, supplierId).filter(({ isDeposit }) => isDeposit)
}

function ownNotes(ask: Ask): Note[] {
  return notesOf(ask.world).filter(({ supplierId }) => supplierId === supplierOf(ask).id)
}

function noteBy(ask: Ask, field: 'id' | 'takeOverCode', value: unknown): Note {
  return found(ownNotes(ask).find(note => note[field] === value), '送货单不存在')
}

function unshipped(note: Note): Note {
  if (!isToShip(note))
    throw new Refusal('送货单已发货，不能修改')
  return note
}

function newNote(world: World, supplierId: number, createBy: string, created: number): Note {
  const id = world.nextId()
  // The code joins the day's digits and the id: 2024-03-05 with id 17 gives SH2024030517.
  return { id, supplierId, created, createBy, takeOverCode: `SH${dayOf(created).replace(/-/g, '')}${id}`, depositTakeOverState: NoteState.ToShip, detailList: [] }
}

/**
 * The order of the spreads matters: blanks come first so that real values replace them, and
 * entries come last so that they win over what the listing supplies.
 */
function lineOf({ takeOverCode }: Note, listing: Listing, entries: Partial<DepositDeliveryLine>): DepositDeliveryLine {
  return {
    ...blanks<DepositDeliveryLine>('takeOverState', 'takeOverUserName', 'takeOverUser', 'takeOverTime', 'takeOverFile'),
    ...depositFields(listing),
    takeOverCode,
    productId: listing.goods.id,
    productName: listing.productName,
    picUrl: listing.picture?.join(),
    state: isOnSale(listing) ? 1 : 2,
    stockCount: sum(listing.norms.map(({ stockCount }) => stockCount)),
    ...entries,
  }
}

/**
 * Leaves out the numeric created, sends it as text, and totals the lines, counting a missing
 * quantity as 0. A seeded note with lines of 20 and 30 shows 50.
 */
function recordOf({ created, ...note }: Note): DepositDeliveryNote {
  return { ...note, createTime: timeText(created), distributionNum: sum(note.detailList.map(line => line.distributionNum ?? 0)) }
}
