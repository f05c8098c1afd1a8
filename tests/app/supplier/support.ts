import type { Page } from '@playwright/test'
import type { Route } from '../../../src/config/pageTable'
import type { RouteParams } from '../../../src/models/common/route'
import type { Backend } from '../support'
import { supplierById, suppliersOf } from '../../../demo/areas/supplier/world'
import { buildRoute } from '../../../src/models/common/route'
import { loginAs } from '../support'

export const SUPPLIER_MOBILE = '13800000005'

/** Logs the test supplier in and opens a page as the home's menu would. The parameter `id` 502 is its government-side supplier. */
export async function openAsSupplier(page: Page, backend: Backend, route: Route, params: RouteParams = {}) {
  const { loginPassword: _, ...supplier } = supplierById(backend.world, params.id ?? 501)
  suppliersOf(backend.world).inUse.set(SUPPLIER_MOBILE, supplier.id)
  await loginAs(page, SUPPLIER_MOBILE)
  await page.evaluate(data => localStorage.setItem('supplierInfo', JSON.stringify({ type: 'object', data })), supplier)
  await page.goto(`/#${buildRoute(route, { id: supplier.id, areaCode: supplier.areaCode, ...params })}`)
}
