import type { Label } from '../../../src/models/print/label'
import { readFileSync } from 'node:fs'
import { expect, test } from '@playwright/test'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import { getPrintDataByModel } from '../../../src/models/print/templates'
import { pictureOf } from '../../../src/platform/printer/demo/picture'
import { job, order, sheetsOf } from '../../rules/print/labels'

const LINE = '2512260930150042,1042,2084,90211'
const LINK = 'https://trace.example.com/tracking/show/code_389137987728182420251226?order=2512260930150042'

const CASES: [paperSize: number, Label, codes: string[]][] = [
  [0, {}, [LINE]],
  [2, {}, [LINE]],
  [6, {}, [LINE]],
  [5, {}, [LINE]],
  [7, {}, [LINE]],
  [1, { supplierType: 4 }, [LINE, LINK]],
  [3, { isSamplecode: true }, ['90211']],
  [0, { isBarcode: true, barCode: '6901234567892' }, ['6901234567892']],
  [4, { isBarcode: true, barCode: 'Ab-12' }, ['Ab-12']],
]

test('a scanner reads the codes off the pictures of the labels', async ({ page }) => {
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(readFileSync('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm')).buffer } })
  for (const [paperSize, changes, codes] of CASES) {
    const [sheet] = sheetsOf(getPrintDataByModel({ ...order, ...changes }, { paperSize }, job({ tracking: true })))
    await page.setContent(pictureOf(sheet))
    const read = await readBarcodes(await page.locator('svg').screenshot())
    expect([...new Set(read.map(({ text }) => text))].sort(), `paper size ${paperSize}`).toEqual(codes)
  }
})
