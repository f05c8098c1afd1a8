/*
 * Chooses the template that turns a label into printer bytes and runs it. A paper size that is set
 * and listed decides; otherwise the printer's name is looked up, and the first 60x60 paper is the
 * last resort. Each paper has a pair of templates, one for orders and one for attributes, and
 * `isAttr` picks between them.
 */
import type { Label } from '../label'
import type { StoredPaperSize } from '../settings'
import type { LabelJob, Template } from './page'
import { isSet } from '../../common/codes'
import { PaperSize } from '../settings'
import * as attributes from './attributes'
import { cpcl60x40Data, cpcl60x60Data, cpcl70x50Data } from './cpclOrder'
import { defaultPrinterData, deli886BWData, gp3120Data, paper60x40, paper60x60 } from './tsplOrder'

/**
 * Every size that `paperOfModel` can return needs an entry here, since its result is looked up
 * without a further fallback.
 */
const BY_PAPER: Record<number, { order: Template, attribute: Template }> = {
  [PaperSize.First70x50]: { order: deli886BWData, attribute: attributes.getPaper70x50AttrData },
  [PaperSize.Second70x50]: { order: gp3120Data, attribute: attributes.getPaper70x50AttrData1 },
  [PaperSize.First60x60]: { order: paper60x60, attribute: attributes.getPaper60x60AttrData },
  [PaperSize.Second60x60]: { order: defaultPrinterData, attribute: attributes.getPaper60x60AttrData },
  [PaperSize.Only60x40]: { order: paper60x40, attribute: attributes.getPaper60x40AttrData },
  [PaperSize.Cpcl70x50]: { order: cpcl70x50Data, attribute: attributes.cplcAttr70x50Data },
  [PaperSize.Cpcl60x60]: { order: cpcl60x60Data, attribute: attributes.cplcAttr60x60Data },
  [PaperSize.Cpcl60x40]: { order: cpcl60x40Data, attribute: attributes.cplcAttr60x40Data },
}

/** The first entry that the printer's name contains decides. */
const PAPER_OF_MODEL = [
  ['DL-886BW', PaperSize.First70x50],
  ['DL-720W', PaperSize.First60x60],
  ['GP-3120TUC', PaperSize.First70x50],
  ['GP-3120', PaperSize.Second70x50],
  ['N31BT', PaperSize.Cpcl60x60],
] as const

export interface TemplateChoice {
  paperSize: StoredPaperSize
  /** The printer's name, which decides when no paper size is set. */
  model?: string
  /**
   * Left out, it means the order template.
   */
  isAttr?: boolean
}

export function getPrintDataByModel(label: Label, { paperSize, model, isAttr }: TemplateChoice, job: LabelJob): number[] {
  // A size that is set but not listed also gives undefined and so falls through to the printer's
  // name.
  const chosen = isSet(paperSize) ? BY_PAPER[Number(paperSize)] : undefined
  const { order, attribute } = chosen ?? BY_PAPER[paperOfModel(model)]
  return (isAttr ? attribute : order)(label, job)
}

/**
 * The match is case-sensitive. "GP-3120TUC" also contains "GP-3120", so the longer entry has to
 * stay ahead of the shorter one. A missing or empty name matches no entry.
 */
function paperOfModel(name = ''): number {
  return PAPER_OF_MODEL.find(([model]) => name.includes(model))?.[1] ?? PaperSize.First60x60
}
