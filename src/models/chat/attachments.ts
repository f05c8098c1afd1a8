import { isWebAddress } from '../common/route'

const DOCUMENT_TYPES = new Map([
  ['.pdf', 'pdf'],
  ['.doc', 'word'],
  ['.docx', 'word'],
  ['.txt', 'txt'],
  ['.ppt', 'ppt'],
  ['.pptx', 'ppt'],
  ['.xls', 'excel'],
  ['.xlsx', 'excel'],
])

export const DOCUMENT_ENDINGS = [...DOCUMENT_TYPES.keys()]

export function documentType(name: string): string {
  return DOCUMENT_TYPES.get(name.slice(name.lastIndexOf('.')).toLowerCase()) ?? 'file'
}

export function normalizeUrl(address: string, base: string): string {
  const path = address.replace(/^\//, '')
  return !address || isWebAddress(address) ? address : `${base}/${path}`
}
