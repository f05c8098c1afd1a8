import type { Sheet } from './reader'
import GBK from 'gbk.js/dist/gbk.min.js'
import { Listeners } from '@/models/common/listeners'
import { createReader } from './reader'

const STATUS_QUERY = '27,33,63'
const MODEL_QUERY = '~!T'
const LINE_FEED = 10
const ERROR_AND_NO_PAPER = 0x05

/** The other end of the one link that a printer has. */
export interface Peer {
  name: string
  hear: (bytes: number[]) => void
  /** The printer has dropped the link. */
  lose: () => void
}

/** A label printer: it takes bytes, prints what they say while it has paper, and answers queries. */
export function createMachine() {
  const changes = new Listeners<[]>()
  let read = createReader()
  let line: number[] = []

  const machine = {
    printed: [] as Sheet[],
    /** Labels left on the roll. */
    paper: Infinity,
    /** It notices the end of the roll only when it tries to print. */
    paperOut: false,
    on: true,
    peer: undefined as Peer | undefined,
    onChange: changes.add,

    link(peer?: Peer) {
      machine.peer = peer
      changes.tell()
    },
    take: (bytes: number[]) => bytes.forEach(takeByte),
    loadPaper(labels = Infinity) {
      Object.assign(machine, { paper: labels, paperOut: false })
      changes.tell()
    },
    dropLink() {
      const { peer } = machine
      machine.link(undefined)
      peer?.lose()
    },
    /** Switched off, it forgets what it hasn't printed. */
    power(on: boolean) {
      machine.on = on
      line = []
      read = createReader()
      on ? changes.tell() : machine.dropLink()
    },
  }

  function takeByte(byte: number) {
    if (byte === LINE_FEED)
      return takeLine(GBK.decode(line.splice(0)).replace(/\r$/, ''))
    line.push(byte)
    if (line.slice(-3).join() === STATUS_QUERY) {
      line = line.slice(0, -3)
      answer([machine.paperOut ? ERROR_AND_NO_PAPER : 0])
    }
  }

  function takeLine(text: string) {
    // The printer answers this query after all earlier labels: never, if one of them waits for paper.
    if (text === MODEL_QUERY && !machine.paperOut)
      return answer(GBK.encode(`MODEL:${machine.peer?.name}\r\n`))
    const sheet = read(text)
    if (!sheet)
      return
    machine.paperOut = machine.paper < 1
    if (!machine.paperOut) {
      machine.paper--
      machine.printed.push(sheet)
    }
    changes.tell()
  }

  function answer(bytes: number[]) {
    setTimeout(() => machine.peer?.hear(bytes), 30)
  }

  return machine
}

export type Machine = ReturnType<typeof createMachine>
