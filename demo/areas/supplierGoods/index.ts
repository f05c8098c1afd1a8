/*
 * Merges the answers on supplier goods into one area and offers the export of ordered goods as a
 * service, because it answers at a GET path of its own.
 */
import type { Area } from '../../answer'
import { certificates } from './certificates'
import { definitions } from './definitions'
import { editing } from './editing'
import { inventory } from './inventory'
import { exportOrdered, stockReference } from './stockReference'
import { templates } from './templates'

export const supplierGoods: Area = {
  answers: { ...certificates, ...definitions, ...editing, ...inventory, ...stockReference, ...templates },
  services: { exportProductStaCommon: { at: 'GET /dorvshop/supplier_product_statictis/exportProductStaCommon', answer: exportOrdered } },
}
