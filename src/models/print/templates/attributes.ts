/** The food label that follows each order label of loose goods. */
import type { Label } from '../label'
import type { CpclPage, LabelJob, Page, Template, TsplPage } from './page'
import type { SampleLayout } from './sample'
import { quantityText, textChunks } from '../labelTexts'
import { cpclPage, gp3120Page, NORMAL, tsplPage } from './page'
import { CPCL_SAMPLE, CPCL_SAMPLE_60X40, sampleLabel, sampleLabelInFont4, TSPL_SAMPLE, TSPL_SAMPLE_60X40 } from './sample'

function attributeTexts(label: Label) {
  const value = (propertyId: number) => label.proExtEntities?.[propertyId]?.extPro || ' - '
  return {
    name: `商品名称：${label.productName ?? ''}`,
    quantity: `商品规格：${quantityText(label)}`,
    producer: `生产商：${value(39)}`,
    date: `生产(或包装)日期：${value(37)}`,
    usage: `食用方法：${value(38)}`,
    shelfLife: `保质期：${value(10)}`,
    origin: `产地：${value(26)}`,
    storage: `贮存条件：${value(11)}`,
    ingredients: `配料(成分)：${value(36)}`,
    address: `生产地址：${value(40)}`,
    contact: `联系方式:${value(41)}`,
  }
}

type Texts = ReturnType<typeof attributeTexts>
type Layout = (page: Page, x: number, texts: Texts) => void

/** Writes lines below each other; returns where the next one would begin. */
function column(page: Page, x: number, top: number, step: number, lines: string[]): number {
  lines.forEach((line, i) => page.text(x, top + step * i, line))
  return top + step * lines.length
}

const firstRows = (texts: Texts) => [texts.name, texts.quantity, texts.producer, texts.date, texts.usage]
const shortRows = (texts: Texts) => [...firstRows(texts), texts.shelfLife, texts.origin, texts.storage]
const longRows = (texts: Texts, chunk: number) => [...textChunks(texts.ingredients, chunk), ...textChunks(texts.address, chunk), texts.contact]

/** The shelf life shares a row with another text. */
function wide(shelfLifeY: number): Layout {
  return (page, x, texts) => {
    const y = column(page, x, 20, 30, [...firstRows(texts), texts.origin, texts.storage])
    page.text(360, shelfLifeY, texts.shelfLife)
    column(page, x, y, 30, longRows(texts, 21))
  }
}

const square: Layout = (page, x, texts) => column(page, x, 20, 30, [...shortRows(texts), ...longRows(texts, 18)])

function compact(ingredientStep: number): Layout {
  return (page, x, texts) => {
    const ingredientsY = column(page, x, 5, 25, shortRows(texts))
    const addressY = column(page, x, ingredientsY, ingredientStep, [...textChunks(texts.ingredients, 18), texts.contact])
    column(page, x, addressY, 25, textChunks(texts.address, 18))
  }
}

function inTspl(page: TsplPage, label: Label, job: LabelJob, layout: Layout, sample = TSPL_SAMPLE) {
  if (label.isSamplecode)
    return sampleLabel(page, label, job, sample)
  layout(page, 26, attributeTexts(label))
  return page.print()
}

function inCpcl(page: CpclPage, label: Label, job: LabelJob, layout: Layout, sample: SampleLayout = CPCL_SAMPLE) {
  if (label.isSamplecode)
    return sampleLabelInFont4(page, label, job, sample)
  page.magnify(NORMAL)
  layout(page, 5, attributeTexts(label))
  return page.print()
}

export const getPaper70x50AttrData: Template = (label, job) => inTspl(tsplPage(70, 50, job), label, job, wide(200))
export const getPaper70x50AttrData1: Template = (label, job) => inTspl(gp3120Page(job, { counts: !label.isSamplecode }), label, job, wide(200))
export const getPaper60x60AttrData: Template = (label, job) => inTspl(tsplPage(60, 60, job), label, job, square)
export const getPaper60x40AttrData: Template = (label, job) => inTspl(tsplPage(60, 40, job), label, job, compact(30), TSPL_SAMPLE_60X40)
export const cplcAttr70x50Data: Template = (label, job) => inCpcl(cpclPage(560, 400, job), label, job, wide(110))
export const cplcAttr60x60Data: Template = (label, job) => inCpcl(cpclPage(480, 480, job), label, job, square)
export const cplcAttr60x40Data: Template = (label, job) => inCpcl(cpclPage(480, 320, job), label, job, compact(25), CPCL_SAMPLE_60X40)
